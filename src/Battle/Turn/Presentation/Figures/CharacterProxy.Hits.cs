namespace Qov.dtbattle;

// What its blows do, and what others' do to it.
public sealed partial class CharacterProxy
{
    /// <summary>The results of the skill that is being shown.</summary>
    public List<SkillResultInfo>? CurrentSkillResult { get; set; }

    public List<ObjectHandle> CurrentSkillTargetList { get; set; } = [];
    public DamageRactionTableType damageReactionTableType { get; private set; }

    /// <summary>A blow of its clip or bullet lands.</summary>
    public void OnAttackHitEvent(AttackHitEventInfo hit) { }

    /// <summary>Splits the damage of the running skill into hits, each so many percent.</summary>
    public void SetSkillDamageDivideRate(int[] rates, bool isCreateCharacterSkill) { }

    public bool IsCurrentSkillTargetCounter(ObjectHandle target) => false;
    public bool IsCurrentSkillTargetInvalidAtk() => false;

    /// <summary>Ends the skill if nothing can hurt its target. True if it did.</summary>
    public bool ExecSkillCanselInvalidAtk() => false;

    public bool IsOverkill(ObjectHandle target) => false;
}
