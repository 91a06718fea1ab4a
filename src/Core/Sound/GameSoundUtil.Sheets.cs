/*
 * Binds sound packs and adds the cue sheets and wave banks that lie in them. BindOwnPack comes
 * first, then one of the setup methods adds the sheets for music and interface, then AttachBgmAwb
 * hangs the downloaded banks on the music sheet; DisposeSoundCueSettings takes all of this down.
 * During a first start the files may not exist yet, so BindLater and AttachLater wait for them in
 * routines of their own and then play the wished music. Statues have their sheets in a separate
 * table.
 */
using System.Collections;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using GwSystem.GwSound;

namespace Qov;

public static partial class GameSoundUtil
{
    /// <summary>
    /// Names the binder of the application's own pack; with the extension added, it is also a file
    /// that DownloadAll asks for.
    /// </summary>
    const string CommonBinder = "common";

    /// <summary>Deciphers the sounds that come with the application.</summary>
    public static string InAppSoundKey { get; set; } = "48213907756120394";

    /// <summary>The archives that hold most of the music, and the wave bank inside each.</summary>
    public static readonly IReadOnlyList<string>
        BGM_AWB_CPK_LIST = ["bgm_ver1", "bgm_ver2", "bgm_ver3", "bgm_ver4"],
        BGM_AWB_CPK_FILE_LIST = [.. BGM_AWB_CPK_LIST.Select(name => name + ResourceConst.CpkExtensionName)],
        BGM_AWB_NAME_LIST = ["bgm_Ver1_0", "bgm_Ver2_0", "bgm_Ver3_0", "bgm_Ver4_0"];

    /// <summary>
    /// Names of the banks that are attached now. AttachBgmAwb skips these, and DetachAwbFile
    /// detaches a bank only if its name is here.
    /// </summary>
    static readonly HashSet<string> attachAwbList = [];
    /// <summary>
    /// One entry for each statue and voice group, so the same statue may appear once per group.
    /// </summary>
    static readonly Dictionary<StatueCueSheetKey, StatueSoundCueSheet> statueSoundCheSheetInfo = [];

    readonly record struct StatueSoundCueSheet(CueSheetInfo actionCueSheetInfo, CueSheetInfo voiceCueSheetInfo);

    // Sound packs

    /// <summary>Opens a sound pack, which is downloaded first unless it came with the application.</summary>
    public static IEnumerator BindCPK(string binderName, string cpkPath, bool inApp)
    {
        if (!inApp)
            yield return ResourceUtility.Instance.DownloadFileAndWait([binderName + ResourceConst.CpkExtensionName]);
        // A copy known to the version manager is used where it lies; otherwise, and for packs of
        // the application, the scrambled path is taken.
        string? copy = inApp ? null : AssetVersionManager.Instance.FindCopy(binderName + ResourceConst.CpkExtensionName);
        Players.BindCpk(binderName, copy ?? GetObfuscationName(cpkPath), true);
        // Callers add sheets and banks from the pack right after this, so it doesn't end before
        // the binding has.
        yield return Wait.Until(static () => Players.IsBindDone, "the sound packs");
    }

    /// <summary>The path under which a file is kept: its name is scrambled, its folder isn't.</summary>
    public static string GetObfuscationName(string path)
    {
        // Of "sound/bgm.cpk" only "bgm" is changed; folder and extension stay. A path without a
        // file name comes back as it is.
        string name = XorCrypt.StringToHexString(Path.GetFileNameWithoutExtension(path)).ToLowerInvariant();
        return name == "" ? path : Path.Combine(Path.GetDirectoryName(path) ?? "", name + Path.GetExtension(path));
    }

    public static void UnBindCPK(string binderName) => Players.UnBindCpk(binderName);

    public static void UnBindAllCpk() => Players.UnBindAllCpk();

    // The sheets that are always there

    static Routine? ownPack, musicToCome;

