using System.Text.Json;
using GwSystem.GwIO;

namespace Qov;

/// <summary>All that the game keeps on this device beside the downloads, by its keys.</summary>
public class SaveDataManager : BaseSingleton<SaveDataManager>
{
    const string Uuid = "uuid", UserId = "user_id", UserBirthday = "user_birthday", Settings = "system", NetworkConfig = "network_config",
        BattleBack = "battle_back", DTBattleBack = "dtbattle_back", DrawBack = "gasha_back", ChatAgreement = "chat_agreement",
        SignInCancelled = "auto_start_sign_in_cancelled", RenewalMovie = "renewal_movie", FivePartMovie = "five_part_movie",
        NonObfuscatedClear = "non_obfuscated_clear", InstallId = "install_id", Probe = "probe";

    /// <summary>The run's settings: everybody reads and changes the same objects.</summary>
    public SaveDataSystem systemSettings { get; private set; } = new();
    public SaveDataNetwork networkSettings { get; private set; } = new();

    public string accountName { get; set; } = "";

    static LocalStorageManager Storage => LocalStorageManager.Instance;

    public bool SaveData<T>(string key, T data) where T : notnull => Storage.Save(key, data);
    public T? LoadData<T>(string key) => Storage.Load<T>(key);
    public void DeleteData(string key) => Storage.Delete(key);

    /// <summary>Reads the settings, or makes them anew.</summary>
    public void LoadSaveData()
    {
        systemSettings = LoadSystemData() ?? new();
        networkSettings = LoadNetworkConfig() ?? new();
    }

    /// <summary>Tries whether this device keeps what is saved: without that no account may be made or moved here.</summary>
    public bool CanSave()
    {
        bool can = SaveData(Probe, true);
        if (can)
            DeleteData(Probe);
        return can;
    }

    /// <summary>The account's credential. Nothing is stored for an empty one.</summary>
    public bool SaveUUID(string? uuid) => !string.IsNullOrEmpty(uuid) && SaveData(Uuid, uuid);
    public string? LoadUUID() => LoadData<string>(Uuid);
    public void DeleteUUID() => DeleteData(Uuid);

    public bool SaveUserId(string userId) => SaveData(UserId, userId);
    public string? LoadUserId() => LoadData<string>(UserId);
    public void DeleteUserId() => DeleteData(UserId);

    /// <summary>As yyyy-MM-dd.</summary>
    public bool SaveUserBirthday(string birthday) => SaveData(UserBirthday, birthday);
    public string? LoadUserBirthday() => LoadData<string>(UserBirthday);
    public void DeleteUserBirthday() => DeleteData(UserBirthday);

    public bool SaveSystemData(SaveDataSystem data) => SaveData(Settings, data);
    public SaveDataSystem? LoadSystemData() => LoadData<SaveDataSystem>(Settings);
    public void DeleteSystemData() => DeleteData(Settings);

    public bool SaveNetworkConfig(SaveDataNetwork data) => SaveData(NetworkConfig, data);
    public SaveDataNetwork? LoadNetworkConfig() => LoadData<SaveDataNetwork>(NetworkConfig);
    public void DeleteNetworkConfigData() => DeleteData(NetworkConfig);

    public bool SaveBattleBackupData(Record data) => SaveData(BattleBack, Json.ToText(data));

    /// <summary>Nothing, if it can't be read: the battle begins anew then.</summary>
    public T? LoadBattleBackupData<T>() where T : Record, new()
    {
        try
        {
            return LoadData<string>(BattleBack) is { } text ? Json.Read<T>(text) : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"the stored battle can't be read: {error.Message}");
            return null;
        }
    }

    public void DeleteBattleBackup() => DeleteData(BattleBack);

    /// <summary>Battles are saved each turn: that may not hold a frame up.</summary>
    public void SaveDTBattleBackupData(ReadOnlySpan<byte> text, string dataName = DTBattleBack) => Storage.SaveSoon(dataName, text);
    public string? LoadDTBattleBackupData(string dataName = DTBattleBack) => LoadData<string>(dataName);
    public void DeleteDTBattleBackup(string dataName = DTBattleBack) => DeleteData(dataName);

    /// <summary>What the player has drawn and not seen.</summary>
    public bool SaveDrawBackup(string data) => SaveData(DrawBack, data);
    public string? LoadDrawBackup() => LoadData<string>(DrawBack);
    public void DeleteDrawBackup() => DeleteData(DrawBack);

    public bool SaveChatAgreeFlag(bool agreement) => SaveData(ChatAgreement, agreement);
    public bool LoadChatAgreeFlag() => LoadData<bool>(ChatAgreement);
    public void DeleteChatAgreeFlag() => DeleteData(ChatAgreement);

    public void SaveAutoStartSignInCancelled(bool cancelled) => SaveData(SignInCancelled, cancelled);
    public bool LoadAutoStartSignInCancelled() => LoadData<bool>(SignInCancelled);
    public void DeleteAutoStartSignInCancelled() => DeleteData(SignInCancelled);

    public void SaveRenewalMoviePlayed(bool isPlayed) => SaveData(RenewalMovie, isPlayed);
    public bool LoadRenewalMoviePlayed() => LoadData<bool>(RenewalMovie);
    public void DeleteRenewalMoviePlayed() => DeleteData(RenewalMovie);

    public void SaveFivePartMoviePlayed(bool isPlayed) => SaveData(FivePartMovie, isPlayed);
    public bool LoadFivePartMoviePlayed() => LoadData<bool>(FivePartMovie);
    public void DeleteFivePartMoviePlayed() => DeleteData(FivePartMovie);

    public void SaveNonObfuscatedClearFlag(bool flag) => SaveData(NonObfuscatedClear, flag);
    public bool LoadNonObfuscatedClearFlag() => LoadData<bool>(NonObfuscatedClear);
    public void DeleteNonObfuscatedClearFlag() => DeleteData(NonObfuscatedClear);

    /// <summary>Stands for this installation where a phone would name itself. Made at the first question, it stays.</summary>
    public string LoadInstallId()
    {
        string? id = LoadData<string>(InstallId), spare = ReadSpare();
        if (id is { Length: > 0 } && spare == id)
            return id;
        if (string.IsNullOrEmpty(id))
        {
            id = spare ?? Guid.NewGuid().ToString("N");
            SaveData(InstallId, id);
        }
        WriteSpare(id);
        return id;
    }

    /// <summary>Lies outside the save data: a player who has lost these is known again, and offered his account.</summary>
    static string SpareFile => Path.Combine(Folders.Data, InstallId);

    static string? ReadSpare()
    {
        try
        {
            return File.ReadAllText(SpareFile) is { Length: 32 } id ? id : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void WriteSpare(string id)
    {
        try
        {
            File.WriteAllText(SpareFile, id);
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(SpareFile, UnixFileMode.UserRead | UnixFileMode.UserWrite); // whoever has it is offered the account
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{InstallId} has no copy: {error.Message}");
        }
    }

    /// <summary>Forgets the account and what belongs to it. Settings of notices and what was shown once stay.</summary>
    public void DeleteSaveData()
    {
        foreach (string key in (string[])[Uuid, UserId, UserBirthday, BattleBack, DTBattleBack, DrawBack, Settings, SignInCancelled])
            DeleteData(key);
    }

    public string GetMultiAccountName() => HttpConst.ServerEnv == "" ? "" : $"{accountName}_{HttpConst.ServerEnv}_";
}
