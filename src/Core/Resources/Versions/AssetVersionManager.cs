using System.Collections;
using System.Text.Json;
using GwSystem.GwSecurity;
using Qov;

namespace GwSystem.GwIO;

/// <summary>
/// Knows for every file whether the copy on this device is current: by the server's list, which each title load fetches, and
/// by a list of what was downloaded, kept beside the files.
/// </summary>
public class AssetVersionManager : BaseSingleton<AssetVersionManager>
{
    public enum CHECK_STATUS
    {
        /// <summary>The server doesn't have it, or its list isn't there.</summary>
        NOT_FIND_ERR,

        NOT_LOCAL_DATA,
        FIND_LOCAL_DATA,
    }

    const string SaveFile = "vcs.bytes";

    readonly Lock dataVersionLock = new();
    readonly HashSet<string> ignoreVersionReason = [];
    Dictionary<string, VersionInfo>? serverFiles;
    AssetBundleVersionInfo? serverInfo;

    /// <summary>File names and the MD5 sums that they were downloaded with.</summary>
    Dictionary<string, string> versionList = [];

    /// <summary>Files that were downloaded, or compared with their sums, in this run.</summary>
    readonly HashSet<string> compared = [];

    Cryptgraphy? crypt;
    Job<bool>? saving;
    string savePath = "", dataVer = "";
    bool isLoaded, mustSave, isChangeVersion;

    /// <summary>Both lists are there.</summary>
    public bool IsValid => serverInfo is not null;

    /// <summary>What <see cref="OnGetNoFilesLocally"/> found.</summary>
    public List<string> DownloadFileList { get; } = [];

    /// <summary>Tells where the downloads are, and with which key the list of them is enciphered.</summary>
    public void Setup(string path, string key, string iv)
    {
        savePath = Path.Combine(path, SaveFile);
        crypt = new Cryptgraphy(key, iv);
    }

    /// <summary>Forgets the server's list; the next title load fetches it again.</summary>
    public void ResetVersionData()
    {
        serverInfo = null;
        serverFiles = null;
    }

    /// <summary>The downloads are gone.</summary>
    public void ClearVersionControlData()
    {
        versionList = [];
        compared.Clear();
        mustSave = false;
    }

    // The version of the server's data

    /// <summary>Takes the version that came with a reply, on any thread.</summary>
    public void SetDataVersion(string setDataVersion)
    {
        if (string.IsNullOrEmpty(setDataVersion))
            return;
        lock (dataVersionLock)
        {
            isChangeVersion |= dataVer != "" && dataVer != setDataVersion;
            dataVer = setDataVersion;
        }
    }

    public bool IsSameDataVersion()
    {
        lock (dataVersionLock)
            return !isChangeVersion;
    }

    /// <summary>While any reason is there, new data on the server interrupts nobody.</summary>
    public void AddIgnoreVersionCheck(string reson) => ignoreVersionReason.Add(reson);

    public void RemoveIgnoreVersionCheck(string reson) => ignoreVersionReason.Remove(reson);

    /// <summary>False, with an error that leads to the title, once the server has other data than the client.</summary>
    public bool CheckServerVersion()
    {
        if (ignoreVersionReason.Count > 0 || IsSameDataVersion())
            return true;
        FatalError.Show(ErrorReasonType.DataVersion, "ERROR_TEXT_00000007");
        return false;
    }

    // The lists

