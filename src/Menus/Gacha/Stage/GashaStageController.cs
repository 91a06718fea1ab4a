using System.Numerics;
using GwSystem.GwGraphics;
using static GwSystem.GwGraphics.EffectManager;

namespace Qov;

/// <summary>What happens in the vault: the block, its light, the camera that comes nearer and feels each blow.</summary>
public partial class GashaStageController : Component
{
    /// <summary>Before the stone tells who it is.</summary>
    static readonly Color unsure = Color.Parse("#9AA6C4");

    [Authored] StoneBlock block;
    [Authored] MindFrame mindFrame;

    /// <summary>Shines inside the block, then on whoever stood in it.</summary>
    [Authored] Light glow;

    /// <summary>The room's own lights: low until the stone bursts.</summary>
    [Authored] Light moon, lamp;

    /// <summary>The walls of the vault.</summary>
    [Authored] Image walls;

    /// <summary>What falls through the window on them, and on whoever stands there.</summary>
    static readonly Dictionary<GashaStageTime, (Color Walls, Color Light)> hours = new()
    {
        [GashaStageTime.Yoru] = (Color.Parse("#3A4058"), Color.Parse("#F0E6D1")),
        [GashaStageTime.Yu] = (Color.Parse("#6E4A4C"), Color.Parse("#FFB184")),
        [GashaStageTime.Hiru] = (Color.Parse("#8A8672"), Color.Parse("#FFF0C4")),
    };

    /// <summary>Where the camera stands at first and at the end, seen from its place in the room.</summary>
    [Authored] Vector3 cameraFrom = new(0, 0.25f, -1.2f), cameraTo = new(0, -0.05f, 0.35f);

    const float Dusk = 0.3f;

    Vector3 cameraHome;
    float moonlight, lamplight, day;
    Camera? camera;
    GashaChapter chapter;
    ISecret secret = null!;
    float crack, truth, crackBefore, truthBefore, time, nearness, nearnessAtFirst, shake;
    bool hasBurst, isStill;
    int aura = -1;
    StatueType type;

    public MindFrame MindFrame => mindFrame;

    protected override void OnFirstFrame()
    {
        camera = Camera.Main;
        cameraHome = camera?.Object.LocalPosition ?? default;
        moonlight = moon.Strength;
        lamplight = lamp.Strength;
    }

    protected override void OnDestroyed()
    {
        if (moon.Exists())
            moon.Color = hours[GashaStageTime.Yoru].Light;
        SetDay(1);
        EndAura();
        if (camera.Exists())
            camera.Object.LocalPosition = cameraHome;
    }

    /// <param name="type">None for a plain light.</param>
    /// <param name="isNear">The camera has come closer already.</param>
    /// <param name="isMind">A frame that is turned to the wall, in place of a block of stone.</param>
    public void SetUp(StatueType type, GashaStageTime time, bool isNear, bool isMind)
    {
        (walls.Color, moon.Color) = hours.GetValueOrDefault(time, hours[GashaStageTime.Yoru]);
        this.type = type;
        chapter = new(1, 0, 1, 0);
        crack = 0;
        truth = 1;
        shake = 0;
        hasBurst = false;
        isStill = false;
        nearness = nearnessAtFirst = isNear ? 0.5f : 0;
        EndAura();
        glow.Object.LocalPosition = new Vector3(0, 1, 0);
        mindFrame.Hide();
        block.Object.Active = !isMind;
        secret = isMind ? mindFrame : block;
        secret.Close();
        ShowCrack();
    }

    public void Begin(GashaChapter next)
    {
        chapter = next;
        crackBefore = crack;
        truthBefore = truth;
        time = 0;
        shake = next.shake;
        if (next.sound != SoundCueSheet.sysresi.NOTUSE)
            GameSoundUtil.PlayResidentSE(next.sound);
        if (next.shake > 0 && secret == block)
            EffectManager.Instance.Play("gasha_chips", Object.Position, autoDispose: AutoDisposeType.OnlyDispose);
    }

    /// <summary>Nothing moves, for as long as one holds one's breath.</summary>
    public void HoldStill() => isStill = true;

    /// <param name="isRare">Gold leaf comes down.</param>
    public void Burst(bool isRare)
    {
        isStill = false;
        if (isRare)
            EffectManager.Instance.Play("gold_leaf", Object.Position, autoDispose: AutoDisposeType.OnlyDispose);
        hasBurst = true;
        shake = 2.4f;
        glow.Object.LocalPosition = new Vector3(0, 1.4f, -1.3f);
        secret.Burst();
        if (secret == block)
            EffectManager.Instance.Play("shatter", Object.Position, autoDispose: AutoDisposeType.OnlyDispose);
        EffectManager.Instance.Play(TypeLight.EffectOf(type, "wake"), Object.Position, autoDispose: AutoDisposeType.OnlyDispose,
            startTime: 0.4f);
        aura = EffectManager.Instance.Play(TypeLight.EffectOf(type, "aura"), Object.Position, autoDispose: AutoDisposeType.Managed);
        GameSoundUtil.PlayResidentSE(secret == block ? SoundCueSheet.sysresi.GASYA_ST_06_BA_N : SoundCueSheet.sysresi.GASYA_MD_04_BA_N);
    }

    protected override void OnFrame()
    {
        if (isStill)
            return;
        time += Clock.Delta;
        SetDay(day + ((hasBurst ? 1 : Dusk) - day) * Math.Min(1, Clock.Delta * 3));
        if (hasBurst)
            glow.Strength -= glow.Strength * Math.Min(1, Clock.Delta * 3);
        else
            ShowCrack();
        float wanted = nearnessAtFirst + (1 - nearnessAtFirst) * chapter.crack; // nearer with each crack
        nearness += (wanted - nearness) * Math.Min(1, Clock.Delta * 5);
        shake *= MathF.Pow(0.02f, Clock.Delta);
        if (camera.Exists())
            camera.Object.LocalPosition = cameraHome + Vector3.Lerp(cameraFrom, cameraTo, nearness)
                + new Vector3(MathF.Sin((float)Clock.Time * 71), MathF.Sin((float)Clock.Time * 83), 0) * (0.02f * shake);
    }

    void EndAura()
    {
        if (aura >= 0)
            EffectManager.Instance.Stop(aura);
        aura = -1;
    }

    void SetDay(float share)
    {
        day = share;
        if (moon.Exists())
            moon.Strength = moonlight * share;
        if (lamp.Exists())
            lamp.Strength = lamplight * share;
    }

    /// <summary>The stone gives way at once under a blow, then creeps on.</summary>
    void ShowCrack()
    {
        float share = Math.Clamp(time / chapter.seconds, 0, 1), sudden = 1 - MathF.Pow(1 - share, 4);
        crack = crackBefore + (chapter.crack - crackBefore) * sudden;
        truth = truthBefore + (chapter.truth - truthBefore) * share;
        var color = Color.Lerp(unsure, TypeLight.ColorOf(type), truth);
        secret.Show(crack, color);
        glow.Color = color;
        glow.Strength = crack * (2.4f + 0.2f * MathF.Sin((float)Clock.Time * 9));
    }
}
