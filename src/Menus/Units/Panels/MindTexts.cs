/*
 * Puts a mind's limits and its worth as material into localized text, where an empty string means
 * that there is nothing to tell.
 */
namespace Qov;

/// <summary>Says in words what a mind's numbers mean.</summary>
public static class MindTexts
{
    static TextManager Texts => TextManager.Instance;

    /// <summary>Empty if everybody may.</summary>
    public static string WhoMayCarry(BaseMindInfo mind)
    {
        // Blank ids and the None tribe are skipped here and the None type below, so a mind without
        // limits ends with an empty string.
        IEnumerable<string> labels =
        [
            .. mind.limitCharaList.Where(static id => id != "").Select(static id => $"STATUE_NAME_{id}"),
            .. mind.limitTribeList.Where(static tribe => tribe != StatueAttributeType.None)
                .Select(ResourceConst.GetStatueAttributeTextLabel),
            .. mind.limitCharacteristicList.Select(ResourceConst.GetCharcteristicNameTextLabel),
        ];
        if (mind.limitStatueType != StatueType.None)
            labels = labels.Append(ResourceConst.GetStatueTypeTextLabel(mind.limitStatueType));
        string all = string.Join(", ", labels.Select(Texts.GetString));
        return all == "" ? "" : Texts.GetStringFormat("Mind_Only", all);
    }

    /// <summary>Empty if nobody grows on it.</summary>
    public static string AsMaterial(BaseMindInfo mind)
    {
        // A stack above zero decides alone: such a mind tells only of awakening, even if it also
        // has materialExp.
        if (mind.stack > 0)
            return Texts.GetStringFormat("Mind_Awakens", mind.stack);
        if (mind.materialExp == 0)
            return "";
        string gives = Texts.GetStringFormat("Mind_Gives", mind.materialExp);
        // The bonus adds a second line, and the name of its condition is part of the text key.
        return mind.bonusRate == 0 ? gives
            : $"{gives}\n{Texts.GetStringFormat("Mind_GivesMore", mind.bonusRate, Texts.GetString($"Mind_For_{mind.bonusCondition}"))}";
    }
}
