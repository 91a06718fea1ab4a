namespace Qov;

/// <summary>What moves in a map by itself stands still behind the battle's menu, and while time does. Each map has one.</summary>
public sealed partial class MapAnimatorController : Component
{
    readonly List<ParticleSystem> particleSystemList = [];
    bool isPaused;

    static bool IsStill => dtbattle.BattleProxy.BattleManager is { } turns ? turns.timeStopManager.TimeStopRunning
        : PauseManager.Instance?.IsPauseType(PauseManager.PauseType.BattleMenuPause) == true
            || BattleManager.Instance?.timeStopManager.TimeStopRunning == true;

    protected override void OnFirstFrame()
    {
        foreach (var root in Object.Scene.Roots)
            particleSystemList.AddRange(root.GetAll<ParticleSystem>());
    }

    protected override void OnFrame()
    {
        if (IsStill == isPaused)
            return;
        isPaused = !isPaused;
        foreach (var moving in particleSystemList)
            if (isPaused)
                moving.Pause(withChildren: false);
            else if (moving.IsPaused)
                moving.Play(withChildren: false);
    }
}
