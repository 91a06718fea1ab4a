using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Deletes all that was ever downloaded, beside the frames.</summary>
public static class CacheClear
{
    static Task? running;

    /// <summary>Ends when everything is gone and the list of it empty. A second call waits for the first.</summary>
    public static IEnumerator Run()
    {
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.Normal);
        try
        {
            running ??= Task.Run(static () =>
            {
                using var mark = InFlight.Begin("clear of the cache");
                IOManager.DeleteAllInDirectory(ResourceConst.AssetBundleSaveDirectoryPath);
            });
            yield return Wait.Until(() => running is null or { IsCompleted: true });
            if (running?.Exception is { } error)
                Log.Warning($"some downloaded files could not be deleted: {error.InnerException?.Message}");
            running = null;
            AssetVersionManager.Instance.ClearVersionControlData();
        }
        finally
        {
            LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.Normal);
        }
    }
}
