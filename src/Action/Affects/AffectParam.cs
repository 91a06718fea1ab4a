/*
 * Holds one effect and decides whether it works at the moment. Update works out IsPrvs from the
 * uses left and the condition, and AmpliAffectNum from conditions that count something. It reports
 * a change in either, which tells AffectStatus to add up again.
 */
namespace Qov;

/// <summary>One effect on a character of the action battle.</summary>
public sealed class AffectParam : AffectBase<AffectParam>
{
    public int buffUniqueId => Param.buffUniqueId;
    public int level => Param.level;

    /// <summary>Since it last hurt or healed.</summary>
    public float Seconds { get; set; }

    public override void Begin(in CharacterAffectParam param)
    {
        base.Begin(param);
        Seconds = 0;
    }

    public int GetParamValue(int index, bool limit) => GetGeneralValue(index, limit);

    /// <summary>So many uses were left.</summary>
    public void Restore(int usesLeft)
    {
        UsableCount = usesLeft;
        // Only exactly 0 marks it as gone; a negative count leaves it in place.
        IsDelete = usesLeft == 0;
    }

    /// <summary>True if something about it has changed.</summary>
    public bool Update(CharacterObject? character, in StatueBaseParam statue)
    {
        var before = (IsPrvs, AmpliAffectNum);
        AmpliAffectNum = 0;
        // HoldsFor answers first; only if it gives null does the character in battle decide, and
        // without one the condition is false.
        IsPrvs = UsableCount != 0 && (HoldsFor(statue) ?? (character is not null && Holds(character)));
        return before != (IsPrvs, AmpliAffectNum);
    }

    bool Holds(CharacterObject character)
    {
        if (HoldsAt(character.Status!.GetLeftHpRate()) is { } isAt)
            return isAt;
        switch (Param.condition)
        {
            case AffectCondition.PRVS_KIVAKI: return character.KivakiMode;
            case AffectCondition.PRVS_DYING: return character.IsMoribund;
            case AffectCondition.PRVS_ALONE: return character.IsSolitary;
            // Both limits are inclusive: with a value of 3 and three enemies, this condition and
            // the next both hold.
            case AffectCondition.PRVS_UNDER_ENEMY: return GetGeneralValue(2) >= character.CountEnemies();
            case AffectCondition.PRVS_OVER_ENEMY: return GetGeneralValue(2) <= character.CountEnemies();
        }
        // These hold from a count of 1 upwards, and the count stays in AmpliAffectNum. A condition
        // not listed gives 0 and so doesn't hold.
        AmpliAffectNum = Param.condition switch
        {
            AffectCondition.PRVS_DEFEAT => character.KillOtherCharacterCount,
            AffectCondition.PRVS_ASSIST_USE => character.AssistUseCount,
            AffectCondition.PRVS_STYPE_COUNT => character.CountAlike(),
            AffectCondition.PRVS_MEMBER_COUNT => character.MyTeam?.GetAliveTeamMemberNum() ?? 0,
            _ => 0,
        };
        return AmpliAffectNum > 0;
    }
}
