using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Deletes all that was ever downloaded, beside the frames.</summary>
public static class CacheClear
{
    /// <summary>Ends when everything is gone and the list of it empty.</summary>
    public static IEnumerator Run()
    {
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.Normal);
        try
        {
            var job = Job.Run("clear of the downloads", static () =>
            {
                IOManager.DeleteAllInDirectory(ResourceConst.AssetBundleSaveDirectoryPath);
                return true;
            });
            yield return job;
            if (job.Error is { } error)
                Log.Warning($"some downloaded files could not be deleted: {error.Message}");
            AssetVersionManager.Instance.ClearVersionControlData();
        }
        finally
        {
            LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.Normal);
        }
    }
}
