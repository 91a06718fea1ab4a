/*
 * Holds one slot's skill: values fixed at construction, and the cooldown and uses that change in
 * battle. The constructor copies them out of a SkillInfo and SkillDataTable and leaves the skill
 * ready at once. After that, Step moves the cooldown on, while Use and RestartCoolTime each change
 * only their own half, so a caller that wants both effects calls both. IsReady reads the two
 * halves together.
 */
namespace Qov;

/// <summary>A skill as a character has it in one of its slots; without a skill it answers as an empty slot does.</summary>
public sealed class SkillParam
{
    readonly List<int> parameters = [];

    public int skillId { get; } = GameConst.InvalidSkillId;
    public string Id { get; } = "";
    public HashString skillIdHash { get; }

    /// <summary>A text label.</summary>
    public string skillName { get; } = "";
    public int skillLevel { get; } = GameConst.SkillLevelMin;
    public SkillButtonType skillButtonType { get; } = SkillButtonType.ONE_ATTACK;

    /// <summary>Percent, below 0 for one that heals.</summary>
    public int powerRate { get; } = 100;

    /// <summary>Metres.</summary>
    public float range { get; } = -1;

    public SkillUsableCondition UsableCondition { get; }
    public bool Summons { get; }

    /// <summary>A maximum of 0 sets no limit.</summary>
    public (int left, int max) usableCount { get; private set; }

    /// <summary>Runs up to the most; then the skill is ready.</summary>
    public float CoolTime { get; private set; }
    public float CoolTimeMax { get; }
    public bool CoolTimeStands { get; set; }

    /// <summary>Which of its variations comes next.</summary>
    public int BrunchId { get; set => field = IsEmpty ? -1 : value; } = -1;

    public bool IsEmpty => skillId == GameConst.InvalidSkillId;
    /// <summary>
    /// An empty slot answers true too, with 0 of 0 seconds and no limit, so IsEmpty has to be asked
    /// separately.
    /// </summary>
    public bool IsReady => CoolTime >= CoolTimeMax && (usableCount.max == 0 || usableCount.left > 0);

    public SkillParam() { }

    public SkillParam(SkillInfo skill, bool isAgainstPlayers)
    {
        skill.SetupFromSkillData();
        skillId = SkillInfo.SkillIdStrToSkillId(skill.skillId);
        Id = skill.skillId;
        skillIdHash = HashString.Create(skill.skillId);
        skillName = skill.name;
        skillButtonType = skill.bottunType;
        skillLevel = Math.Clamp(skill.skillLevel, GameConst.SkillLevelMin, GameConst.SkillLevelMax);
        powerRate = isAgainstPlayers
            ? Abilities.GetAffectParamValue(skillLevel, skill.pvpMagnificationLv01, skill.pvpMagnificationLv10)
            : Abilities.GetAffectParamValue(skillLevel, skill.magnificationLv01, skill.magnificationLv10);
        // Sorts the SkillInfo's own list in place. GetParameter then counts by position, not by
        // paramNum: numbers 1, 3 and 7 stand at 0, 1 and 2.
        skill.skillParamList.Sort(static (one, other) => one.paramNum.CompareTo(other.paramNum));
        parameters = skill.skillParamList.ConvertAll(static entry => entry.param);
        // Hundredths become metres, 250 giving 2.5; without that parameter it is 0, not the -1 of
        // an empty slot.
        range = GetParameter(SkillParamIndex.SkillRange) * 0.01f;
        CoolTimeMax = skill.coolDown;
        var data = SkillDataTable.GetParametor(skill.skillId);
        UsableCondition = data.usableCondition;
        Summons = data.summons;
        // A negative limit becomes 0 and so sets no limit.
        int uses = Math.Clamp(skill.limitCount, 0, GameConst.SkillUsableCountMax);
        usableCount = (uses, uses);
        CoolTime = CoolTimeMax;
        // Must follow skillId, because the setter stores -1 as long as IsEmpty holds.
        BrunchId = 0;
    }

    /// <summary>
    /// 0 for an index beyond the list.
    /// </summary>
    public int GetParameter(SkillParamIndex index) => parameters.ElementAtOrDefault((int)index);

    public void RestartCoolTime() => CoolTime = 0;

    public void Step(float seconds)
    {
        if (!CoolTimeStands)
            CoolTime = MathF.Min(CoolTime + seconds, CoolTimeMax);
    }

    /// <summary>
    /// Without a limit this stays at 0 of 0, which IsReady lets pass.
    /// </summary>
    public void Use() => usableCount = (Math.Max(0, usableCount.left - 1), usableCount.max);

    /// <summary>As it was once.</summary>
    public void Restore(float coolTime, int usesLeft)
    {
        CoolTime = Math.Clamp(coolTime, 0, CoolTimeMax);
        // The maximum stays as constructed, so more uses than that are cut down to it.
        usableCount = (Math.Clamp(usesLeft, 0, usableCount.max), usableCount.max);
    }

    public void Refill(bool keepsUses) => Restore(CoolTimeMax, keepsUses ? usableCount.left : usableCount.max);
}