    /// <summary>Opens what comes with the application. While a first start still makes it, the game goes on in silence.</summary>
    public static IEnumerator BindOwnPack()
    {
        string path = GetObfuscationName(ResourceConst.SoundInAppPath); // names are scrambled otherwise once the player has logged in
        // If the file is still being made, the work moves to a routine on the host, and this one
        // ends at once without a bound pack. SetupInAppSoundCue then does nothing until BindLater
        // calls it again.
        if (FirstStart.IsComing(Path.GetFileName(path)))
            ownPack = ResourceUtility.Instance.HostComponent.Start(BindLater(path));
        else
            yield return BindCPK(CommonBinder, ResourceConst.SoundInAppPath, inApp: true);
    }

    static IEnumerator BindLater(string path)
    {
        yield return FirstStart.WaitFor(Path.GetFileName(path));
        // BindCPK would work out the scrambled name anew, which may differ by now; the path made
        // at the start is bound instead.
        Players.BindCpk(CommonBinder, path, true);
        yield return Wait.Until(static () => Players.IsBindDone, "the sound packs");
        bgmPlayerInfo = SoundPlayerInfo.GetInvalidInfo(); // it was made for no sheet
        SetupInAppSoundCue();
        // Music that was asked for during the silence starts now.
        if (wishedMusic > 0)
            PlayBGM(wishedMusic);
    }

    /// <summary>What sounds before the first download: one sheet for music and interface.</summary>
    public static void SetupInAppSoundCue()
    {
        if (!Players.IsBindCpk(CommonBinder))
            return; // it is still being made
        Players.RegisterAcf(CommonBinder, "/in_app_sound.acf");
        Players.SetDecryption(InAppSoundKey, ResourceConst.SoundInAppAuthFilePath);
        // Music and interface share this one sheet, so both fields name it. SetupDefaultSoundCue
        // gives each its own.
        residentSoundCueSheetInfo = bgmSoundCueSheetInfo = Players.AddCueSheet(CommonBinder, "inapp1st", "/inapp1st.acb", "/inapp1st.awb");
        UpdateSaveDataVolume();
    }

    /// <summary>
    /// The common pack must be bound before this. The music sheet made here is the one that
    /// AttachBgmAwb adds banks to, so that has to come afterwards.
    /// </summary>
    public static void SetupDefaultSoundCue(string soundKey)
    {
        Players.RegisterAcf(CommonBinder, "/sound_config.acf");
        Players.SetDecryption(soundKey, ResourceConst.SoundAuthFilePath);
        residentSoundCueSheetInfo = Players.AddCueSheet(CommonBinder, "resident", "/sysresi.acb", "/sysresi.awb");
        bgmSoundCueSheetInfo = Players.AddCueSheet(CommonBinder, "bgm", "/bgm.acb", "/bgm_TUTORIAL.awb");
        UpdateSaveDataVolume();
    }

    /// <summary>Ends all music, interface and battle sounds, and forgets where they came from.</summary>
    public static void DisposeSoundCueSettings()
    {
        // A routine left waiting would add the sheets again after they are removed here. The same
        // goes for the one that attaches music.
        ownPack?.Stop();
        ownPack = null;
        musicToCome?.Stop();
        // This has to come before the music sheet is removed: DetachAwbFile returns at once for an
        // invalid sheet, and the banks would stay listed and their packs bound.
        DetachBgmAwb();
        bgmPlayerInfo = SoundPlayerInfo.GetInvalidInfo();
        Remove(ref residentSoundCueSheetInfo);
        Remove(ref bgmSoundCueSheetInfo);
        Remove(ref battleSoundCueSheetInfo);
        Players.UnRegisterAcf();
        Players.ClearDecryption();
    }

    public static void SetupBattleSoundCue() =>
        battleSoundCueSheetInfo = Players.AddCueSheet(CommonBinder, "battle", "/battle.acb", "/battle.awb");

