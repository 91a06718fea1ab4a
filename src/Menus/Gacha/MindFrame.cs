using System.Collections;
using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>A mind as it stands in a room: a memory in a golden frame, on a pedestal like a statue.</summary>
public partial class MindFrame : Component
{
    static readonly Mesh plinth = new MeshBuilder().Lathe([new(0, -0.3f), new(0.8f, -0.3f), new(0.8f, -0.24f), new(0.7f, -0.21f),
        new(0.64f, -0.1f), new(0.715f, -0.055f), new(0.71f, 0), new(0, 0)], 64).Build("plinth");

    MindFrameController memory = null!;
    SceneObject pedestal = null!, framed = null!;
    float shown;

    protected override void OnCreate()
    {
        pedestal = new SceneObject("pedestal", Object);
        var foot = pedestal.Add<MeshRenderer>();
        (foot.Mesh, foot.Material, foot.CastsShadow) = (plinth, Stone.Obsidian(Color.Clear), true);
        framed = new SceneObject("framed", Object);
        memory = framed.Add<MindFrameController>();
        Hide();
    }

    public void Hide() => pedestal.Active = framed.Active = false;

    /// <summary>Shows it once its picture is there.</summary>
    /// <param name="visible">False leaves the pedestal empty for now.</param>
    public IEnumerator Show(MindInfo mind, bool visible = true)
    {
        GetMindImageAssetName(mind.mindId, out string archive, out string path);
        yield return GashaSceneManager.Instance.LoadPictures([archive]);
        memory.SetPicture((ResourceManager.Instance.GetResources(archive, path) as Sprite)?.Texture);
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
}
