using System.Collections;
using System.Security.Cryptography;
using GwSystem.GwSecurity;
using Qov;
using static GwSystem.GwIO.AssetVersionManager;

namespace GwSystem.GwIO;

// Files from the server, and the archives among them.
public partial class ResourceManager
{
    /// <summary>Opens archives, one progress for each name. Those that are open already are done at once.</summary>
    public ResourceProgress[] BindBundle(IReadOnlyList<string> bundlePaths, bool downloadOnMemory = false, bool forceDownload = false) =>
        BindBundle([.. bundlePaths.Select(path => new BindRequestInfo(path, downloadOnMemory, forceDownload))]);

    public ResourceProgress[] BindBundle(IReadOnlyList<BindRequestInfo> requests) =>
        Request(requests, (request, urls) => Bind(request, urls));

    /// <summary>The same at a change of screens: what was loaded from all other open archives is dropped first. They stay open.</summary>
    public ResourceProgress[] ReplaceCacheAB(IReadOnlyList<string> bundlePathList, bool downloadOnMemory = false)
    {
        foreach (string archive in depot.Bound.Except(bundlePathList.Select(checkBundleName))
            .Where(static name => !name.StartsWith("ui_statue_", StringComparison.Ordinal)))
            depot.ReleaseAll(archive);
        return BindBundle(bundlePathList, downloadOnMemory);
    }

    /// <summary>Brings files up to date without opening them.</summary>
    public ResourceProgress[] DownloadFile(IReadOnlyList<string> fileNames) => Request(fileNames, (name, urls) =>
    {
        name = name.ToLowerInvariant();
        return AssetVersionManager.Instance.CheckNewVersion(name, out var file) switch
        {
            CHECK_STATUS.NOT_LOCAL_DATA => Download(file!, urls),
            CHECK_STATUS.FIND_LOCAL_DATA when IsVersionCheck && AssetVersionManager.Instance.MustCompare(file!) =>
                Run(ResourceTaskType.DOWNLOAD, file!.FileName, task => Compare(task, name, file)),
            _ => ResourceProgress.CreateFinishProgress(),
        };
    });

    /// <summary>Takes in an archive that is open already, for tools that run without a server.</summary>
    public void Hold(string bundlePath, Archive archive) => depot.Add(checkBundleName(bundlePath), archive);

    /// <summary>Closes an archive. What was loaded from it stays.</summary>
    public void UnloadBundle(string bundlePath)
    {
        string name = checkBundleName(bundlePath);
        if (depot.Remove(name) is not { } archive)
            return;
        if (!IsRunning(ResourceTaskType.LOAD)) // else it closes when the last load lets go of it
            archive.Dispose();
        SetUnloadFlag();
    }

    public bool IsBundle(string bundlePath) => depot.Find(checkBundleName(bundlePath)) is not null;

    public ResultAssetInBundle IsAssetInBundle(string bundlePath, string assetName) => depot.Find(checkBundleName(bundlePath)) switch
    {
        null => ResultAssetInBundle.NO_ASSETBUNDLE_CACHE,
        var archive => archive.Contains(checkAssetName(assetName)) ? ResultAssetInBundle.HAVE_ASSET : ResultAssetInBundle.DONT_HAVE_ASSET,
    };

    /// <summary>Of all open archives.</summary>
    public string[] GetBundleNames() => [.. depot.Bound];

    /// <summary>Of an archive that is or was open.</summary>
    public string[] GetAllAssetNameInBundle(string bundlePath) => depot.NamesIn(checkBundleName(bundlePath));

    /// <summary>The hashes of the assets' file names.</summary>
    public int[] GetAllAssetNameHashInBundle(string bundlePath) =>
        [.. GetAllAssetNameInBundle(bundlePath).Select(name => HashString.Hash(Path.GetFileName(name)))];

