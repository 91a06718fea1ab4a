/*
 * Freezes the moving parts of a map while the battle menu is open or a battle has stopped time.
 * OnFirstFrame collects them from the whole scene once, so what is added later is not reached.
 * OnFrame compares IsStill with isPaused and touches the lists only when the two differ.
 */
using GwSystem.GwGraphics.GwMaterial;

namespace Qov;

/// <summary>What moves in a map by itself stands still behind the battle's menu, and while time does. Each map has one.</summary>
public sealed partial class MapAnimatorController : Component
{
    readonly List<ParticleSystem> particleSystemList = [];
    readonly List<GwMatUvScroll> matUvScrollList = [];
    readonly List<UvPan_double> uvPanList = [];
    readonly List<Animator> animatorList = [];
    readonly List<Mist> mistList = [];
    bool isPaused;

    /// <summary>
    /// Without a PauseManager the comparison with true fails, and only stopped time counts.
    /// </summary>
    static bool IsStill =>
        PauseManager.Instance?.IsPauseType(PauseManager.PauseType.BattleMenuPause) == true || RunningBattle.IsTimeStopped;

    protected override void OnFirstFrame()
    {
        foreach (var root in Object.Scene.Roots)
        {
            particleSystemList.AddRange(root.GetAll<ParticleSystem>());
            matUvScrollList.AddRange(root.GetAll<GwMatUvScroll>());
            uvPanList.AddRange(root.GetAll<UvPan_double>());
            animatorList.AddRange(root.GetAll<Animator>());
            mistList.AddRange(root.GetAll<Mist>());
        }
    }

    protected override void OnFrame()
    {
        if (IsStill == isPaused)
            return;
        isPaused = !isPaused;
        // Each system is handled by its own entry, hence without children. Only one that is paused
        // plays again, so the end of a pause does not start others.
        foreach (var moving in particleSystemList)
            if (isPaused)
                moving.Pause(withChildren: false);
            else if (moving.IsPaused)
                moving.Play(withChildren: false);
        foreach (var scroll in matUvScrollList)
            if (isPaused)
                scroll.Pause();
            else
                scroll.Resume();
        foreach (var pan in uvPanList)
            pan.playMode = isPaused ? UvPan_double.PlayMode.Pause : UvPan_double.PlayMode.Play;
        foreach (var animator in animatorList)
            animator.Speed = isPaused ? 0 : 1;
        foreach (var mist in mistList)
            mist.IsStill = isPaused;
    }
}
