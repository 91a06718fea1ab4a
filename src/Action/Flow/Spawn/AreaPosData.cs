/*
 * Tells whether a name belongs to the map's points: it equals one of four fixed names or begins
 * with "WAVE_" or "TRIGGER_", upper and lower case distinguished.
 */
namespace Qov;

/// <summary>The points of an action battle's map, by their names.</summary>
public static class AreaPosData
{
    static readonly string[] names =
    [
        GameConst.MapPointPlayerStartParentObjectName, GameConst.MapPointResultParentObjectName,
        GameConst.MapPointEnemyStartParentObjectName, GameConst.MapPointMapIntroduceObjectName,
    ];

    public static bool IsUniquePosName(string name) => names.Contains(name)
        || name.StartsWith("WAVE_", StringComparison.Ordinal) || name.StartsWith("TRIGGER_", StringComparison.Ordinal);
}
