using Viewer;

namespace Qov;

/// <summary>A place to try figures of the action battle: a map by day or night, one statue and one that is hit.</summary>
/// <param name="Statue">The number that its model's name begins with.</param>
/// <param name="Map">A scene with light, such as "map_hall_yoru".</param>
/// <param name="Moment">An action set and the seconds at which it stands still, such as "ATTACK 0.3": for pictures.</param>
/// <param name="Guard">How the other one takes it, such as "Armor".</param>
/// <param name="IsFilmed">Only the fight is shown, without anything to press.</param>
/// <param name="Eye">Place, pitch and turn of the camera, such as "0 1.4 -7 2 0".</param>
public sealed record BattleBench(int Statue = 4000, string Map = "map_hall_yoru", string? Moment = null, string? Eye = null,
    AttackReceiver.Status? Guard = null, bool IsFilmed = false)
{
    /// <summary>The statues that it fights, and how each thinks: "4010 guard, 4020 lens".</summary>
    public string Foes { get; init; } = "4010 guard";

    /// <summary>Each with its statue's number.</summary>
    public IEnumerable<(int Statue, string Mind)> AllFoes =>
        Foes.Split(',', StringSplitOptions.TrimEntries).Select(static foe => (int.Parse(foe.Split(' ')[0]), foe.Split(' ')[^1]));

    /// <summary>Metres between the two as they begin.</summary>
    public float Gap { get; init; } = 2.1f;

    /// <summary>So long both fight by themselves.</summary>
    public double? Seconds { get; init; }

    /// <summary>Since the moment's set began.</summary>
    public static float Played { get; set; }

    /// <summary>What the command line asked for.</summary>
    public static BattleBench Current { get; set; } = new();

    /// <summary>Of everybody on it, like a new player's statue.</summary>
    const int Hp = 1200, OffensePower = 320, DefensePower = 240;

    public string MapName => Map[..Map.LastIndexOf('_')];
    public MapTimeType MapTime => Map.EndsWith("_yoru", StringComparison.Ordinal) ? MapTimeType.Night : MapTimeType.Day;

    /// <summary>With all its skills.</summary>
    public static BattleSimulatorController.CreateStatueSettings SettingsOf(int statue) => new()
    {
        statueInfo = new()
        {
            statueId = $"{statue}_01", hp = Hp, atk = OffensePower, def = DefensePower, level = 1,
            modelDataList = [.. DeveloperStage.ModelsOf(statue).Take(1)],
            skillList = [.. Enumerable.Range(0, 4)
                .Select(number => new SkillInfo { skillId = $"SKILL_{statue}_{number:00}", skillLevel = 1 })],
        },
    };
}
