namespace Qov;

/// <summary>What a list can be narrowed down to; its text is "FILTER_" and the number.</summary>
public enum SortFilterType
{
    None = 0, StatueTypeBrave = 1, StatueTypeIntelli = 2, StatueTypeTenacity = 3, StatueTypeUnity = 4, StatueTypeMaverick = 5,
    MindTypeAbility = 100, MindTypeSkill = 101, MindTypeBoost = 102, MindTypeKakusei = 103, MindTypePvP = 104, Favorite = 200,
    MindAbiTokkou = 201, MindAbiPvp = 202, MindCharacteristic = 203, StatueAssist = 204, AppearedPart1 = 300, AppearedPart2 = 301,
    AppearedPart3 = 302, AppearedPart4 = 303, AppearedPart5 = 304, StatueEncount = 400, MindEncount = 401,
}