    /// <summary>Looks at each item; the addresses that they need are asked for together.</summary>
    ResourceProgress[] Request<T>(IReadOnlyList<T> items, Func<T, GetURLRequestTask, ResourceProgress> request)
    {
        if (!CanWork())
            return Refuse(items.Count);
        var urls = new GetURLRequestTask();
        ResourceProgress[] progress = [.. items.Select(item => request(item, urls))];
        urls.Send(urlFunc);
        return progress;
    }

    ResourceProgress Bind(BindRequestInfo request, GetURLRequestTask urls)
    {
        string name = checkBundleName(request.bundlePath);
        if (name == "" || depot.Find(name) is not null)
            return ResourceProgress.CreateFinishProgress();
        var status = AssetVersionManager.Instance.CheckNewVersion(name, out var file);
        if (request.downloadOnMemory || request.forceDownload)
        {
            // Such a file may be none of the server's list, as the list itself.
            file ??= new VersionInfo { path = ConvObfuscationName(name) };
            status = IsVersionCheck ? CHECK_STATUS.NOT_LOCAL_DATA : CHECK_STATUS.FIND_LOCAL_DATA;
        }
        if (status == CHECK_STATUS.NOT_FIND_ERR || !IsPlainName(name))
        {
            if (AssetVersionManager.Instance.IsValid) // before the title load there is nothing that could have it
                Log.Missing("archive", name);
            return ResourceProgress.CreateErrorProgress();
        }
        file ??= new VersionInfo { path = name };
        return Run(ResourceTaskType.BIND, name, task => Bind(task, name, file, status == CHECK_STATUS.NOT_LOCAL_DATA,
            request.downloadOnMemory, urls));
    }

    IEnumerator Bind(RequestTask task, string name, VersionInfo file, bool download, bool onMemory, GetURLRequestTask? urls)
    {
        while (true)
        {
            byte[]? data = null;
            if (download && onMemory)
                yield return Fetch(task.Progress, file, savePath: null, urls, received => data = received.Data);
            else if (download)
                yield return task.Progress.Download = Download(file, urls);
            if (download && (onMemory ? data is null : task.Progress.Download!.IsError))
                yield break;

            var versions = AssetVersionManager.Instance;
            string path = (IsVersionCheck ? versions.FindCopy(file) : null) ?? Path.Combine(GetBasePath(), file.FileName);
            var (key, isSealed) = (crypt, file.isEncrypt && IsVersionCheck);
            string? sum = !download && IsVersionCheck && versions.MustCompare(file) ? versions.SumOf(file) : null;
            var open = Job.Run($"archive {name}", () => OpenArchive(path, data, key, isSealed, sum));
            yield return open;
            if (open.Result is { } archive)
            {
                versions.HasCompared(file);
                depot.Add(name, archive);
                task.Succeeded = true;
                yield break;
            }
            if (download || !IsVersionCheck)
            {
                Log.Error($"archive {name}", open.Error!);
                FatalError.Show(ErrorReasonType.Load, "ERROR_TEXT_00000005", ResourceException.CodeOf(open.Error!));
                yield break;
            }
            Log.Warning($"archive {name}: {open.Error!.Message}; it is fetched again");
            versions.ForgetCopy(name);
            download = true;
            urls = null;
        }
    }

    /// <summary>Runs beside the frames.</summary>
    /// <param name="sum">What the file on this device is compared with; null if it is trusted.</param>
    static Archive OpenArchive(string path, byte[]? data, Cryptgraphy? key, bool isSealed, string? sum)
    {
        if (sum is not null && SumOf(path) != sum)
            throw new InvalidDataException("its bytes have changed");
        if (data is null && !isSealed)
            return Archive.Open(path);
        data ??= File.ReadAllBytes(path);
        if (Cryptgraphy.checkCryptHeader(data, out _))
            data = key?.Unseal(data) ?? throw new ResourceException(eResMgrError.DECRYPTION_BIND_ERROR);
        else if (isSealed)
            throw new ResourceException(eResMgrError.UNKOWN_FILE_ERROR);
        return Archive.Open(data, Path.GetFileName(path));
    }