    /// <summary>
    /// The field keeps its id after this, so only Players can tell whether the sheet is there, and
    /// IsAddedBattleSoundCue asks it.
    /// </summary>
    public static void DisposeBattleSoundCue() => Players.RemoveCueSheet(battleSoundCueSheetInfo);

    public static bool IsAddedBattleSoundCue() => Players.ContainsCueSheet(battleSoundCueSheetInfo);

    /// <summary>
    /// Taken by reference so that the caller's own field becomes invalid, not a copy of the struct.
    /// </summary>
    static void Remove(ref CueSheetInfo info)
    {
        Players.RemoveCueSheet(info);
        info = CueSheetInfo.GetInvalidInfo();
    }

    // Music that is downloaded by itself

    /// <summary>Begins to download all music, and doesn't wait for it.</summary>
    public static void DownloadAllBGMFile()
    {
        // During a first start no download is begun; AttachLater takes the files as they get
        // ready.
        if (!FirstStart.IsUnderWay())
            DownloadAll();
    }

    /// <summary>While the music is still being made, each bank is added when it comes.</summary>
    static IEnumerator AttachLater()
    {
        // Banks are taken in the order of the list, so one that is ready early still waits for
        // those before it.
        for (int i = 0; i < BGM_AWB_CPK_LIST.Count; i++)
        {
            // FirstStart is asked by the scrambled name, while LetCome below takes the plain one.
            string file = ResourceManager.Instance.ConvObfuscationName(BGM_AWB_CPK_FILE_LIST[i]);
            while (!FirstStart.IsSettled(file))
                yield return null;
            ResourceManager.Instance.LetCome(BGM_AWB_CPK_FILE_LIST[i]);
            // AttachAwbFile is called directly, since AttachBGMAwbFile would stop the music for
            // each bank that comes.
            yield return AttachAwbFile(bgmSoundCueSheetInfo, BGM_AWB_CPK_LIST[i], ResourceConst.GetBGMAwbFilePath(BGM_AWB_CPK_LIST[i]),
                BGM_AWB_NAME_LIST[i] + ".awb", BGM_AWB_NAME_LIST[i]);
            // Tried after each bank, as the wished music may lie in the one just added.
            if (wishedMusic > 0)
                PlayBGM(wishedMusic);
        }
    }

    static void DownloadAll() =>
        ResourceUtility.Instance.DownloadFile([CommonBinder + ResourceConst.CpkExtensionName, .. BGM_AWB_CPK_FILE_LIST]);

    public static IEnumerator AttachBgmAwb()
    {
        if (FirstStart.IsUnderWay())
        {
            // The caller goes on at once here, without any guarantee that a bank is attached. The
            // routine is kept so that DisposeSoundCueSettings can stop it.
            musicToCome = ResourceUtility.Instance.HostComponent.Start(AttachLater());
            yield break;
        }
        yield return ResourceUtility.Instance.DownloadFileAndWait(BGM_AWB_CPK_FILE_LIST);
        // A bank that is already attached is passed over, so calling this again doesn't stop the
        // music for it.
        for (int i = 0; i < BGM_AWB_CPK_LIST.Count; i++)
            if (!IsAwbAttached(BGM_AWB_NAME_LIST[i]))
                yield return AttachBGMAwbFile(BGM_AWB_CPK_LIST[i], ResourceConst.GetBGMAwbFilePath(BGM_AWB_CPK_LIST[i]),
                    BGM_AWB_NAME_LIST[i] + ".awb", BGM_AWB_NAME_LIST[i]);
    }

    public static void DetachBgmAwb()
    {
        for (int i = 0; i < BGM_AWB_CPK_LIST.Count; i++)
            DetachBGMAwbFile(BGM_AWB_CPK_LIST[i], BGM_AWB_NAME_LIST[i]);
    }

