using System.Collections;
using System.Numerics;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// A mind as it stands in a room: a memory in its frame, on a pedestal like a statue. Whoever draws it sees its back first: it is
/// turned to the wall, light comes past its edges, and then it turns round.
/// </summary>
public partial class MindFrame : Component, ISecret
{
    const float Away = 180, SecondsOfTurn = 0.55f, Swing = 14;

    static readonly Mesh plinth = new MeshBuilder().Lathe([new(0, -0.3f), new(0.8f, -0.3f), new(0.8f, -0.24f), new(0.7f, -0.21f),
        new(0.64f, -0.1f), new(0.715f, -0.055f), new(0.71f, 0), new(0, 0)], 64).Build("plinth");

    static readonly Mesh light = new MeshBuilder().At(0, MindFrameController.Height, 0)
        .Box(new(MindFrameController.Height * 2, MindFrameController.Height * 2, 0.002f)).Build("light");

    readonly Material shine = new(Shader.Plain);
    MindFrameController memory = null!;
    SceneObject pedestal = null!, framed = null!, halo = null!;
    float shown = 1, turning = -1;

    protected override void OnCreate()
    {
        pedestal = new SceneObject("pedestal", Object);
        var foot = pedestal.Add<MeshRenderer>();
        foot.Mesh = plinth;
        foot.Material = Stone.Obsidian(Color.Clear);
        foot.CastsShadow = true;
        framed = new SceneObject("framed", Object);
        memory = framed.Add<MindFrameController>();
        halo = new SceneObject("halo", framed) { LocalPosition = new(0, 0, -0.06f) };
        var renderer = halo.Add<MeshRenderer>();
        renderer.Mesh = light;
        renderer.Material = shine;
        Hide();
    }

    public void Hide() => pedestal.Active = framed.Active = halo.Active = false;

    /// <summary>Shows it once its picture is there.</summary>
    /// <param name="isTurned">To the wall, for now.</param>
    public IEnumerator Show(MindInfo mind, bool isTurned = false)
    {
        GetMindImageAssetName(mind.mindId, out string archive, out string path);
        yield return GashaSceneManager.Instance.LoadPictures([archive]);
        memory.SetPicture((ResourceManager.Instance.GetResources(archive, path) as Sprite)?.Texture);
        memory.ChangeShowRarity(mind.rare);
        pedestal.Active = framed.Active = true;
        halo.Active = isTurned;
        Turn(isTurned ? Away : 0);
        shown = isTurned ? 1 : 0;
        turning = -1;
    }

    void Turn(float degrees) => framed.LocalRotation = Space.Rotation(new Vector3(0, degrees, 0));

    // Turned to the wall

    public void Close() => turning = -1;

    /// <summary>It stirs with each blow, as if somebody knocked from the other side.</summary>
    public void Show(float crack, Color glow)
    {
        float stir = MathF.Sin((float)Clock.Time * 34) * crack * crack;
        Turn(Away - Swing * crack + 1.6f * stir);
        halo.LocalScale = new Vector3(1 + 0.05f * crack, 1 + 0.025f * crack, 1);
        shine.Color = Color.Lerp(new Color(0.02f, 0.02f, 0.03f), glow, Math.Min(1, crack * 1.5f));
    }

    public void Burst()
    {
        turning = 0;
        halo.Active = false;
    }

    protected override void OnFrame()
    {
        if (turning >= 0)
            TurnRound();
        if (shown >= 1)
            return;
        shown = Math.Min(1, shown + Clock.Delta / 0.3f); // it comes a little nearer as it appears
        framed.LocalScale = new Vector3(1 - 0.08f * (1 - shown) * (1 - shown));
    }

    /// <summary>A little too far, and back.</summary>
    void TurnRound()
    {
        turning += Clock.Delta;
        float share = Math.Min(1, turning / SecondsOfTurn), left = (1 - share) * (1 - share);
        float after = Math.Max(0, turning - SecondsOfTurn * 0.7f);
        Turn((Away - Swing) * left - 9 * MathF.Sin(after * 11) * MathF.Exp(-after * 5));
        if (turning > 2)
        {
            turning = -1;
            Turn(0);
        }
    }
}
