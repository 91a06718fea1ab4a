namespace Qov;

/// <summary>What the player has to know about something that he has picked, in a line.</summary>
static class PickedTexts
{
    /// <summary>What the mind gives, or the skill that it teaches.</summary>
    public static string About(MindInfo? mind, BattleType battle)
    {
        if (mind is null)
            return "";
        string gives = mind.SkillIn(battle) is { } skill ? SkillTexts.About(skill) : TextOf(mind.AbilityIn(battle));
        return $"{TextManager.Instance.GetString(mind.name)}: {gives}";
    }

    /// <summary>What everybody has of him if he leads.</summary>
    public static string About(StatueInfo? statue, BattleType battle) =>
        statue is null ? "" : $"{TextManager.Instance.GetString(statue.name)}, "
            + $"{TextManager.Instance.GetString("Formation_AsLeader")} {TextOf(statue.LeaderAbilityIn(battle))}";

    /// <summary>What he brings, and with whom.</summary>
    public static string AboutAssist(StatueInfo? statue)
    {
        if (statue?.assistAbilityList.FirstOrDefault() is not { } ability)
            return "";
        string kin = AbilityPart.NeedsOf(statue, ability);
        return $"{TextManager.Instance.GetString(statue.name)}: {TextOf(ability)}{(kin == "" ? "" : $" ({kin})")}";
    }

    public static string TextOf(AbilityInfo? ability) =>
        ability is { IsValid: true }
            ? AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel).Replace('\n', ' ') : "-";
}