    /// <summary>Fetches the server's list and reads that of this device; tells when the server's can't be had.</summary>
    public IEnumerator LoadServerVersionData(Action errorCallback)
    {
        var resources = ResourceManager.Instance;
        lock (dataVersionLock)
            isChangeVersion = false;
        ResetVersionData();
        resources.UnloadAllAssets(ResourceConst.VersionAssetBundleName);
        resources.UnloadBundle(ResourceConst.VersionAssetBundleName);
        yield return LoadVersionControlData();

        var bind = resources.BindBundle([new BindRequestInfo(ResourceConst.VersionAssetBundleName, downloadOnMemory: true)])[0];
        yield return bind;
        if (bind.IsError)
        {
            Fail(ErrorReasonType.Download, "ERROR_TEXT_00000012");
            yield break;
        }
        yield return resources.LoadAssets(ResourceConst.VersionAssetBundleName, [ResourceConst.VersionAssetFilePath])[0];
        serverInfo = resources.GetResources(ResourceConst.VersionAssetBundleName,
            ResourceConst.VersionAssetFilePath) as AssetBundleVersionInfo;
        if (serverInfo is null)
        {
            Fail(ErrorReasonType.Load, "ERROR_TEXT_00000021");
            yield break;
        }
        serverFiles = [];
        foreach (var file in serverInfo.VersionData)
            if (!IsPlainName(file.path) || !IsPlainName(file.FileName))
                Log.Error($"the server's list has a file outside the download folder: {file.path} {file.FileName}");
            else
                serverFiles.TryAdd(file.path, file);

        void Fail(ErrorReasonType reason, string label)
        {
            FatalError.Show(reason, label, showCode: false);
            errorCallback();
        }
    }

    /// <summary>Only once in a run: from then on the list in memory is the newer one.</summary>
    IEnumerator LoadVersionControlData()
    {
        if (isLoaded)
            yield break;
        if (crypt is { } key && File.Exists(savePath))
        {
            string path = savePath;
            var load = Job.Run("list of downloads", () => Read(path, key));
            yield return load;
            versionList = load.Result ?? [];
            if (load.Error is { } error)
            {
                Log.Warning($"{SaveFile}: {error.Message}");
                File.Delete(savePath);
                FatalError.Show(ErrorReasonType.Load, "ERROR_TEXT_00000022", showCode: false);
            }
        }
        isLoaded = true;
    }

    /// <summary>A file has arrived.</summary>
    /// <param name="sum">Of the bytes that came.</param>
    public void AddDataVersion(VersionInfo file, string sum)
    {
        if (!IsValid)
            return;
        string path = file.FileName;
        versionList[path] = file.Version == sum ? sum : $"{file.Version} {sum}";
        compared.Add(path);
        mustSave = true;
    }

    /// <summary>The copy on this device is damaged: when it is next asked for, it is fetched again.</summary>
    public void ForgetCopy(string name)
    {
        if (serverFiles?.GetValueOrDefault(name) is not { } file)
            return;
        compared.Remove(file.FileName);
        mustSave |= versionList.Remove(file.FileName);
    }

    /// <summary>Whether the copy on this device is to be compared with its sum first: once in a run, since disks forget.</summary>
    public bool MustCompare(VersionInfo file) => SumOf(file) != "" && !compared.Contains(file.FileName);

    /// <summary>What the copy on this device should have: as the server says, or as it came.</summary>
    public string SumOf(VersionInfo file) =>
        file.md5Sum != "" ? file.md5Sum : versionList.GetValueOrDefault(file.FileName, "").Split(' ')[^1];

    public void HasCompared(VersionInfo file) => compared.Add(file.FileName);

    /// <summary>Saves the list of downloads if it has changed; called every few seconds.</summary>
    public void SaveVersionControlDataInterval()
    {
        if (saving is { IsDone: false })
            return;
        if (saving?.Error is { } error)
        {
            Log.Warning($"{SaveFile}: {error.Message}");
            mustSave = true;
        }
        saving = null;
        if (mustSave && crypt is not null)
            Save(crypt);
    }

    void Save(Cryptgraphy key)
    {
        mustSave = false;
        var (path, list) = (savePath, ListOfDownloads());
        saving = Job.Run("list of downloads", () =>
        {
            EncryptFile.Write(path, list, key);
            return true;
        });
    }

    public override void OnAppQuit()
    {
        if (mustSave && crypt is not null && saving is not { IsDone: false })
            EncryptFile.Write(savePath, ListOfDownloads(), crypt);
    }

    byte[] ListOfDownloads() => JsonSerializer.SerializeToUtf8Bytes(new StoredList([.. versionList.Keys], [.. versionList.Values]));

