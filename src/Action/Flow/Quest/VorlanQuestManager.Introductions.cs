/*
 * Takes an area from its loaded scenes to the moment the player may fight, and shows characters
 * who step in later. OnStartLoad runs LoadAfter behind the load screen and then StartProcess in
 * front of the player, which chains stories, introductions and tutorials. These steps hand a
 * closed wipe on to each other: each finds the picture covered, opens it for its own shot and
 * closes it again. A resumed battle, known by its backup, skips the introductions.
 * StartEnemySpawnIntroduce stands apart from this path and interrupts a running fight.
 */
using System.Collections;
using static Qov.BattleManager;

namespace Qov;

// What the player sees before he may fight.
public sealed partial class VorlanQuestManager
{
    const string BossCut = "BattleBossCutUI";

    /// <summary>Whom the player sees before an area, and which camera of its set films him: the leader comes last.</summary>
    static readonly Dictionary<int, (int Member, int Camera)[]> introductions = new()
    {
        [1] = [(0, 2)],
        [2] = [(1, 1), (0, 2)],
        [3] = [(1, 1), (2, 0), (0, 2)],
    };

    /// <summary>Behind the load screen.</summary>
    IEnumerator LoadAfter(bool isFirstLoad)
    {
        var quest = vorlanQuest!;
        // Both setups run for each area. The stored battle is loaded after them, and on the first
        // load only, since later areas begin afresh.
        yield return quest.InitSetup();
        yield return quest.AreaSetup(currentAreaIdx);
        if (isFirstLoad && BattleManager.Instance.battleBackup is { } backup)
            backup.Load(quest);
        battleUIController?.InitVorlanQuestInfo();
        LogMember(BattleLogManager.LogType.Team1MemberIdData, TeamStatueRole.Leader);
        LogMember(BattleLogManager.LogType.Team2MemberIdData, TeamStatueRole.Left);
        LogMember(BattleLogManager.LogType.Team3MemberIdData, TeamStatueRole.Right);

        void LogMember(BattleLogManager.LogType log, TeamStatueRole role)
        {
            if (quest.teamInfo?.GetStatueInfo(role) is { IsValid: true } statue)
                BattleManager.Instance.SendLog(log, statue.personalSituationId, isAdd: false);
        }
    }

