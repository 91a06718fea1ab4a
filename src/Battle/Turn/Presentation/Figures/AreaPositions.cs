using System.Numerics;

namespace Qov.dtbattle;

/// <summary>Where the teams stand around the middle of an area: the player's looks along z, the other comes towards it.</summary>
static class AreaPositions
{
    /// <summary>By how many stand in front.</summary>
    static readonly Vector3[][] front =
    [
        [new(0, 0, -2.9f)],
        [new(-1.25f, 0, -3), new(1.25f, 0, -3)],
        [new(0, 0, -2.6f), new(-2, 0, -3.3f), new(2, 0, -3.3f)],
    ];

    /// <summary>Where reserves come from.</summary>
    const float Reserve = 8;

    public static (Vector3 position, Quaternion rotation) Front(string formation, bool isEnemySide, int frontNum, int index)
    {
        var places = front[Math.Clamp(frontNum, 1, front.Length) - 1];
        var turn = Space.Rotation(new Vector3(0, isEnemySide ? 180 : 0, 0));
        var place = AreaPositionPatternTable.GetPosition(formation, isEnemySide, frontNum, index)
            ?? places[Math.Clamp(index, 0, places.Length - 1)];
        return (Vector3.Transform(place, turn), turn);
    }

    /// <summary>Numbered places: 0 is the player's reserve, 1 the enemies', and the other way round for them; 3 is the middle.</summary>
    public static Vector3 Find(int number, TeamType team) => number switch
    {
        0 or 1 => new Vector3(0, 0, (number == 0) == (team == TeamType.Player) ? -Reserve : Reserve),
        _ => default,
    };
}
