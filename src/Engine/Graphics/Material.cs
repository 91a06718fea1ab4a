using System.Collections.Concurrent;
using System.Numerics;

namespace Qov.Engine;

public enum Shader
{
    /// <summary>A figure of stone or metal: light and shade in two tones, a rim of light, a glow in its cracks.</summary>
    Statue,

    /// <summary>Its own colours, whatever the light.</summary>
    Plain,

    /// <summary>For a whole picture: smears it away from "_Center", over "_SampleDist", mixed in by "_Strength".</summary>
    RadialBlur,

    /// <summary>
    /// For a whole picture: "_Red", "_Green" and "_Blue" say how much of each colour goes into this one; "_Constant" is added.
    /// </summary>
    ChannelMix,

    /// <summary>For a whole picture: mist of the colour "_Fog", moved by "_Drift", which never hides its middle.</summary>
    ScreenFog,
}

public enum Blend
{
    Opaque,

    /// <summary>Lets through what lies behind.</summary>
    Alpha,

    /// <summary>Adds its light to what lies behind.</summary>
    Light,
}

/// <summary>
/// What a surface looks like: a shader with named values and pictures. Values that the shader does not know do nothing.
/// Renderers share a material until one asks for its own copy.
/// </summary>
public sealed class Material(Shader shader = Shader.Statue, Blend blend = Blend.Opaque)
{
    static readonly ConcurrentDictionary<string, string> areaNames = new();

    readonly Dictionary<string, Vector4> values = [];
    readonly Dictionary<string, Texture> textures = [];
    readonly SortedSet<string> keywords = new(StringComparer.Ordinal);

    public string Name { get; init; } = "";
    public Shader Shader { get; set; } = shader;
    public Blend Blend { get; set; } = blend;

    /// <summary>Both faces of its triangles are seen.</summary>
    public bool TwoSided { get; set; }

    /// <summary>Chooses materials in a camera's replacement pass.</summary>
    public string Tag { get; set; } = "";

    /// <summary>The picture that most shaders paint with.</summary>
    public Texture? Texture
    {
        get => GetTexture("_MainTex");
        set => Set("_MainTex", value);
    }

    public Color Color
    {
        get => GetColor("_Color");
        set => Set("_Color", value);
    }

    /// <summary>Moves the picture over the surface, in shares of its size.</summary>
    public Vector2 TextureOffset
    {
        get => GetOffset("_MainTex");
        set => SetOffset("_MainTex", value);
    }

    /// <summary>How often the picture lies side by side.</summary>
    public Vector2 TextureScale
    {
        get => GetScale("_MainTex");
        set => SetScale("_MainTex", value);
    }

    public Vector2 GetOffset(string texture) => new(AreaOf(texture).Z, AreaOf(texture).W);
    public Vector2 GetScale(string texture) => new(AreaOf(texture).X, AreaOf(texture).Y);

    public void SetOffset(string texture, Vector2 offset) =>
        values[AreaName(texture)] = AreaOf(texture) with { Z = offset.X, W = offset.Y };

    public void SetScale(string texture, Vector2 scale) =>
        values[AreaName(texture)] = AreaOf(texture) with { X = scale.X, Y = scale.Y };

    Vector4 AreaOf(string texture) => values.TryGetValue(AreaName(texture), out Vector4 area) ? area : new Vector4(1, 1, 0, 0);

    /// <summary>Made once for each picture's name: some glide in every frame.</summary>
    static string AreaName(string texture) => areaNames.GetOrAdd(texture, static name => name + "_ST");

    public void Set(string name, float value) => values[name] = new Vector4(value, 0, 0, 0);
    public void Set(string name, Vector4 value) => values[name] = value;
    public void Set(string name, Color value) => values[name] = new Vector4(value.R, value.G, value.B, value.A);

    public void Set(string name, Texture? value)
    {
        if (value == null)
            textures.Remove(name);
        else
            textures[name] = value;
    }

    /// <summary>A value that was never set is 0, a colour white.</summary>
    public Vector4 GetVector(string name) => values.GetValueOrDefault(name);
    public Color GetColor(string name) => values.TryGetValue(name, out Vector4 v) ? new Color(v.X, v.Y, v.Z, v.W) : Color.White;
    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    /// <summary>Keywords choose between forms of a shader.</summary>
    public void Switch(string keyword, bool on)
    {
        if (on)
            keywords.Add(keyword);
        else
            keywords.Remove(keyword);
        Defines = string.Concat(keywords.Select(word => $"#define {word}\n"));
    }

    /// <summary>The keywords as the shader's compiler reads them.</summary>
    internal string Defines { get; private set; } = "";

    /// <summary>One that can be changed alone.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader, Blend) { Name = Name, TwoSided = TwoSided, Tag = Tag };
        copy.values.EnsureCapacity(values.Count + 2); // who wants a copy changes something
        foreach (var (name, value) in values)
            copy.values.Add(name, value);
        foreach (var (name, texture) in textures)
            copy.textures.Add(name, texture);
        copy.keywords.UnionWith(keywords);
        copy.Defines = Defines;
        return copy;
    }

    internal Dictionary<string, Vector4> Values => values;
}
