/*
 * Ends its phase on the first update that finds a mode set; the controller calls SetMode before
 * queueing it, so its first update is enough.
 */
namespace Qov;

/// <summary>Waits until the controller has its mode.</summary>
public class MiniGame2FlowModeCheck : MiniGame2FlowBase
{
    public override void onInit() { }

    public override void onUpdate()
    {
        if (MiniGameManager.isLoadingMode == MiniGame2Controller.LoadMode.none)
            return;
        Log.Debug($"needle game: {MiniGameManager.isLoadingMode}");
        TermEntry();
    }

    public override void onTerm() { }
}
