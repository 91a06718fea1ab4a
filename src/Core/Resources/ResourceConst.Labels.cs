/*
 * Builds text labels by putting an enum value's number or an id into a fixed pattern, so
 * renumbering an enum changes which label is asked for.
 */
namespace Qov;

// Text labels that are made of a number.
public static partial class ResourceConst
{
    public static string GetStatueAttributeTextLabel(StatueAttributeType type) => $"ATTR_TEXT_{(int)type}";

    public static string GetStatueTypeTextLabel(StatueType type) => $"STATUE_TYPE_TEXT_{(int)type}";

    public static string GetSkillTypeTextLabel(SkillType type) => $"SKILL_TYPE_TEXT_{(int)type}";

    public static string GetBaesAffectTextLabel(BaseAffectType type) => $"BASE_AFFECT_TEXT_{(int)type}";

    public static string GetAffectConditionLabel(int type) => $"PRVS_TEXT_{type}";

    /// <summary>
    /// Drops the sign and pads to four digits: -12 gives ITEM_0012_NAME, while 12345 keeps all
    /// five.
    /// </summary>
    public static string GetItemTextLabel(int itemId) => $"ITEM_{Math.Abs(itemId):D4}_NAME";

    public static string GetCharcteristicNameTextLabel(int characteristicId) => $"CHARACTERISTIC_NAME_{characteristicId}";
}