    /// <summary>The music stops for it.</summary>
    public static IEnumerator AttachBGMAwbFile(string binderName, string cpkPath, string awbFile, string awbName)
    {
        // This method is no iterator, so the music stops at the call itself and not when the
        // returned routine takes its first step.
        StopWithoutReleaseTime();
        return AttachAwbFile(bgmSoundCueSheetInfo, binderName, cpkPath, awbFile, awbName);
    }

    public static void DetachBGMAwbFile(string binderName, string awbName) => DetachAwbFile(bgmSoundCueSheetInfo, binderName, awbName);

    public static IEnumerator AttachAwbFile(CueSheetInfo cueSheetInfo, string binderName, string cpkPath, string awbFile, string awbName)
    {
        yield return BindCPK(binderName, cpkPath, inApp: false);
        // The name is noted only if both steps succeed. After a failure the bank counts as absent,
        // and the next AttachBgmAwb tries it again.
        if (Players.IsBindCpk(binderName) && Players.AttachAwbFile(cueSheetInfo, binderName, awbFile, awbName))
            attachAwbList.Add(awbName);
    }

    public static void DetachAwbFile(CueSheetInfo cueSheetInfo, string binderName, string awbName)
    {
        if (!cueSheetInfo.Valid)
            return;
        // The bank is let go before the pack it lies in. The pack is unbound even if no bank was
        // noted, since binding may have succeeded where attaching failed.
        if (attachAwbList.Remove(awbName))
            Players.DetachAwbFile(cueSheetInfo, awbName);
        Players.UnBindCpk(binderName);
    }

    public static bool IsAwbAttached(string awbName) => attachAwbList.Contains(awbName);

    // Statues

    /// <summary>Loads what a statue does and says, from its own archive. False if it is there already.</summary>
    public static bool SetupStatueSoundCue(int personalSituationId, SoundVoiceLimitGroup voiceLimitGroup)
    {
        var key = new StatueCueSheetKey(personalSituationId, voiceLimitGroup);
        if (statueSoundCheSheetInfo.ContainsKey(key))
            return false;
        var (action, voice) = (Add("act"), Add("voice"));
        // The limit is set on the local struct before it is stored, as the table keeps a copy.
        // Only the voice is limited by group; the action sheet stays as AddCueSheet returned it.
        voice.voiceLimitGroup = (int)voiceLimitGroup;
        statueSoundCheSheetInfo.Add(key, new StatueSoundCueSheet(action, voice));
        return true;

        CueSheetInfo Add(string kind)
        {
            // For statue 1203 the kinds give "act_1203" and "voice_1203", with files such as
            // "/act_1203.acb" and "/act_1203.awb" in that statue's archive.
            string name = $"{kind}_{personalSituationId}";
            return Players.AddCueSheet(ResourceConst.GetStatueSoundCPKName(personalSituationId), name, $"/{name}.acb", $"/{name}.awb");
        }
    }

    public static void SetupStatueSoundCue(int personalSituationId)
    {
        // VLG_NONE and VLG_NUM only bound the range and get no sheets themselves. Groups that are
        // already set up are left as they are.
        for (var group = SoundVoiceLimitGroup.VLG_NONE + 1; group < SoundVoiceLimitGroup.VLG_NUM; group++)
            SetupStatueSoundCue(personalSituationId, group);
    }

    public static void DisposeStatueSoundCue(int personalSituationId)
    {
        // Goes over the same groups as the setup. One that was never set up has no entry and is
        // skipped, so this may be called for a statue with only some groups or none.
        for (var group = SoundVoiceLimitGroup.VLG_NONE + 1; group < SoundVoiceLimitGroup.VLG_NUM; group++)
            if (statueSoundCheSheetInfo.Remove(new StatueCueSheetKey(personalSituationId, group), out var sheets))
            {
                Players.RemoveCueSheet(sheets.actionCueSheetInfo);
                Players.RemoveCueSheet(sheets.voiceCueSheetInfo);
            }
    }
}
