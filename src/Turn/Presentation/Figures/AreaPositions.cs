using System.Numerics;

namespace Qov.dtbattle;

/// <summary>Where the teams stand around the middle of an area: the player's looks along z, the other comes towards it.</summary>
public static class AreaPositions
{
    /// <summary>What is one team's is the other's the other way round; all other places are the same for both.</summary>
    static readonly (int, int)[] opposite = [(0, 1), (8, 9), (12, 13), (14, 16), (15, 17)];

    static readonly string[] names = [.. Enumerable.Range(0, 100).Select(static number => $"Pos_{number:00}")];

    public static (Vector3 position, Quaternion rotation) Front(string formation, bool isEnemySide, int frontNum, int index, bool isStart)
    {
        var side = Space.Rotation(new Vector3(0, isEnemySide ? 180 : 0, 0));
        var (place, turn) = AreaPositionPatternTable.GetPosition(formation, isEnemySide, frontNum, index, isStart);
        return (Vector3.Transform(place, side), side * Space.Rotation(new Vector3(0, turn, 0)));
    }

    /// <summary>The name of a numbered place as this team counts.</summary>
    public static string NameOf(int number, TeamType team)
    {
        if (team == TeamType.Enemy)
            foreach (var (one, other) in opposite)
                if (number == one || number == other)
                    return names[one + other - number];
        return names[number];
    }
}
