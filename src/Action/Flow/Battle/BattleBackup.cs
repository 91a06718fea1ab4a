/*
 * Keeps what is needed to take up a battle again. Update reads the live managers into the fields,
 * Load writes them back after a break, and LoadForSpawn adds the boss's hit points once he is
 * there. A rewind goes through LoadBackToSaveTime, which uses only the combo, the points and the
 * status of the characters it is meant for. Members are matched by their place in the team's list,
 * so its order must be the same when storing and loading. Update doesn't touch the inherited
 * tally: whoever makes the record brings it along.
 */
namespace Qov;

/// <summary>
/// An area of a quest as it began, stored on the device: after a break the battle goes on there. Whoever turns time back gets back what is
/// in here.
/// </summary>
public sealed partial class BattleBackup : BattleTally
{
    /// <summary>
    /// Kept apart from 0, which would be a boss without hit points.
    /// </summary>
    const int NoBoss = -1;

    public partial class UsableStatueBackupData : Record
    {
        public int usableCountLeft, maxUsableCount;
        public float coolTimeCurrent, coolTimeMax;
        public CharacterStatusResumeData? charaResumeData;
    }

    /// <summary>Which stage it belongs to.</summary>
    public string stageId = "";

    /// <summary>
    /// Counted from 0; Fits turns down a number outside the quest's list of areas.
    /// </summary>
    public int areaIdx;

    /// <summary>In the order of the team; null for one who was gone.</summary>
    public List<CharacterStatusResumeData?> charaStatusDataList = [];

    public UsableStatueBackupData? supportCharaStatusData, assistStatueData;
    public bool beatComboActive;
    public int beatComboDefeatCount, beatComboDamageGainPointTotal;
    public float beatComboDurationTimeLeft;
    public List<int> beatComboPointList = [];
    public int kivakiModeCurrentPoint;
    public int controlleUnitIdx;
    public float playTime;
    public int bossHp = NoBoss, continueCount;

    /// <summary>Below 0 without a clock.</summary>
    public float restTimeSec = -1;

    static BattleManager Battle => BattleManager.Instance;
    static TeamManager Teams => TeamManager.Instance;

    // Filling it

    /// <param name="isAreaBegin">Nobody has met the boss yet.</param>
    public void Update(bool isAreaBegin)
    {
        var quests = VorlanQuestManager.Instance;
        // A missing character leaves a null and isn't left out: if the second of three is gone,
        // the third still stands at 2, where Load looks for him.
        charaStatusDataList = [.. (Teams.GetManageCharacterList() ?? []).Select(static unit => unit.Character?.CreateResumeData())];
        supportCharaStatusData = Store(Teams.GetSupportTeamUnitInfo());
        assistStatueData = Store(Teams.GetAssistTeamUnitInfo());
        var combo = Battle.beatComboManager;
        beatComboActive = combo.ComboActive;
        beatComboDefeatCount = combo.DefeatCount;
        beatComboDurationTimeLeft = combo.ComboDurationTimeLeft;
        // A list of its own, so points gained later don't get into the record.
        beatComboPointList = [.. combo.ComboPointList];
        beatComboDamageGainPointTotal = combo.DamageGainPointTotal;
        kivakiModeCurrentPoint = Battle.kivakiModeManager.CurrentKivakiPoint;
        controlleUnitIdx = Teams.GetCurrentTeamControllerSlotIdx();
        continueCount = Battle.continueCount;
        // Without a quest the stage, the area, the times and the boss keep what the record held
        // before.
        if (quests.vorlanQuest is not { } quest)
            return;
        stageId = quest.stageInfo?.stageId ?? "";
        areaIdx = quests.currentAreaIdx;
        playTime = (float)quest.QuestPlayTime.time;
        // In the middle of an area without a boss it is NoBoss too, and LoadForSpawn then changes
        // nothing.
        bossHp = isAreaBegin ? NoBoss : VorlanQuestManager.GetBossObj()?.Status?.GetHp() ?? NoBoss; // the last area's still lies there
        restTimeSec = quest.BattleJudgeManager.RestSec;
    }

    /// <summary>
    /// Only an assist's character has its status stored; for a support the uses and cool times are
    /// all. No unit gives null, which Load passes over.
    /// </summary>
    static UsableStatueBackupData? Store(BaseUsableTeamUnitInfo? unit) => unit is null ? null : new()
    {
        usableCountLeft = unit.UsableCount,
        maxUsableCount = unit.MaxUsableCount,
        coolTimeCurrent = unit.CurrentCoolTime,
        coolTimeMax = unit.MaxCoolTime,
        charaResumeData = unit.memberType == TeamUnitInfo.MemberType.Assist ? unit.Character?.CreateResumeData() : null,
    };

    // Going on from it