    static string SumOf(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    /// <summary>Fetches a file again whose copy here has changed.</summary>
    IEnumerator Compare(RequestTask task, string name, VersionInfo file)
    {
        string path = AssetVersionManager.Instance.FindCopy(file) ?? "";
        var sum = Job.Run($"sum of {name}", () => SumOf(path));
        yield return sum;
        if (task.Succeeded = sum.Result == AssetVersionManager.Instance.SumOf(file))
        {
            AssetVersionManager.Instance.HasCompared(file);
            yield break;
        }
        Log.Warning($"{name}: its bytes have changed; it is fetched again");
        AssetVersionManager.Instance.ForgetCopy(name);
        yield return Download(task, file, urls: null);
    }

    ResourceProgress Download(VersionInfo file, GetURLRequestTask? urls) =>
        Run(ResourceTaskType.DOWNLOAD, file.FileName, task => Download(task, file, urls));

    IEnumerator Download(RequestTask task, VersionInfo file, GetURLRequestTask? urls) =>
        Fetch(task.Progress, file, Path.Combine(GetBasePath(), file.FileName), urls, transfer =>
        {
            AssetVersionManager.Instance.AddDataVersion(file, transfer.Sum);
            task.Succeeded = true;
        });

    /// <summary>Gets a file from the content server; each new attempt asks for a new address.</summary>
    /// <param name="urls">Where its address comes with others; null if it is to ask alone.</param>
    /// <param name="received">Called if all went well, with the file if it isn't saved.</param>
    IEnumerator Fetch(ResourceProgress progress, VersionInfo file, string? savePath, GetURLRequestTask? urls, Action<FileTransfer> received)
    {
        progress.IsDownload = true;
        progress.FileSize = file.size;
        urls?.Add(file.FileName);
        yield return urls ??= AskForAddress(file);
        FileTransfer? transfer = null;
        EventManager.PushEvent(EventType.DownloadStart, 0);
        try
        {
            for (int retry = 0; urls.Find(file.FileName) is { } url;)
            {
                yield return transfer = new FileTransfer(url, urls.Expires, savePath, file.md5Sum == "" ? null : file.md5Sum, progress)
                    .Start();
                if (transfer.Result == TransferResult.Done)
                {
                    received(transfer);
                    yield break;
                }
                if (transfer.Result is TransferResult.DiskFull or TransferResult.NoAccess or TransferResult.HttpError
                    || (transfer.Result != TransferResult.Expired && retry++ == HttpConst.DownloadRetryNum))
                {
                    Report(transfer);
                    yield break;
                }
                yield return urls = AskForAddress(file);
            }
        }
        finally
        {
            transfer?.Cancel();
            EventManager.PushEvent(EventType.DownloadEnd, 0);
        }
    }

    GetURLRequestTask AskForAddress(VersionInfo file)
    {
        var urls = new GetURLRequestTask();
        urls.Add(file.FileName);
        return urls.Send(urlFunc);
    }

    static void Report(FileTransfer transfer)
    {
        var (reason, label) = transfer.Result switch
        {
            TransferResult.DiskFull => (ErrorReasonType.Load, "capacity_over_02"),
            TransferResult.NoAccess => (ErrorReasonType.Load, "Download_NoAccess"),
            TransferResult.HttpError or TransferResult.ServerError => (ErrorReasonType.Download, FirstStart.Trouble() ?? "Client_Mes_0031"),
            TransferResult.WrongSum => (ErrorReasonType.SumCheck, "ERROR_TEXT_00000021"),
            _ => (ErrorReasonType.Download, "ERROR_TEXT_00000021"),
        };
        FatalError.Show(reason, label, transfer.ErrorCode, showCode: transfer.ErrorCode != "" || reason == ErrorReasonType.SumCheck);
    }
}
