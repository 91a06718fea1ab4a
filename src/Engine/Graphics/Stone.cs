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
