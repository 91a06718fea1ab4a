using System.Globalization;

namespace GwSystem.GwSound;

public partial class SoundPlayerManager
{
    const string CommonBinder = "common";

    public record BinderInfo(string binderPath, string binderName, SoundBinder binder);

    readonly ListDictionary<string, BinderInfo> binderTable = new();

    /// <summary>The configuration was read once: from then on categories have volumes.</summary>
    bool acfCommonInitFlg;

    /// <summary>For developers: the log tells what is played, as long as the object lives.</summary>
    public void InitDebugSetting(SceneObject item) => item.Need<SoundReporter>();

    // Sound packs

    /// <summary>Opens a sound pack, or a folder in its place. False if the name is taken.</summary>
    public bool BindCpk(string binderName, string rootPath, bool useCpk)
    {
        if (binderTable.ContainsKey(binderName))
            return false;
        binderTable.Add(binderName, new BinderInfo(rootPath, binderName, new SoundBinder(rootPath, useCpk)));
        return true;
    }

    public void UnBindCpk(string binderName)
    {
        if (!binderTable.TryGetValue(binderName, out var info))
            return;
        info.binder.Dispose();
        binderTable.Remove(binderName);
    }

    public void UnBindAllCpk()
    {
        while (binderTable.Count > 0)
            UnBindCpk(binderTable.keyList[^1]);
    }

    public bool IsBindCpk(string binderName) => binderTable.ContainsKey(binderName);

    public BinderInfo? GetBinderInfo(string binderName) => binderTable.TryGetValue(binderName, out var info) ? info : null;

    /// <summary>No sound pack is still being opened. One that can't be opened counts as finished, and its name is free again.</summary>
    public bool IsBindDone
    {
        get
        {
            for (int i = 0; i < binderTable.Count; i++)
            {
                var info = binderTable.valueList[i];
                if (!info.binder.IsDone)
                    return false;
                if (info.binder.Error.Length == 0)
                    continue;
                Log.Error($"sound pack {info.binderName}: {info.binder.Error}");
                binderTable.RemoveIndex(i--);
            }
            return true;
        }
    }

    // Categories and deciphering

    /// <summary>Reads the categories and voice limits from a pack.</summary>
    public void RegisterAcf(string binderName, string acfPath)
    {
        if (GetBinderInfo(binderName) is not { } info)
            return;
        if (info.binder.Read(acfPath) is { } bytes)
            Sounds.Configure(SoundConfiguration.Read(bytes));
        else
            Log.Missing("sound configuration", acfPath);
        acfCommonInitFlg |= binderName == CommonBinder;
    }

    public void UnRegisterAcf() => Sounds.ClearConfiguration();

    /// <param name="key">A whole number as text.</param>
    /// <param name="authFilePath">A file that must lie beside the sounds.</param>
    public void SetDecryption(string key, string authFilePath)
    {
        if (!File.Exists(authFilePath))
            Log.Missing("file", Path.GetFileName(authFilePath));
        if (ulong.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out ulong number))
            Sounds.Key = number;
        else
            Log.Error("the key of the sounds is no number");
    }

    public void ClearDecryption() => Sounds.Key = 0;

    // Categories go by their names, or by their numbers in the configuration

    public void Pause(string category) => Sounds.FindCategory(category)?.IsPaused = true;
    public void Pause(int categoryId) => Sounds.FindCategory(categoryId)?.IsPaused = true;

    public void Resume(string category) => Resume(Sounds.FindCategory(category));
    public void Resume(int categoryId) => Resume(Sounds.FindCategory(categoryId));

    public void SetVolume(string category, float volume) => SetVolume(Sounds.FindCategory(category), volume);
    public void SetVolume(int categoryId, float volume) => SetVolume(Sounds.FindCategory(categoryId), volume);

    public float GetVolume(string category) => Sounds.FindCategory(category)?.Volume ?? 0;
    public float GetVolume(int categoryId) => Sounds.FindCategory(categoryId)?.Volume ?? 0;

    void Resume(SoundCategory? category)
    {
        if (acfCommonInitFlg)
            category?.IsPaused = false;
    }

    void SetVolume(SoundCategory? category, float volume)
    {
        if (acfCommonInitFlg)
            category?.Volume = volume;
    }

    // Cue sheets

    /// <summary>The sheet's name as info, whether it could be loaded or not: <see cref="ContainsCueSheet"/> tells.</summary>
    public CueSheetInfo AddCueSheet(string binderName, string cueSheetName, string acbFile, string awbFile)
    {
        var info = CueSheetInfo.Create(cueSheetName);
        if (!cueSheetTable.ContainsKey(info) && GetBinderInfo(binderName) is { } pack
            && Sounds.AddCueSheet(pack.binder, cueSheetName, acbFile, awbFile) is { } cueSheet)
            cueSheetTable.Add(info, cueSheet);
        return info;
    }

    /// <summary>Ends everything that plays from it.</summary>
    public void RemoveCueSheet(CueSheetInfo info)
    {
        if (!cueSheetTable.Remove(info, out var cueSheet))
            return;
        Stop(info, true);
        Sounds.RemoveCueSheet(cueSheet.Name);
    }

    public bool ContainsCueSheet(CueSheetInfo info) => cueSheetTable.ContainsKey(info);

    public CueSheet? GetAcb(CueSheetInfo info) => cueSheetTable.GetValueOrDefault(info);

    /// <summary>Gives a cue sheet more sounds.</summary>
    public bool AttachAwbFile(CueSheetInfo info, string binderName, string awbFile, string awbName) =>
        GetAcb(info) is { } cueSheet && GetBinderInfo(binderName) is { } pack && Sounds.AttachBank(cueSheet, pack.binder, awbFile, awbName);

    public void DetachAwbFile(CueSheetInfo info, string awbName) => GetAcb(info)?.Detach(awbName);
}
