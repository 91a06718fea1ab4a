namespace Qov;

/// <summary>The rows of tutorials, hints and feature marks, in the order in which main tutorials are offered.</summary>
public sealed partial class TutorialFlagTable : Record
{
    /// <summary>When a main tutorial starts by itself.</summary>
    public enum LaunchType
    {
        /// <summary>Never; it doesn't count as a tutorial to be cleared either.</summary>
        Manual,

        /// <summary>After the title load, and after a quest or battle.</summary>
        Tutorial,
        AreaStart,
        Home,
    }

    public sealed partial class Param : Record
    {
        /// <summary>The place of its flag in the player's list; none below 0.</summary>
        public int id;
        [Called("flag")] public string flagLabel = "";

        /// <summary>The flags go to the server as soon as the row's script has ended.</summary>
        public bool autoSave;
        public LaunchType launchType;
        [Names("story")] public string scriptPackName = "";

        /// <summary>The home screen goes on with its start after this tutorial.</summary>
        public bool continueHome;
        public bool resourceDownloadStopForMainTutorial;

        /// <summary>One of the story tutorials that follow each other, not a hint or a mark.</summary>
        public bool IsMain => flagLabel.Contains("TUTORIAL_", StringComparison.Ordinal);
    }

    Dictionary<string, Param> paramTable = [];

    public List<Param> paramList = [];

    /// <summary>The table of this run; null until the title load has read it.</summary>
    public static TutorialFlagTable? Instance { get; private set; }

    public static void Load()
    {
        if (MasterTables.Find<TutorialFlagTable>(ResourceConst.TutorialFlagTableAssetPath) is { } table)
            Use(table);
    }

    [MasterTable]
    public static void Use(TutorialFlagTable table)
    {
        table.Init();
        Instance = table;
    }

    public void Init()
    {
        paramTable = [];
        foreach (var row in paramList)
            paramTable.TryAdd(row.flagLabel, row);
    }

    public Param? GetParametor(string? flagLabel) => string.IsNullOrEmpty(flagLabel) ? null : paramTable.GetValueOrDefault(flagLabel);
}
