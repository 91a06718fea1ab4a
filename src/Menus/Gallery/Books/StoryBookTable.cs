namespace Qov;

/// <summary>The stories that players can read again, in the order in which they are told.</summary>
public partial class StoryBookTable : Record
{
    public partial class Param : Record
    {
        [Names("story")] public string story = "";
        [Names("sprite", "bg/*")] public string picture = "";
        [Names("stage")] public string after = "";
        [Names("flag")] public string hint = "";

        public string Title => "Story_" + story;

        /// <summary>Who has heard it may read it again, also if he skipped it.</summary>
        /// <param name="cleared">The stages that the player has cleared.</param>
        public bool IsKnown(IReadOnlySet<string> cleared) =>
            (after == "" || cleared.Contains(after)) && (hint == "" || TutorialManager.Instance.IsFlagOn(hint));
    }

    public List<Param> paramList = [];

    public static IReadOnlyList<Param> All { get; private set; } = [];

    [MasterTable]
    public static void Use(StoryBookTable table) => All = table.paramList;
}
