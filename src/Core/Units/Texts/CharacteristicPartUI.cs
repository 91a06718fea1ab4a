/*
 * Fills one text template once for each characteristic. CreateExecutionText puts the
 * characteristic into a shared field, and the tag providers read it from there. AddReplaceTags has
 * to register them with the text manager first.
 */
using System.Globalization;

namespace Qov;

/// <summary>Tells what a unit is by nature, and what that is good for: a characteristic to a line.</summary>
public static class CharacteristicPartUI
{
    const string executionLabel = "Characteristic_Execution";

    static CharacteristicTable.Affect? current;

    public static string CreateExecutionText(IEnumerable<CharacteristicTable.Affect>? affectList)
    {
        try
        {
            // Select is lazy: Join runs it item by item within the try, so each text is made while
            // its own characteristic is current.
            return string.Join('\n', (affectList ?? []).Select(static affect =>
            {
                current = affect;
                return TextManager.Instance.GetString(executionLabel);
            }));
        }
        finally
        {
            // Even after an exception, no characteristic is left for later texts; the tags then
            // give empty strings.
            current = null;
        }
    }

    internal static void AddReplaceTags(TextManager texts)
    {
        texts.AddReplaceTag("{Characteristic_MainName}", ReplacementMainName);
        texts.AddReplaceTag("{Characteristec_Level}", ReplacementLv); // so it stands in the texts
        texts.AddReplaceTag("{Characteristic_StrongName}", ReplacementStrongName);
        texts.AddReplaceTag("{Characteristic_WeakName}", ReplacementWeakName);
        texts.AddReplaceTag("{Characteristic_Param}", ReplacementParam);
    }

    public static string ReplacementMainName() => Name(current?.Id);
    public static string ReplacementLv() => Text(current?.Level);
    public static string ReplacementStrongName() => Name(current?.StrongId);
    public static string ReplacementWeakName() => Name(current?.WeakId);
    /// <summary>
    /// With percentages 5 and 10, level 3 is clamped to 2 and gives "10"; an empty list gives "0".
    /// </summary>
    public static string ReplacementParam() => Text(current?.GetParameter());

    static string Name(int? id) =>
        id is { } known ? TextManager.Instance.GetString(ResourceConst.GetCharcteristicNameTextLabel(known)) : "";

    static string Text(int? number) => number?.ToString(CultureInfo.InvariantCulture) ?? "";
}
