namespace Qov.Server;

public sealed class UnitSkill
{
    [Names("statue or mind")] public string unitId = "";

    [Names("skill")] public string skillId = "";
    public int skillLevel = 1;

    /// <summary>With this it helps the one whom it assists.</summary>
    public bool isAssist;

    internal SkillInfo Info => new() { skillId = skillId, skillLevel = skillLevel };
    internal bool IsOfTurns => skillId.StartsWith("DT", StringComparison.Ordinal);
}

public sealed class MindSkill
{
    [Names("mind")] public string mindId = "";
    [Names("skill")] public string skillId = "";
    public int skillLevel = 1;

    /// <summary>Tells the slot that the mind fits.</summary>
    public SkillType skillType;
}

public sealed class UnitAbility
{
    /// <summary>A statue or a mind.</summary>
    [Names("statue or mind")] public string unitId = "";

    [Names("ability")] public string abilityId = "";
    public int abilityLevel = 1;
    public bool isLeader;

    /// <summary>Only then, and beside what the mind gives anyway.</summary>
    [Names("date")] public string bonusFrom = "", bonusTo = "";

    /// <summary>Of the battle that its id names.</summary>
    internal AbilityInfo Info => abilityId.StartsWith("DT", StringComparison.Ordinal)
        ? new DtAbilityInfo { abilityId = abilityId, abilityLevel = abilityLevel }
        : new AbilityInfo { abilityId = abilityId, abilityLevel = abilityLevel };
}

/// <summary>What all statues of a person are by nature.</summary>
public sealed class Nature
{
    [Names("person")] public string person = "";
    [Names("characteristic")] public int characteristic;
    public int level;
}

/// <summary>Somebody who can't bear light.</summary>
public sealed class Shy
{
    [Names("person")] public string person = "";
    public StatueAttributeType tribe;

    /// <summary>How much more it hurts him, in percent, where turns are taken.</summary>
    public int weakness;
}

/// <summary>Characters who are stronger together.</summary>
public sealed class TeamLink
{
    [Plain] public int charaLinkId;
    [Names("person")] public List<int> characters = [];
    [Names("text")] public string name = "";
    [Names("ability")] public string abilityId = "";
    public int abilityLevel = 1;

    internal VemoLinkInfo Info => new()
    {
        charaLinkId = charaLinkId,
        dataList = characters.ConvertAll(static character => new VemoLinkInfo.Data { dataId = character }),
        name = name,
        abilityId = abilityId,
        abilityInfo = new() { abilityId = abilityId, abilityLevel = abilityLevel },
    };
}
