using System.Numerics;

namespace Qov.Engine;

/// <summary>What statues are made of. Each call gives a new material, with a glow of this colour in its cracks.</summary>
public static class Stone
{
    /// <param name="Shade">Tints what lies in the shade.</param>
    /// <param name="Inside">The colour of light that has been inside the stone.</param>
    /// <param name="Hollows">What has gathered in folds and corners, and how much of it: dust, verdigris.</param>
    /// <param name="Gloss">How much of the hall it mirrors, how blurred, how much of a metal it is, and how much more its edges
    /// mirror.</param>
    sealed record Look(string Color, string Shade, string Inside, string Hollows, Vector4 Gloss);

    /// <summary>No stone: all of it glows, as eyes do.</summary>
    const string Light = "Light";

    static readonly Dictionary<string, Look> looks = new()
    {
        ["Marble"] = new("#EDE8DF", "#6A7C9C", "#FFC890", "#7C746850", new(0.1f, 2.5f, 0, 0.32f)),
        ["Bronze"] = new("#9C6238", "#5A4A58", "#FF9A50", "#66BCA6F0", new(0.9f, 2.2f, 1, 0.32f)),
        ["Jade"] = new("#4FA67E", "#2E6E78", "#B8FF9A", "#1E5A50A0", new(0.3f, 1, 0, 0.55f)),
        ["Obsidian"] = new("#2A2833", "#5A5478", "#8060C0", "#14121E80", new(0.34f, 1.2f, 0, 1.1f)),
        ["Terracotta"] = new("#BC6B47", "#5F4C70", "#FF8A50", "#7A4030A0", new(0.03f, 3, 0, 0.32f)),
        ["Gold"] = new("#E8B04A", "#6A4A38", "#FFB050", "#5A3014E0", new(1.1f, 1.5f, 1, 0.32f)),
        ["Plaster"] = new("#CFCEC9", "#515C7C", "#A8B8DC", "#3C4052C0", new(0.01f, 3, 0, 0.12f)),
        ["Porcelain"] = new("#D6DEEA", "#4C66A4", "#B8D0FF", "#20408CC0", new(0.34f, 0.5f, 0, 0.6f)),
        ["Iron"] = new("#5A606C", "#363E56", "#6C8CB8", "#7A4428C0", new(0.8f, 2.3f, 1, 0.45f)),
        ["Straw"] = new("#F2DCA8", "#8C6A48", "#FFDC98", "#6A4418A0", new(0.02f, 3, 0, 0.5f)),
        ["Silver"] = new("#B8C8C8", "#3C5C60", "#D8FFF0", "#1C3C3CD0", new(1.15f, 1.2f, 1, 0.4f)),
        [Light] = new("#FFFFFF", "#FFFFFF", "#000000", "#00000000", default),
    };

    public static readonly string[] Names = [.. looks.Keys];

    public static Material Marble(Color glow) => Of("Marble", glow);
    public static Material Bronze(Color glow) => Of("Bronze", glow);
    public static Material Jade(Color glow) => Of("Jade", glow);
    public static Material Obsidian(Color glow) => Of("Obsidian", glow);
    public static Material Terracotta(Color glow) => Of("Terracotta", glow);

    /// <summary>For what is laid on stone: clasps, crowns, the edges of armour.</summary>
    public static Material Gold(Color glow) => Of("Gold", glow);

    /// <summary>By its name, as content calls it.</summary>
    public static Material Of(string name, Color glow)
    {
        if (!looks.TryGetValue(name, out var look))
            throw new ArgumentException($"there is no stone '{name}'");
        var material = new Material { Color = Color.Parse(look.Color) };
        material.Set("_ShadeColor", Color.Parse(look.Shade));
        material.Set("_RimColor", Color.Parse(look.Inside));
        material.Set("_HollowColor", Color.Parse(look.Hollows));
        material.Set("_GlowColor", glow);
        material.Set("_Gloss", look.Gloss);
        if (name == Light)
            material.Set("_Grain", Vector4.UnitZ);
        return material;
    }
}
