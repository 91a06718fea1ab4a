using System.Globalization;
using Points = Qov.DTBattlePointSettingType;

namespace Qov;

/// <summary>What a stage demands, in words.</summary>
public partial class VorlanQuestSceneManager
{
    /// <summary>What counts for an event's points: turns, the best hit, all damage.</summary>
    static readonly Dictionary<(bool Turns, bool Best, bool All), string> pointTexts = new()
    {
        [(true, true, true)] = "DTbattleText_MES_040",
        [(false, true, true)] = "DTbattleText_MES_039",
        [(true, false, true)] = "DTbattleText_MES_038",
        [(true, true, false)] = "DTbattleText_MES_003",
        [(true, false, false)] = "DTbattleText_MES_037",
        [(false, false, true)] = "DTbattleText_MES_036",
        [(false, true, false)] = "DTbattleText_MES_002",
    };

    /// <summary>The numbers that the texts name.</summary>
    int paramLimitTurn;

    string paramStarParam = "";

    public void AddTags()
    {
        TextManager.Instance.AddReplaceTag("{limitTurn}", () => paramLimitTurn.ToString(CultureInfo.InvariantCulture));
        TextManager.Instance.AddReplaceTag("{starParam}", () => paramStarParam);
    }

    /// <summary>What lies in the air of an area, in a name, and what that does to everybody. Both are empty where nothing does.</summary>
    public (string Name, string Effects) MakeAirTexts(int area)
    {
        if (GetVorlanEffectInfo(area)?.abilityInfo is not { IsValid: true } air)
            return ("", "");
        string effects = AffectTextUtil.CreateAffectText(air.AbilityParamList, GameConst.VorlanEffectAbilityLevel);
        return (TextManager.Instance.GetString(air.AbilityName), effects.Replace("\n", ", ", StringComparison.Ordinal));
    }

    /// <summary>What one reads on the way into an area: what stars are given for, and what lies in the air.</summary>
    public string MakeLoadLines(StageInfo? stage, int area)
    {
        var (air, effects) = MakeAirTexts(area);
        return air == "" ? MakeMissionLines(stage) : $"{MakeMissionLines(stage)}\n\n{air}:\n{effects}".TrimStart('\n');
    }

    /// <summary>What the stage's stars are given for, one a line; nothing where it has none.</summary>
    string MakeMissionLines(StageInfo? stage) => stage is { starList: [_, ..] missions }
        ? string.Join('\n', missions.Select(MakeMissionText).Prepend(TextManager.Instance.GetString("Quest_MissionsHere")))
        : "";

    /// <summary>What one of a stage's stars is given for, with its number.</summary>
    public string MakeMissionText(StarInfo mission)
    {
        paramStarParam = mission.param;
        return TextManager.Instance.GetStringFormat(mission.comment, mission.param);
    }

    public List<string> MakeBattleCurrentStageCondition() => selectedStageInfo is { } stage ? MakeBattleCondition(stage) : [];

    public List<string> MakeBattleCondition(StageInfo stage)
    {
        List<string> labels = [];
        if (stage.limitTurn >= 1)
        {
            paramLimitTurn = stage.limitTurn;
            labels.Add("DTbattleText_MES_000");
        }
        if (stage.cannotContinue == BoolType.True)
            labels.Add("DTbattleText_MES_001");
        if (pointTexts.TryGetValue((Counts(Points.Turn), Counts(Points.MaxDamage), Counts(Points.TotalDamage)), out string? points))
            labels.Add(points);
        if (labels.Count == 0)
            labels.Add("DTbattleText_MES_004");
        return labels.ConvertAll(TextManager.Instance.GetString);

        bool Counts(Points type) => stage.eventPointSettingList.Exists(rule => rule.type == type);
    }
}