    /// <summary>From the open load screen to the first blow.</summary>
    IEnumerator StartProcess(bool isFirstLoad)
    {
        // Null for a stage begun anew and for a later area. StartNextArea saves a backup before it
        // loads, so without the check of isFirstLoad the second area could pass for a resumed one
        // and lose its story and introductions.
        var backup = isFirstLoad ? BattleManager.Instance.battleBackup : null;
        var area = GetCurrentAreaInfo()!;
        if (backup is null)
            yield return Tell(area.areaEventId);
        yield return Tell(Choice.GetCurrentVorlanEffectInfo()?.scriptId);
        // OnScriptRun leaves the state at Event, so this comes after both stories. OnFrame calls
        // OnRun in Run alone, so nothing is judged yet.
        Enter(BattleSceneState.Introduce, Mode.InIntroduce);
        if (currentAreaIdx == 0)
        {
            if (area.startCamera != 0)
                BattleSceneUtil.InitCharacterIntroduce(Team);
            if (backup is null)
                BattleManager.Instance.PushEvent(BattleEventType.OnStageStart);
        }
        PlayAreaBGM();
        // GetBossObj further down finds only characters who exist by then, so the spawn has to
        // come first. Stored data for the spawned follows it.
        GameObjectSpawnManager.Instance.RunInitSpawn();
        backup?.LoadForSpawn();
        if (backup is null)
            yield return Introduce(area);
        if (GetBossObj() is { } boss)
        {
            if (backup is null)
                yield return IntroduceBoss(boss);
            // A resumed battle needs the gauge too, though its boss isn't introduced again.
            battleUIController?.StartBossGauge(boss.Handle);
        }

        int slot = backup?.controlleUnitIdx ?? 0;
        BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, TeamManager.Instance.GetUnitCharacter(slot), slot, 1);
        BattleSceneUtil.SetControllTeamMemberStartPos(Team, GameConst.MapPointPlayerStartParentObjectName);
        Camera?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
        Camera?.SetBattleCameraPosDefault();
        yield return Wipe.Open(area.endWipe);
        if (currentAreaIdx == 0)
            yield return Show("BattleStartCutUI");
        if (TutorialManager.Instance.StartTutorials(TutorialFlagTable.LaunchType.AreaStart) is { } lesson)
        {
            yield return lesson;
            Team?.ExecTeamMember(static member => member.TutorialMode = true); // he tries what he was told
        }
        // OnStartLoad sets Run once this routine has ended; only then does OnRun update and judge
        // the quest.
        vorlanQuest!.Start();
    }

    /// <summary>A story with the area as its stage.</summary>
    IEnumerator Tell(string? story)
    {
        // Without a story the wipe stays closed as it was, and a told story ends closed too, so
        // the caller needn't tell the two apart.
        if (string.IsNullOrEmpty(story))
            yield break;
        Camera?.SetBattleCameraPosDefault(TeamManager.Instance.GetCurrentTeamControllerCharacter()?.Object);
        yield return Wipe.Open(GetCurrentAreaInfo()!.endWipe);
        yield return OnScriptRun(story);
        yield return Wipe.Close(InWipeType.RU);
    }

    public void PlayAreaBGM()
    {
        const int RushMusic = 211;
        // Chosen by the mode at the time of the call; when the mode changes, the music follows
        // only after another call. Without an area the cue is 0.
        GameSoundUtil.PlayBGM(BattleManager.Instance.kivakiModeManager.ModeActive ? RushMusic : GetCurrentAreaInfo()?.bgmCueId ?? 0);
    }

    /// <summary>The place, then those who enter it.</summary>
    IEnumerator Introduce(AreaInfo area)
    {
        if (area.mapCamera != 0 && Scenes.FindObject(GameConst.MapPointMapIntroduceObjectName) is { } view)
        {
            Camera?.SetScriptCameraInfo(area.mapCamera, view);
            yield return BattleSceneUtil.PlayShot(Wipe.Open(OutWipeType.RU));
            yield return Wipe.Close(InWipeType.RU);
        }
        // The team is shown in the first area alone, and only if its camera set is found. The wipe
        // is closed at this point either way.
        if (currentAreaIdx != 0 || GameConst.GetCameraSetData(area.startCamera) is not { } cameras)
            yield break;
        bool isFirst = true;
        // The clamp keeps the key within 1 to 3: a team of 0 reads the entry for 1. With two
        // members, member 1 is filmed by cameras[1], then member 0 by cameras[2]. Index 2 is used
        // in each entry, so a set needs at least three cameras.
        foreach (var (member, camera) in introductions[Math.Clamp(TeamManager.Instance.GetTeamMemberNum(), 1, introductions.Count)])
        {
            if (TeamManager.Instance.GetUnitCharacter(member) is not { } character)
                continue;
            Camera?.SetScriptCameraInfo(cameras[camera], character.Handle);
            // The first character shown opens the wipe, the later ones follow without one. A
            // missing member is skipped before isFirst falls, so he doesn't use up the opening.
            yield return BattleSceneUtil.PlayShot(isFirst ? Wipe.Open(OutWipeType.RU) : null);
            isFirst = false;
        }
        yield return Wipe.Close(InWipeType.RU);
    }

    IEnumerator IntroduceBoss(CharacterObject boss)
    {
        boss.ChangeActionSetDirect(GameConst.BattleBossSpawnActionName, 0, ActionSetPriority.ActionFlow);
        Camera?.SetScriptCameraInfo(GameConst.BattleBossExcellCameraId, boss.Handle);
        yield return BattleSceneUtil.PlayShot(OpenBossCut(boss));
        // The cut scene may outlast the shot; without this wait the wipe would close over it.
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(BossCut), "the boss's introduction");
        yield return Wipe.Close(InWipeType.RU);
        boss.ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.ActionFlow);
    }

    static IEnumerator OpenBossCut(CharacterObject boss)
    {
        // This routine doesn't wait for the scene to go; its callers do so with HasSceneSet. A
        // boss without a CharacterStatus gets an empty label.
        GameSceneSetManager.Instance.AddScene(BossCut, () =>
        {
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
            if (Scenes.FindObject(nameof(BattleBossCutUIController))?.Get<BattleBossCutUIController>() is not { } cut)
                return;
            cut.SetInfo((boss.Status as CharacterStatus)?.param.statueNameLabel ?? "");
            cut.StartCut();
        });
        yield return Wipe.Open(OutWipeType.RU);
    }

    /// <summary>Somebody steps in while the player fights: he is shown, then it goes on.</summary>
    public void StartEnemySpawnIntroduce(int cameraId, string targetLabel)
    {
        var shown = GameObjectManager.Instance.GetObject(HashString.Create(targetLabel), GameObjectManager.ObjectType.Normal);
        // Camera 0, or a label that leads to no character, shows nothing and leaves the fight
        // alone.
        if (cameraId != 0 && shown is CharacterObject who)
            HostComponent.Start(IntroduceSpawn(cameraId, who));
    }

    IEnumerator IntroduceSpawn(int cameraId, CharacterObject who)
    {
        yield return Wait.While(static () => PauseManager.Instance.IsPause, "the battle to go on");
        // Checked after the wait, as the battle may have ended or the character may have gone
        // meanwhile. An introduction itself sets Introduce, so somebody who steps in during
        // another's is dropped, not queued.
        if (state != BattleSceneState.Run || !who.Exists())
            yield break;
        bool isBoss = who.IsCharacterAttribute(CharacterAttribute.Boss);
        Enter(BattleSceneState.Introduce, Mode.InIntroduce);
        yield return Wipe.Close(InWipeType.RU);
        var pose = isBoss ? GameConst.BattleEndActionName : GameConst.BattleBossSpawnActionName;
        who.ChangeActionSetDirect(pose, 0, ActionSetPriority.ActionFlow);
        Camera?.SetScriptCameraInfo(cameraId, who.Handle);
        yield return BattleSceneUtil.PlayShot(isBoss ? OpenBossCut(who) : Wipe.Open(OutWipeType.RU));
        // Goes straight on if no boss cut is there, as after the shot of an ordinary character.
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(BossCut), "the boss's introduction");
        yield return Wipe.Close(InWipeType.RU);
        who.ChangeActionSetDirect(GameConst.BattleIdleActionName, 0, ActionSetPriority.ActionFlow);
        Camera?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
        Camera?.SetBattleCameraPosDefault();
        // Run is set with the wipe still closed, so the fight is already going on when the picture
        // opens.
        Enter(BattleSceneState.Run, Mode.Battle);
        if (isBoss)
            battleUIController?.StartBossGauge(who.Handle);
        yield return Wipe.Open(OutWipeType.RU);
    }
}
