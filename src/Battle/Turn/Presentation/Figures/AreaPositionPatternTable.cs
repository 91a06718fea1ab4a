using System.Numerics;

namespace Qov;

/// <summary>Other ways to stand than the usual one, by the name that an area's "formation" says.</summary>
public sealed partial class AreaPositionPatternTable : Record
{
    public enum SetType { Player1, Player2, Player3, Enemy1, Enemy2, Enemy3 }

    /// <summary>How many of a side stand where: x to the right and z ahead, in hundredths of a metre, as that side sees it.</summary>
    public sealed partial class PositionSet : Record
    {
        public string patternName = "";
        public SetType setType;
        public List<int> positionList = [];

        public Vector3? this[int index] =>
            index * 2 + 1 < positionList.Count ? new Vector3(positionList[index * 2], 0, positionList[index * 2 + 1]) / 100 : null;
    }

    static AreaPositionPatternTable? current;

    public List<PositionSet> paramList = [];

    public static void Use(AreaPositionPatternTable table) => current = table;

    /// <summary>Null where everybody stands as usual.</summary>
    public static Vector3? GetPosition(string patternName, bool isEnemySide, int frontNum, int index)
    {
        var wanted = (isEnemySide ? SetType.Enemy1 : SetType.Player1) + Math.Clamp(frontNum, 1, 3) - 1;
        return current?.paramList.Find(set => set.patternName == patternName && set.setType == wanted)?[index];
    }
}
