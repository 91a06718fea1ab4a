/*
 * Run is the script: once loading is over the materials fly in, the blows fall, the light sweeps
 * across, Unveil answers to the rank, and End loads the result scene. Beside it, OnFrame turns the
 * shake that Run and Unveil set into movement of Place. Effects, light and shake are all offsets
 * from home, which is read once in the first frame.
 */
using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using static GwSystem.GwGraphics.EffectManager;
using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>
/// A short film: the chisel strikes, chips fly, the new surface is polished, and whoever stood inside shows. It ends by itself or by a
/// tap, and leads to the results once.
/// </summary>
public partial class BuildMovieController : Component
{
    const string BackKeyLock = "BuildMovie";

    /// <summary>Where the chisel strikes, and when it strikes next.</summary>
    static readonly (Vector3 Place, float Pause)[] blows =
    [
        (new(-0.25f, 1.45f, -0.25f), 0.42f), (new(0.28f, 1.2f, -0.25f), 0.36f), (new(-0.1f, 0.8f, -0.3f), 0.3f),
        (new(0.12f, 1.55f, -0.25f), 0.18f), (new(-0.2f, 1.05f, -0.3f), 0.5f),
    ];

    [Authored] BuildMovieUIController screen;

    /// <summary>Light that runs over the new surface.</summary>
    [Authored] Light polish;

    Vector3 home;
    float shake;
    bool isOver;

    static BuildSceneManager Manager => BuildSceneManager.Instance;
    static SceneObject? Place => BuildSceneController.Current?.Place;

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        // Must be read before the first shake moves Place; without a Place it is zero.
        home = Place?.LocalPosition ?? default;
        this.On(screen.skipButton, End);
        Start(Run());
    }

    protected override void OnDestroyed()
    {
        HistoryManager.ReleaseBackKey(BackKeyLock);
        // A tap can end the film in mid-shake, so Place is put back if it still exists.
        if (Place.Exists())
            Place.LocalPosition = home;
    }

    IEnumerator Run()
    {
        yield return Wait.While(() => LoadingManager.Instance.IsLoading, "the film");
        GameSoundUtil.PlayResidentSE(sysresi.KYOUKA_01);
        yield return screen.FlyIn();
        foreach (var (place, pause) in blows)
        {
            Play("gasha_chips", place);
            GameSoundUtil.PlayResidentSE(sysresi.KYOUKA_02);
            shake = 1;
            yield return Wait.Seconds(pause);
        }
        GameSoundUtil.PlayResidentSE(sysresi.KYOUKA_03);
        // Here time is a share, not seconds: it gets from 0 to 1 in 0.9 seconds. At 0.5 the light
        // is at x 0 and y 1.1 from home, and strongest with 2.4.
        for (float time = 0; time < 1; time += Clock.Delta / 0.9f)
        {
            polish.Object.Position = home + new Vector3(-0.9f + 1.8f * time, 0.3f + 1.6f * time, -1);
            polish.Strength = 2.4f * MathF.Sin(time * MathF.PI);
            yield return null;
        }
        // The loop ends without drawing time 1, so a rest of the light would stay on.
        polish.Strength = 0;
        yield return Unveil(Manager.successRank);
        screen.flash.SetTrigger("Flash");
        yield return Wait.Seconds(0.7);
        End();
    }

    /// <summary>The better it went, the more there is to see. A masterpiece holds its breath first.</summary>
    IEnumerator Unveil(BuildRank rank)
    {
        if (rank == BuildRank.Great)
        {
            yield return Wait.Seconds(0.45);
            shake = 2;
            Play("gasha_chips", new(0, 1, -0.3f));
            Play("gold_leaf", Vector3.Zero);
            GameSoundUtil.PlayResidentSE(sysresi.GASYA_CMN_STAR_2);
        }
        GameSoundUtil.PlayResidentSE(rank == BuildRank.Success ? sysresi.KYOUKA_04 : sysresi.KYOUKA_05);
        Play("level_up", Vector3.Zero);
        if (rank != BuildRank.Success && Manager is { IsStatue: true, targetStatueInfo: { } statue })
            Play(TypeLight.EffectOf(statue.statueType, "wake"), Vector3.Zero);
    }

    void Play(string effect, Vector3 place) => EffectManager.Instance.Play(effect, home + place, autoDispose: AutoDisposeType.OnlyDispose);

    /// <summary>Each blow is felt.</summary>
    protected override void OnFrame()
    {
        if (shake <= 0 || !Place.Exists())
            return;
        // It loses 5 a second, so a shake of 1 is over after 0.2 seconds and one of 2 after 0.4.
        // The step that reaches 0 still writes the position below, with no offset, which leaves
        // Place exactly at home.
        shake = Math.Max(0, shake - 5 * Clock.Delta);
        Place.LocalPosition = home + new Vector3(MathF.Sin(shake * 40) * 0.012f * shake, 0, 0.03f * shake);
    }

    void End()
    {
        // A tap doesn't stop Run, which may still get to its own End; only the first call starts
        // the load.
        if (isOver)
            return;
        isOver = true;
        LoadingManager.Instance.StartLoad(Manager.IsStatue
            ? ScneType.StatueBuildResult : ScneType.MindBuildResult, LoadUIController.LoadType.Blank);
    }
}
