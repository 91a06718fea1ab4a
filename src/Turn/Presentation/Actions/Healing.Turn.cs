namespace Qov;

partial class DoSetAbnormalStatus
{
    /// <summary>The turn battle's engine has given it already: this is the moment in which it is seen.</summary>
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        if (!proxy.ExecSkillCanselInvalidAtk())
            proxy.ShowBuffs();
    }
}
