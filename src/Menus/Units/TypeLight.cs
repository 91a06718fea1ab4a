namespace Qov;

/// <summary>The light that lives in statues, by their type.</summary>
public static class TypeLight
{
    static readonly Color[] colors =
    [
        Color.Parse("#CFD8FF"), Color.Parse("#FF5A4A"), Color.Parse("#4A8DFF"), Color.Parse("#3FBF7F"), Color.Parse("#FFB43A"),
        Color.Parse("#A86BFF"),
    ];

    public static Color ColorOf(StatueType type) => colors[(int)type];

    /// <summary>Its own form of an effect: "wake_brave". Who has no type has a cool light.</summary>
    public static string EffectOf(StatueType type, string effect) =>
        $"{effect}_{(type == StatueType.None ? StatueType.Intelli : type).ToString().ToLowerInvariant()}";
}
