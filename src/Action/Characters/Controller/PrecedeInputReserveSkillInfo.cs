namespace Qov;

/// <summary>A skill whose button was pressed before the running set lets it begin.</summary>
public sealed class PrecedeInputReserveSkillInfo
{
    public int skillId { get; private set; } = GameConst.InvalidSkillId;
    public bool cancelAction { get; private set; }
    public bool reversal { get; private set; }

    /// <summary>The blow after which the skill cuts an attack short.</summary>
    public int cancelAttackStep { get; private set; }
    public bool IsReserved => skillId >= 0;

    public void Set(int skillId, bool cancelAction, bool reversal, int cancelAttackStep)
    {
        this.skillId = skillId;
        this.cancelAction = cancelAction;
        this.reversal = reversal;
        this.cancelAttackStep = cancelAction ? cancelAttackStep : 0;
    }

    public void Clear() => Set(GameConst.InvalidSkillId, false, false, 0);
}
