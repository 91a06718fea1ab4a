namespace Qov;

/// <summary>Learns the skills that hit it: they hurt it less from then on, and with each few it rises a stage.</summary>
public sealed class ExpertStageStatus(CharacterObject owner)
{
    readonly List<HashString> memorized = new(32);
    bool remembers, hasLearnedInSet, isAuraOff;

    static IReadOnlyList<CharacteristicSkillParameter.ExpertStageStep> Steps => CharacteristicSkillParameter.Current?.expertList ?? [];
    CharacteristicSkillParameter.ExpertStageStep? Step => Steps.ElementAtOrDefault(Stage);

    public int Stage { get; private set; }
    public bool ExpertCounterEnable => Step?.counter == true;
    public int AttackAreaExtendLevel => Step?.attackAreaExtendLevel ?? 0;
    public bool AdditionalBulletLaunch => Step?.additionalBullet == true;

    public bool IsMemorizedSkill(HashString name) => memorized.Contains(name);

    /// <summary>Once it has learned something in an action set, it learns no more in it.</summary>
    public void SetSkillMemoryActive(bool on) => remembers = on && !hasLearnedInSet;

    internal void OnActionSetChanged()
    {
        hasLearnedInSet = false;
        if (!isAuraOff)
            return;
        isAuraOff = false;
        Tell(isRisen: false);
    }

    /// <summary>Its aura goes out until the next action set.</summary>
    public void SetAuraDispOff()
    {
        isAuraOff = true;
        Tell(isRisen: false);
    }

    /// <summary>It is hit, and answers with this set.</summary>
    public void OnAttackReceived(HashString actionSetId, in AttackDamageInfo damage)
    {
        if (!actionSetId.Valid)
            return;
        if (remembers)
            CanMemorizeSkill(damage.skillName, damage.slip, damage.skillSlot);
        else
            CanNotMemorizeSkill(damage.skillName, damage.skillSlot);
    }

    /// <returns>Whether it has learned the skill.</returns>
    public bool CanMemorizeSkill(HashString skillName, bool slip, SkillSlotType skillSlot)
    {
        if (!skillName.Valid || slip || !IsSkill(skillSlot) || IsMemorizedSkill(skillName))
            return false;
        memorized.Add(skillName);
        hasLearnedInSet = true;
        remembers = false;
        Reach();
        return true;
    }

    /// <summary>It has felt the skill, and wasn't ready for it.</summary>
    public bool CanNotMemorizeSkill(HashString skillName, SkillSlotType skillSlot) =>
        skillName.Valid && IsSkill(skillSlot) && !IsMemorizedSkill(skillName);

    static bool IsSkill(SkillSlotType slot) => EnumUtil.IsSkill(slot) || EnumUtil.IsSpecialSkill(slot);

    /// <summary>To where so many learned skills lead.</summary>
    void Reach()
    {
        int reached = 0, before = Stage;
        while (Steps.ElementAtOrDefault(reached + 1) is { } next && next.learned <= memorized.Count)
            reached++;
        Stage = reached;
        if (reached != before)
            Tell(isRisen: reached > before);
    }

    void Tell(bool isRisen)
    {
        if (Step is { } step)
            ObjectMessage.SendMessage(ObjectMessage.Type.ExpertStageChanged, owner.Object, new ExpertStageMessageData(Stage, isRisen,
                step.stageChangeTimelineId, auraChange: true, isAuraOff ? 0 : step.auraTimelineIdLoop, step.auraTimelineIdOut));
    }

    internal List<int> Save() => memorized.ConvertAll(static name => name.hash);

    internal void Load(IEnumerable<int> names)
    {
        memorized.Clear();
        memorized.AddRange(names.Select(static hash => new HashString { hash = hash }));
        Reach();
    }
}
