using System.Numerics;

namespace Qov;

/// <summary>Where hazards strike, seen from where the one stands for whom they are meant.</summary>
public sealed partial class MapGimmickPatternTable : Record
{
    /// <summary>Places are written one after another, as x, y and z in hundredths of a metre.</summary>
    public sealed partial class PatternData : Record
    {
        [Called("pattern of a hazard")] public string patternName = "";
        public List<int> bodyPos = [], positionList = [];

        public Vector3 GetBodyPos() => At(bodyPos, 0);
        public int CountPositions() => positionList.Count / 3;

        /// <summary>On the spot, if there is no such place.</summary>
        public Vector3 GetParametor(int posId) => At(positionList, posId);

        static Vector3 At(List<int> places, int i) =>
            i >= 0 && i * 3 + 2 < places.Count ? new Vector3(places[i * 3], places[i * 3 + 1], places[i * 3 + 2]) / 100 : default;
    }

    static Dictionary<string, PatternData> patterns = [];

    public List<PatternData> paramList = [];

    [MasterTable]
    public static void Use(MapGimmickPatternTable table) =>
        patterns = table.paramList.DistinctBy(static pattern => pattern.patternName).ToDictionary(static pattern => pattern.patternName);

    public static PatternData GetParametor(string patternName) => patterns.GetValueOrDefault(patternName) ?? new();
}
