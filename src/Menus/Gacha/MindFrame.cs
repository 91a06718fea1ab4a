using System.Collections;
using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>A mind as it stands in a room: a memory in a golden frame, on a pedestal like a statue.</summary>
public partial class MindFrame : Component
{
    const float Half = 0.66f, Rim = 0.08f, Depth = 0.05f, Height = Half + Rim;

    static readonly Mesh picture = Picture(), frame = Frame();
    static readonly Mesh plinth = new MeshBuilder().Lathe([new(0, -0.3f), new(0.8f, -0.3f), new(0.8f, -0.24f), new(0.7f, -0.21f), new(0.64f, -0.1f), new(0.715f, -0.055f), new(0.71f, 0), new(0, 0)], 64).Build("plinth");

    MeshRenderer memory = null!;
    SceneObject pedestal = null!, framed = null!;
    float shown;

    protected override void OnCreate()
    {
        pedestal = new SceneObject("pedestal", Object);
        var foot = pedestal.Add<MeshRenderer>();
        (foot.Mesh, foot.Material, foot.CastsShadow) = (plinth, Stone.Obsidian(Color.Clear), true);
        framed = new SceneObject("framed", Object);
        var rim = new SceneObject("frame", framed).Add<MeshRenderer>();
        (rim.Mesh, rim.Material, rim.CastsShadow) = (frame, Stone.Gold(Color.Clear), true);
        rim.Material.Set("_Gloss", new Vector4(0.15f, 40, 0.12f, 0)); // old gold leaf
        memory = new SceneObject("memory", framed).Add<MeshRenderer>();
        (memory.Mesh, memory.Material) = (picture, new Material(Shader.Plain));
        Hide();
    }

    public void Hide() => pedestal.Active = framed.Active = false;

    /// <summary>Shows it once its picture is there.</summary>
    /// <param name="visible">False leaves the pedestal empty for now.</param>
    public IEnumerator Show(MindInfo mind, bool visible = true)
    {
        GetMindImageAssetName(mind.mindId, out string archive, out string path);
        yield return GashaSceneManager.Instance.LoadPictures([archive]);
        memory.Material!.Texture = (ResourceManager.Instance.GetResources(archive, path) as Sprite)?.Texture;
        pedestal.Active = true;
        if (visible)
            Reveal();
    }

    public void Reveal()
    {
        shown = 0;
        framed.Active = true;
    }

    /// <summary>It comes a little nearer as it appears.</summary>
    protected override void OnFrame()
    {
        if (shown >= 1)
            return;
        shown = Math.Min(1, shown + Clock.Delta / 0.3f);
        framed.LocalScale = new Vector3(1 - 0.08f * (1 - shown) * (1 - shown));
    }

    static Mesh Picture()
    {
        var builder = new MeshBuilder().At(0, Height, 0);
        builder.Quad(new(-Half, -Half, 0), new(-Half, Half, 0), new(Half, Half, 0), new(Half, -Half, 0));
        return builder.Build("memory");
    }

    /// <summary>Four mitred rails, deeper at the outside, and a back.</summary>
    static Mesh Frame()
    {
        var builder = new MeshBuilder();
        for (int side = 0; side < 4; side++)
        {
            builder.Place = Matrix4x4.CreateRotationZ(side * MathF.PI / 2) * Matrix4x4.CreateTranslation(0, Height, 0);
            float outer = Half + Rim;
            Vector3 a = new(-Half, Half, -0.005f), b = new(Half, Half, -0.005f), c = new(outer, outer, -Depth), d = new(-outer, outer, -Depth);
            builder.Quad(a, d, c, b);
            builder.Quad(d, d with { Z = Depth }, c with { Z = Depth }, c);
        }
        float back = Half + Rim;
        builder.At(0, Height, 0).Quad(new(back, -back, Depth), new(back, back, Depth), new(-back, back, Depth), new(-back, -back, Depth));
        return builder.Build("mindFrame");
    }
}
