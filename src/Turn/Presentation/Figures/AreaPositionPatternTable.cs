using System.Numerics;

namespace Qov;

/// <summary>How teams stand, by the name that an area's "formation" says, and places of an area that have a name.</summary>
public sealed partial class AreaPositionPatternTable : Record
{
    const string Usual = "usual";

    public enum SetType { Player1, Player2, Player3, Enemy1, Enemy2, Enemy3 }

    /// <summary>How many of a side stand where: x to the right and z ahead, in hundredths of a metre, as that side sees it.</summary>
    public sealed partial class PositionSet : Record
    {
        [Called("formation", Often = true)] public string patternName = "";
        public SetType setType;
        public List<int> positionList = [];

        /// <summary>Where each of them stands as the area begins, if that is elsewhere.</summary>
        public List<int> startList = [];

        /// <summary>By how many degrees each has turned to the right.</summary>
        public List<int> turnList = [];
    }

    /// <summary>From the middle of the area; the player's team looks ahead.</summary>
    public sealed partial class PositionData : Record
    {
        [Plain] public string name = "";
        public List<int> pos = [];
    }

    static AreaPositionPatternTable? current;

    public List<PositionSet> paramList = [];
    public List<PositionData> positionList = [];

    [MasterTable]
    public static void Use(AreaPositionPatternTable table) => current = table;

    /// <summary>Whom a pattern doesn't name stands as usual.</summary>
    public static (Vector3 Place, float Turn) GetPosition(string patternName, bool isEnemySide, int frontNum, int index, bool isStart)
    {
        var wanted = (isEnemySide ? SetType.Enemy1 : SetType.Player1) + Math.Clamp(frontNum, 1, 3) - 1;
        if ((Find(patternName, wanted) ?? Find(Usual, wanted)) is not { } set)
            return default;
        var place = (isStart ? At(set.startList, index) : null) ?? At(set.positionList, index) ?? default;
        return (place, set.turnList.ElementAtOrDefault(index));
    }

    static PositionSet? Find(string patternName, SetType setType)
    {
        foreach (var set in current?.paramList ?? [])
            if (set.patternName == patternName && set.setType == setType)
                return set;
        return null;
    }

    /// <summary>The middle for a name that nobody has given.</summary>
    public static Vector3 GetPositionData(string name)
    {
        for (int i = 0; i < current?.positionList.Count; i++)
            if (current.positionList[i] is { } place && place.name == name)
                return At(place.pos, 0) ?? default;
        return default;
    }

    static Vector3? At(List<int> places, int index) =>
        index >= 0 && index * 2 + 1 < places.Count ? new Vector3(places[index * 2], 0, places[index * 2 + 1]) / 100 : null;
}
