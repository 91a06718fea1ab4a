using System.Numerics;

namespace Qov.Engine;

/// <summary>What statues are made of. Each call gives a new material, with a glow of this colour in its cracks.</summary>
public static class Stone
{
    public static Material Marble(Color glow) => Make("#DCD8D2", glow, shade: "#8FA0D8", rim: "#DCE6FF", spot: 0.08f, mirror: 0);
    public static Material Bronze(Color glow) => Make("#6E4626", glow, shade: "#B08A70", rim: "#FFCF8A", spot: 0.35f, mirror: 0.55f);
    public static Material Jade(Color glow) => Make("#3F8F6B", glow, shade: "#7FE0C0", rim: "#C8FFE4", spot: 0.3f, mirror: 0.12f);
    public static Material Obsidian(Color glow) => Make("#1D1C26", glow, shade: "#A098D0", rim: "#A99BFF", spot: 0.6f, mirror: 0.35f);
    public static Material Terracotta(Color glow) => Make("#A85A3A", glow, shade: "#B07FA0", rim: "#FFC6A0", spot: 0, mirror: 0);


    /// <summary>For what is laid on stone: clasps, crowns, the edges of armour.</summary>
    public static Material Gold(Color glow) => Make("#D9A441", glow, shade: "#C08A60", rim: "#FFF0B8", spot: 0.5f, mirror: 0.5f);

    public static readonly string[] Names = ["Marble", "Bronze", "Jade", "Obsidian", "Terracotta", "Gold"];

    /// <summary>By its name, as content calls it.</summary>
    public static Material Of(string name, Color glow) => name switch
    {
        "Marble" => Marble(glow),
        "Bronze" => Bronze(glow),
        "Jade" => Jade(glow),
        "Obsidian" => Obsidian(glow),
        "Terracotta" => Terracotta(glow),
        "Gold" => Gold(glow),
        _ => throw new ArgumentException($"there is no stone '{name}'"),
    };

    static Material Make(string color, Color glow, string shade, string rim, float spot, float mirror)
    {
        var material = new Material { Color = Color.Parse(color) };
        material.Set("_ShadeColor", Color.Parse(shade));
        material.Set("_RimColor", Color.Parse(rim).WithAlpha(0.5f));
        material.Set("_GlowColor", glow);
        material.Set("_Gloss", new Vector4(spot, 40, mirror, 0));
        return material;
    }
}
