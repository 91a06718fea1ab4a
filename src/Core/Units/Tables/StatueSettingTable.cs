namespace Qov;

/// <summary>How statues stand on the home screen, and what is behind them.</summary>
public sealed partial class StatueSettingTable : Record
{
    public sealed partial class Param : Record
    {
        [Names("statue")] public string statueId = "";

        /// <summary>Its place from the pedestal in hundredths, and its turn in degrees: x, y and z.</summary>
        public List<int> myPagePos = [], myPageRotation = [];

        /// <summary>The name of the camera's place in the scene.</summary>
        [Names("place", "MyPage/*")] public string myPageCameraType = "";

        /// <summary>The number of the background picture.</summary>
        [Plain] public int myPageId;

        /// <summary>The label of what it says after a battle that it has won.</summary>
        [Names("text")] public string battleResultComment = "";

        /// <summary>How the frames of its minds hang, and how its reversal gauge looks.</summary>
        [Plain] public int mindFrameID;
        public int gubbubuGaugeType;

        /// <summary>The minds that lead it in fights by hand between players: against one, and where minds fight on both sides.</summary>
        public int pvpAiId = GameConst.MatchAIId, pvpAiAutoBattleAiId = GameConst.MatchAIId;

        /// <summary>The camera that films it when it is drawn; below 1 for none of its own.</summary>
        public int gashaScriptCamNo01;
    }

    static Dictionary<string, Param> settings = [];

    public List<Param> paramList = [];

    public static Param? GetSettingParametor(string statueId) => settings.GetValueOrDefault(statueId);

    [MasterTable]
    public static void Use(StatueSettingTable table) => settings = table.paramList.ToDictionary(static row => row.statueId);
}
