/*
 * Turns a square's effect id into its name, explanation and picture number through one fixed
 * table, and puts the gain of a whole TreeChoice into words. Lookups go through Of, which answers
 * null for an unknown id, so callers fall back to an empty text or picture 0. Change reads the
 * sums that TreeChoice has already made instead of walking the squares.
 */
namespace Qov;

/// <summary>What squares do, in words and pictures.</summary>
public static class TreeEffects
{
    /// <param name="Icons">By the square's icon level.</param>
    sealed record Effect(string Name, string Explanation, params int[] Icons);

    /// <summary>
    /// The same ids stand as bare numbers in Change and TreeStatuePanel, such as 3 for HP, so a
    /// changed key must be changed there too.
    /// </summary>
    static readonly Dictionary<int, Effect> effects = new()
    {
        [1] = new("GRID_LABEL_ATTACK", "Tree_Message_05", 0, 1, 2),
        [2] = new("GRID_LABEL_DEFENSE", "Tree_Message_06", 3, 4, 5),
        [3] = new("GRID_LABEL_HP", "Tree_Message_07", 6, 7, 8),
        [4] = new("GRID_LABEL_NORMAL_SKILL_1", "Tree_Message_08", 11),
        [5] = new("GRID_LABEL_SP_SKILL_NEW", "Tree_Message_09", 14),
        [6] = new("", "", 13),
        [7] = new("GRID_LABEL_SP_NEW", "Tree_Message_10", 16),
        [8] = new("GRID_LABEL_NORMAL_SKILL_2", "Tree_Message_17", 12),
        [9] = new("GRID_LABEL__SP_SKILL_2", "Tree_Message_11", 15),
        [10] = new("GRID_LABEL_MIND_CAPAXITY", "Tree_Message_12", 9, 10),
        [11] = new("GRID_LABEL_LEADER_ABILITY", "Tree_Message_13", 17),
        [GrowthTree.Stones] = new("GRID_LABEL_STORN", "Tree_Message_14", 18),
        [13] = new("GRID_LABEL_ASSIST_SKILL", "Tree_Message_18", 19),
        [GrowthTree.Evolution] = new("GRID_LABEL_EVOLUTION", "Tree_Message_19", 20),
    };

    static Effect? Of(SquareInfo square) => effects.GetValueOrDefault(square.squareEffectList?.squareEffectId ?? 0);

    public static string NameOf(SquareInfo square) => Of(square) is { Name.Length: > 0 } effect
        ? TextManager.Instance.GetStringFormat(effect.Name, square.squareEffectList!.param) : "";

    /// <summary>A text label.</summary>
    public static string ExplanationOf(SquareInfo square) => Of(square)?.Explanation ?? "";

    /// <summary>What the whole way makes of the statue; in words where no value rises.</summary>
    public static string Change(StatueInfo statue, TreeChoice choice)
    {
        // A lock adds no effect to the choice, so there is no value to tell.
        if (choice.IsUnlock)
            return TextManager.Instance.GetString("Tree_Message_15");
        List<string> told = [];
        Tell("Unit_Hp", statue.hp, 3);
        Tell("Unit_Attack", statue.atk, 1);
        Tell("Unit_Defence", statue.def, 2);
        Tell("Tree_Minds", statue.mindCapacity, 10);
        // Where only skills rise, none of the four lines is told, and the tapped square alone
        // gives the explanation.
        return told.Count > 0 ? string.Join("    ", told) : TextManager.Instance.GetString(ExplanationOf(choice.Square!));

        void Tell(string label, long value, int effect)
        {
            // The sum covers the whole way, also steps that can't be paid for yet: two squares of
            // 50 attack turn 1000 into 1100.
            if (choice.EffectOf(effect) is > 0 and var more)
                told.Add(TextManager.Instance.GetStringFormat("Tree_Change", TextManager.Instance.GetString(label), value, value + more));
        }
    }

    /// <summary>The number of its picture; the first for what is unknown. What has only one looks the same on every level.</summary>
    public static int IconOf(SquareInfo square) => Of(square)?.Icons switch
    {
        [var only] => only,
        { } icons => icons.ElementAtOrDefault(square.iconLevel - 1),
        null => 0,
    };
}
