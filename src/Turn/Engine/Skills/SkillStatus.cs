/*
 * Tracks the remaining uses and the rest of one skill. PayCost starts the rest, Update shortens it
 * by a turn, and CanUseSkill asks both; the setters stop at 0, so callers may subtract freely.
 */
namespace Qov.dtbattle;

/// <summary>How often and how soon a character can use one of his skills.</summary>
public sealed class SkillStatus(SkillParameter skill)
{
    int affectCoolTurnDecreaseValue;

    public SkillParameter BaseParam => skill;
    public int Stock { get; set => field = Math.Max(value, 0); } = Math.Max(skill.Stock, 0);
    public int CoolTurn { get; set => field = Math.Max(value, 0); }
    public int StockMax => skill.Stock;
    /// <summary>
    /// Never below 1, so a paid skill rests until the next Update even if its definition says 0.
    /// </summary>
    public int MaxCoolTurn => Math.Max(1, skill.CoolTurn - affectCoolTurnDecreaseValue);
    public float CoolTurnRate => skill.Valid ? Math.Clamp((float)CoolTurn / MaxCoolTurn, 0, 1) : 0;
    public bool CanUseSkill => (StockMax < 1 || Stock > 0) && CoolTurn < 1;

    public void PayCost()
    {
        // Only special skills use up stock; the others just rest.
        if (skill.SkillType == SkillType.SKILL_TYPE_SPECIAL)
            Stock--;
        CoolTurn = MaxCoolTurn;
    }

    /// <summary>
    /// Scales the remaining rest and rounds down: 3 * 1 / 2 gives 1. A mulMax of 0 ends the rest.
    /// </summary>
    public void MulCost(int mul, int mulMax) => CoolTurn = mulMax == 0 ? 0 : (int)((long)CoolTurn * mul / mulMax);
    public void Update() => CoolTurn--;

    public void Recover()
    {
        Stock = StockMax;
        CoolTurn = 0;
    }

    public void AddStok(int add) => Stock = Math.Min(Stock + add, StockMax);

    /// <param name="isThisTurn">The effect is new: a skill that rests already has its rest shortened in proportion.</param>
    public void SetAffectCoolTurnDecreaseValue(int decreaseValue, bool isThisTurn)
    {
        affectCoolTurnDecreaseValue = decreaseValue;
        // The share still to wait is kept: 3 of 6 turns with a decrease of 2 become 0.5 * 4 = 2.
        if (isThisTurn && CoolTurn > 0)
            CoolTurn = skill.CoolTurn == 0 ? 0 : (int)(Math.Clamp((float)CoolTurn / skill.CoolTurn, 0, 1) * MaxCoolTurn);
    }

    /// <summary>
    /// A rest that already runs keeps its length; the full one returns with the next PayCost.
    /// </summary>
    public void ResetAffectCoolTurnDecreaseValue() => affectCoolTurnDecreaseValue = 0;
}

/// <summary>As saved with the battle.</summary>
public sealed class SkillResumeData
{
    public DTBattleButtonType button { get; set; }
    public int stock { get; set; }
    public int coolTurn { get; set; }
}
