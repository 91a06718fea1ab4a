namespace Qov;

/// <summary>A tap on the battle's screen cuts a scripted shot short.</summary>
public partial class BattleEventController : Component
{
    [Authored] BaseButtonTouchSceneEvent touchEvent;

    protected override void OnFirstFrame() => touchEvent.clickCallEvent += static _ =>
        CameraManagerProxy.CurrentManager?.StopScriptCamera();
}