    /// <summary>A record of another stage is none.</summary>
    public bool Fits(VorlanQuest quest) => stageId == quest.stageInfo?.stageId && areaIdx >= 0 && areaIdx < quest.areaInfoList.Count;

    /// <summary>
    /// Doesn't check the stage itself, so Fits has to be asked first, and the team must already be
    /// set up.
    /// </summary>
    public void Load(VorlanQuest quest)
    {
        var members = Teams.GetManageCharacterList() ?? [];
        // The shorter list ends it: with three members and two records the third stays as he is.
        for (int i = 0; i < members.Count && i < charaStatusDataList.Count; i++)
        {
            if (members[i].Character is not { } member)
                continue;
            if (charaStatusDataList[i] is { } status)
                member.ResumeCharacterStatus(status, BattleBackToSaveTimeType.None);
            // Comes after the status is put back, because that decides who is dead. The dead are
            // hidden, except the one in the controlled place.
            member.Object.Active = !members[i].IsDead || i == controlleUnitIdx;
        }
        Load(Teams.GetSupportTeamUnitInfo(), supportCharaStatusData);
        Load(Teams.GetAssistTeamUnitInfo(), assistStatueData);
        LoadCombo();
        Battle.kivakiModeManager.ResetStatus(kivakiModeCurrentPoint);
        // The battle counts on in a copy. If it were this record itself, the drops and defeats of
        // the area would get in here and count twice after the next break.
        Battle.Tally = Copy<BattleTally>();
        quest.QuestPlayTime.Reset(playTime);
        quest.BattleJudgeManager.RestSec = restTimeSec;
        // Equal counts mean that nothing was continued since the record. If it holds 1 and the
        // battle 2, all recover, and this must come last: the stored status and rest time would
        // otherwise overwrite it.
        if (Battle.continueCount == continueCount)
            return;
        // the server knows of one that was paid when the battle broke off
        Teams.GetTeam(TeamManager.TeamType.MyTeam)?.ExecAllTeamMember(static member => member.Recover());
        Teams.GetSupportTeamUnitInfo()?.RecoverSkill();
        quest.BattleJudgeManager.Continue(); // time that had run out is there again
    }

    static void Load(BaseUsableTeamUnitInfo? unit, UsableStatueBackupData? data)
    {
        if (unit is null || data is null)
            return;
        // Uses left and cool times come from the record, the maximum of uses from the unit as it
        // is now.
        unit.SetTeamInfo(data.usableCountLeft, unit.MaxUsableCount, data.coolTimeCurrent, data.coolTimeMax);
        if (data.charaResumeData is { } status)
            unit.Character?.ResumeCharacterStatus(status, BattleBackToSaveTimeType.None);
    }

    /// <summary>The boss still feels what he had taken.</summary>
    public void LoadForSpawn()
    {
        // Has an effect only once the boss exists; called earlier it does nothing and isn't made
        // up for.
        if (bossHp != NoBoss)
            VorlanQuestManager.GetBossObj()?.Status?.SetHp(bossHp);
    }

    void LoadCombo() => Battle.beatComboManager.ResetStatus(
        beatComboActive, beatComboDefeatCount, beatComboDurationTimeLeft, beatComboPointList, beatComboDamageGainPointTotal);

    // Turning time back

    /// <summary>Without a record, back to the beginning.</summary>
    public static void LoadBackToSaveTime(BattleBackup? backup, BattleRewind rewind)
    {
        if (backup is null)
            Battle.beatComboManager.Clear();
        else
            backup.LoadCombo();
        // Without a record -1 is passed in place of a number of points.
        Battle.kivakiModeManager.OnBackBattleTime(backup?.kivakiModeCurrentPoint ?? -1);
        // A quest and a versus battle each have their own judge; whichever isn't there is passed
        // over.
        VorlanQuestManager.Instance.vorlanQuest?.BattleJudgeManager.BackToSaveTime();
        VSBattleSceneManager.Instance.vsData?.VSBattleJudgeManager.BackToSaveTime();
        var members = Teams.GetManageCharacterList() ?? [];
        foreach (var handle in rewind.targetCharaList)
        {
            // Who has disappeared since then isn't brought back here.
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is not { } character)
                continue;
            // Gives -1 for a character who isn't in the team, and he goes the way without a stored
            // status.
            int place = members.ToList().FindIndex(unit => unit.objHandle == handle);
            // A place beyond the stored list gives null and no error: place 2 with two records
            // leads to NotifyContinue, just as a missing record does.
            if (place >= 0 && backup?.charaStatusDataList.ElementAtOrDefault(place) is { } status)
                character.ResumeCharacterStatus(status, rewind.type);
            else
                character.NotifyContinue(force: false, rewind.type, JudgeReason.None);
        }
    }
}
