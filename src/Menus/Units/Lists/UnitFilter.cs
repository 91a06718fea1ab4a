/*
 * Answers for one filter and one unit at a time, without keeping state, so that callers can
 * combine several filters as they like.
 */
using static Qov.SortFilterType;

namespace Qov;

/// <summary>Which statues and minds each filter of a list lets through.</summary>
public static class UnitFilter
{
    /// <summary>
    /// Ranges turn into values by distance, so the enum members must stay in step: AppearedPart1
    /// gives 0 + 1 = 1. Favorite lets only a StatueInfo through, as the base type fails the
    /// pattern.
    /// </summary>
    public static bool LetsThrough(SortFilterType filter, BaseStatueInfo statue) => filter switch
    {
        None => true,
        >= StatueTypeBrave and <= StatueTypeMaverick => statue.statueType == (StatueType)(filter - None),
        >= AppearedPart1 and <= AppearedPart5 => statue.appearedPart == filter - AppearedPart1 + 1,
        StatueAssist => statue.assistAbilityList.Count > 0 || statue.assistSkillInfo is not null || statue.dtAssistSkillInfo is not null,
        Favorite => statue is StatueInfo { protectedFlg: > 0 },
        _ => false,
    };

    /// <summary>
    /// MindTypeAbility maps to mind type 1, and later ones count up from there.
    /// </summary>
    public static bool LetsThrough(SortFilterType filter, BaseMindInfo mind) => filter switch
    {
        None => true,
        >= MindTypeAbility and <= MindTypePvP => mind.mindType == (MindType)(filter - MindTypeAbility + 1),
        MindAbiTokkou => mind.tokkouInfo is { IsValid: true } || mind.dtTokkouInfo is { IsValid: true },
        MindAbiPvp => mind.IsForPvp,
        MindCharacteristic => mind.characteristicList.Count > 0,
        Favorite => mind is MindInfo { protectedFlg: > 0 },
        _ => false,
    };
}
