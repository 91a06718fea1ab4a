using System.Collections;

namespace Qov;

/// <summary>What all screens share: events between them, pictures, the common dialog, and a place to run routines.</summary>
public partial class CommonUIManager : HostedSingleton<CommonUIManager>
{
    /// <summary>Runs a routine that belongs to no screen. Null while the manager has no object.</summary>
    public Routine? StartStepRoutine(IEnumerator steps) => HostObject.Exists() ? HostComponent.Start(steps) : null;

    public void StopStepRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Dialogs that wait are dropped too.</summary>
    public void StopAllStepRoutines()
    {
        waitingDialogs.Clear();
        if (HostObject.Exists())
            HostComponent.StopRoutines();
    }

    public override void OnFrame()
    {
        UpdatePools();
        OpenNextDialog();
    }

    public override void Destroy()
    {
        DestroyPool(true);
        StopAllStepRoutines();
        base.Destroy();
    }
}
