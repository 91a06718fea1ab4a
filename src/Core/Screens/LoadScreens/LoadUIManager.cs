using System.Collections;
using GwSystem.GwIO;
using static Qov.LoadResidentUIController;

namespace Qov;

/// <summary>Opens and closes the small signs over everything, and counts what is being downloaded.</summary>
public class LoadUIManager : BaseSingleton<LoadUIManager>
{
    /// <summary>A sign outlives its cause a little, so that it doesn't flicker between two requests.</summary>
    const double closeDelaySeconds = 0.3;

    const double patienceSeconds = 0.5;

    readonly List<ResourceProgress> progressList = [];
    LoadResidentUIController? found;

    /// <summary>Null while its scene isn't there.</summary>
    public LoadResidentUIController? loadResidentUIController =>
        found.Exists() ? found : found = Scenes.FindObject("LoadResidentUIController")?.Get<LoadResidentUIController>();

    public void OpenConnectUI(ControllType owner = ControllType.Normal) => loadResidentUIController?.Open(UIType.Connect, owner, 0);

    public void CloseConnectUI(ControllType owner = ControllType.Normal) =>
        loadResidentUIController?.Close(UIType.Connect, owner, closeDelaySeconds);

    public void OpenLoadUI(double delaySeconds) => loadResidentUIController?.Open(UIType.Load, ControllType.Normal, delaySeconds);

    public void CloseLoadUI() => loadResidentUIController?.Close(UIType.Load, ControllType.Normal, 0);

    /// <summary>
    /// For files of the application that a first start may still be making. The screen is dark meanwhile: if it takes long, a sign tells
    /// that the game goes on.
    /// </summary>
    public IEnumerator WaitFor(params string[] files)
    {
        OpenLoadUI(patienceSeconds);
        foreach (string file in files)
            yield return FirstStart.WaitFor(file);
        CloseLoadUI();
    }

    /// <param name="label">Says what goes on.</param>
    public void OpenDownloadUI(string label = "Load_Download")
    {
        loadResidentUIController?.downloadText?.SetTextLabel(label);
        loadResidentUIController?.Open(UIType.Download, ControllType.Normal, 0);
    }

    public void CloseDownloadUI()
    {
        loadResidentUIController?.Close(UIType.Download, ControllType.Normal, closeDelaySeconds);
        progressList.Clear();
    }

    public void Close()
    {
        CloseDownloadUI();
        CloseConnectUI();
        CloseConnectUI(ControllType.ForPlatform);
        CloseLoadUI();
    }

    /// <summary>Shows these as part of the running download.</summary>
    public void AddLoadProgress(IEnumerable<ResourceProgress>? progress) => progressList.AddRange(progress ?? []);

    public override void OnFrame()
    {
        if (progressList.Count == 0)
            return;
        long received = 0, total = 0;
        bool done = true, failed = false;
        for (int i = progressList.Count - 1; i >= 0; i--)
        {
            var progress = progressList[i];
            if (progress.IsError || (progress.IsDone && !progress.IsDownload))
            {
                failed |= progress.IsError && progress.IsDownload;
                progressList.RemoveAt(i);
                continue;
            }
            if (!progress.IsDownload && progress.BytesReceived == 0)
                continue;
            received += progress.BytesReceived;
            total += progress.FileSize;
            done &= progress.IsDone || (progress.FileSize > 0 && progress.BytesReceived >= progress.FileSize);
        }
        if (total == 0)
        {
            if (failed) // nothing more comes: the sign would stand still over the error
                loadResidentUIController?.Close(UIType.Download, ControllType.Normal, closeDelaySeconds);
            return;
        }
        OpenDownloadUI();
        loadResidentUIController?.SetDownloadProgressState(received, total);
        if (done)
            CloseDownloadUI();
    }
}