    static Dictionary<string, string> Read(string path, Cryptgraphy key)
    {
        byte[] text = EncryptFile.Read(path, key); // it is whole from here on
        try
        {
            var list = JsonSerializer.Deserialize<StoredList>(text.AsSpan().Trim((byte)0)) ?? throw new InvalidDataException("it is empty");
            return list.keys.Zip(list.values).ToDictionary();
        }
        catch (JsonException)
        {
            Log.Info("the content is new, with other keys: what was downloaded before can't be read any more");
            IOManager.DeleteAllInDirectory(Path.GetDirectoryName(path)!);
            return [];
        }
    }

    /// <summary>The i-th sum belongs to the i-th name.</summary>
    sealed record StoredList(string[] keys, string[] values);

    // Questions

    /// <summary>Whether the file is here and current; the server's entry for it, if it has one.</summary>
    public CHECK_STATUS CheckNewVersion(string name, out VersionInfo? file)
    {
        file = serverFiles?.GetValueOrDefault(name);
        if (!ResourceManager.Instance.IsVersionCheck)
            return CHECK_STATUS.FIND_LOCAL_DATA;
        if (file is null)
            return CHECK_STATUS.NOT_FIND_ERR;
        return FindCopy(file) is not null ? CHECK_STATUS.FIND_LOCAL_DATA : CHECK_STATUS.NOT_LOCAL_DATA;
    }

    public string? FindCopy(string name) => serverFiles?.GetValueOrDefault(name) is { } file ? FindCopy(file) : null;

    /// <summary>Where a file lies that is here and current: among the downloads, or on the shelf of this machine's own server.</summary>
    public string? FindCopy(VersionInfo file)
    {
        var copy = new FileInfo(Path.Combine(ResourceManager.Instance.GetBasePath(), file.FileName));
        if (versionList.GetValueOrDefault(file.FileName, " ").Split(' ')[0] == file.Version && copy.Exists
            && (copy.Length == file.size || file.size == 0) && copy.Length > 0)
            return copy.FullName;
        if (file.md5Sum == "" || Folders.Shelf is not { } shelf) // one that isn't made yet is asked for
            return null;
        var ready = new FileInfo(Path.Combine(shelf, file.FileName));
        return ready.Exists && ready.Length == file.size ? ready.FullName : null;
    }

    public long GetServerFileSize(string path) => serverFiles?.GetValueOrDefault(path)?.size ?? 0;

    public long GetServerFileTotalSize() => serverInfo?.TotalSize ?? 0;

    public List<string> GetServerFileList() => [.. serverFiles?.Keys ?? Enumerable.Empty<string>()];

    /// <summary>Those of them that were downloaded once, current or not.</summary>
    public List<string> GetLocalFileList() => [.. GetServerFileList().Where(name => versionList.ContainsKey(serverFiles![name].FileName))];

    /// <summary>Files that this device lacks, in one go.</summary>
    public List<string> GetNoFilesLocally() => [.. GetServerFileList().Where(IsMissing)];

    /// <summary>Lists in <see cref="DownloadFileList"/> what is to be downloaded, over as many frames as it takes.</summary>
    /// <param name="allFiles">False: only those of the small download.</param>
    public IEnumerator OnGetNoFilesLocally(bool allFiles)
    {
        DownloadFileList.Clear();
        var budget = TimeSpan.FromSeconds(TimeManager.TargetFrameRate == 60 ? 0.014 : 0.031);
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        foreach (string name in GetServerFileList())
        {
            if (!Clock.Stepped && System.Diagnostics.Stopwatch.GetElapsedTime(start) >= budget) // stepped frames have no length to keep to
            {
                yield return null;
                start = System.Diagnostics.Stopwatch.GetTimestamp();
            }
            if ((allFiles || ResourceConst.IsSmallDownloadFileList(name)) && IsMissing(name))
                DownloadFileList.Add(name);
        }
    }

    /// <summary>The master data is fetched into memory at every title load, so it is never missing.</summary>
    bool IsMissing(string name) =>
        !name.Contains(ResourceConst.InMemoryMasterDataAssetBundleName) && CheckNewVersion(name, out _) == CHECK_STATUS.NOT_LOCAL_DATA;

    /// <summary>Names from outside become paths below the download folder; this one stays there.</summary>
    internal static bool IsPlainName(string name) =>
        name is not ("" or "." or "..") && name.AsSpan().IndexOfAny("/\\:") < 0 && name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0;
}
