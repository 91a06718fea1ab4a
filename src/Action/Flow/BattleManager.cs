/*
 * Holds what a battle shares and keeps it going: OnFrame updates the sides and then the counting
 * managers. PushEvent calls the registered listeners one after another, so fighters and others
 * hear of things without knowing each other. What the battle has brought lies in one Tally, which
 * can be stored and replaced as a whole; the lists and the log here only look into it. Init
 * readies the managers and ends with Clear, which also empties everything for another battle.
 */
using System.Numerics;

namespace Qov;

/// <summary>What all parts of the action battle have in common: its mode, its events, and the managers that count while it runs.</summary>
public partial class BattleManager : BaseSingleton<BattleManager>
{
    public enum BattleMode { None, Vorlan, PVP, GVG }

    public enum Mode { None, Battle, SpecialSkill, InIntroduce, InEvent, InBattleEvent, EndBattle, Load }

    public enum BattleEventType
    {
        Spawn, Dead, Disappeared, Damage, Recover, PlayerChangeRequest, BeginKivakiMode, EndKivakiMode, BeginBeatCombo, EndBeatCombo,
        GainBeatComboPoint,
        AbnormalStatusUpdate, OnStageStart, OnStageEnd, OnSpSkillSceneSkipEnable, OnSpSkillSceneSkipDisable, MoveToSafePosition,
        AreaAllEnemyDead,
        ChangeAssistTeamUnit, BeginReversableTimeStop, ChangeBattleRestTime, StickChange, AttackTrigger, AttackHold, Skill1Trigger,
        Skill1Hold, Skill2Trigger, Skill2Hold,
        MindSkillTrigger, MindSkillHold, SPSkill1Trigger, SPSkill1Hold, SPSkill2Trigger, SPSkill2Hold, MindSPSkillTrigger, MindSPSkillHold,
        KivakiTrigger,
        SupportSkillTrigger, UnitChangeTrigger, UnitChangeTriggerForUI, GetDropItemEffectEnd, SystemOptionChanged, Continue,
        AssistSkillTrigger,
        PredictMindInit, PredictMindIn, PredictMindOut, DebugFrameEventDataReload,
    }

    /// <summary>What the two numbers mean belongs to the event.</summary>
    public delegate void BattleEvent(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2);

    /// <summary>The stick, as it was pushed last. One record, written anew in each frame.</summary>
    public sealed class StickChangeEventData
    {
        /// <summary>
        /// The next push overwrites this record, so a listener who needs a value later has to copy
        /// it.
        /// </summary>
        public Vector2 stickDir { get; internal set; }
        public Vector2 stickFlickVelocity { get; internal set; }
        public float stickStrength { get; internal set; }
        public bool stickTouchDown { get; internal set; }
    }

    readonly BattleListeners listeners = new();

    public BattleMode battleMode { get; set; }
    public bool vsMode => battleMode is BattleMode.PVP or BattleMode.GVG;
    public bool AutoMode { get; set; }
    public int continueCount { get; set; }
    public string? mapId { get; private set; }
    public AreaMapTimeType mapTimeType { get; private set; }
    public StickChangeEventData stickChangeEventData { get; } = new();

    public BattleInfo battleInfo { get; } = new();
    public BeatComboManager beatComboManager { get; } = new();
    public KivakiModeManager kivakiModeManager { get; } = new();
    public TimeStopManager timeStopManager { get; } = new();
    public CharacterStatusManager characterStatusManager { get; } = new();

    /// <summary>
    /// ExpectDefeats fills it and AddDefeatEnemyInfo takes from it. What was taken belongs to the
    /// tally and doesn't come back.
    /// </summary>
    readonly Stack<DefeatEnemyInfo> unusedDefeats = [];

    /// <summary>
    /// BattleBackup.Load puts the stored one in its place.
    /// </summary>
    public BattleTally Tally { get; set; } = new();
    /// <summary>
    /// Read from the current tally at each call. A list that somebody keeps is the old one after
    /// Clear or a load.
    /// </summary>
    public List<DropResultInfo> getDropItemInfo => Tally.dropInfoList;
    public List<DefeatEnemyInfo> defeatStatueList => Tally.defeatEnemyInfoList;
    public BattleLogManager battleLog => Tally.battleLog;

    public override void Init()
    {
        beatComboManager.Init();
        kivakiModeManager.Init();
        timeStopManager.Init();
        Clear();
    }

    /// <summary>The sides first: everybody else reads this frame's.</summary>
    public override void OnFrame()
    {
        battleInfo.Update();
        beatComboManager.Update();
        kivakiModeManager.Update();
        timeStopManager.Update();
        characterStatusManager.Update();
    }

    /// <summary>Who listens goes on listening.</summary>
    public void Clear()
    {
        battleMode = BattleMode.None;
        // A special skill that still waits for its turn finds no battle here and gives up.
        mode = Mode.None;
        // Otherwise a scene half opened would go on into the next battle.
        BreakOffSpecialSkill();
        battleInfo.Clear();
        // A new one instead of emptied lists: whoever still holds the old tally keeps its
        // contents.
        Tally = new();
        // A rewind without a record leads back to the beginning.
        battleBackup = null;
        beatComboManager.Clear();
        kivakiModeManager.Clear();
        timeStopManager.Clear();
        AutoMode = false;
        // The mission NoContinue asks for exactly this 0.
        continueCount = 0;
        SetMapInfo(null, AreaMapTimeType.Day);
    }

    public void SetMapInfo(string? map, AreaMapTimeType timeType)
    {
        mapId = map;
        mapTimeType = timeType;
    }

    /// <summary>
    /// Who registers twice hears everything twice, and each removal takes out one entry, the
    /// latest.
    /// </summary>
    public void RegistBattleEvent(BattleEvent listener) => listeners.Add(listener);
    /// <summary>
    /// Does nothing for a listener who isn't registered, and may be called from within an event.
    /// </summary>
    public void RemoveBattleEvent(BattleEvent listener) => listeners.Remove(listener);

    /// <summary>All listeners have heard it when this returns. Who joins or leaves meanwhile does so for the next one.</summary>
    public void PushEvent(BattleEventType eventType, QovObject? targetObj = null, float arg1 = 0, float arg2 = 0) =>
        listeners.Tell(eventType, targetObj, arg1, arg2);

    /// <summary>
    /// The event itself carries no target and no numbers. The record is written first, and
    /// listeners read it from stickChangeEventData.
    /// </summary>
    public void PushStickChangeEvent(Vector2 stickDir, Vector2 stickFlickVelocity, float stickStrength, bool stickTouchDown)
    {
        var stick = stickChangeEventData;
        stick.stickDir = stickDir;
        stick.stickFlickVelocity = stickFlickVelocity;
        stick.stickStrength = stickStrength;
        stick.stickTouchDown = stickTouchDown;
        PushEvent(BattleEventType.StickChange);
    }

    /// <summary>
    /// With isAdd a 1 on top of a logged 2 gives 3; without it the value becomes 1.
    /// </summary>
    public void SendLog(BattleLogManager.LogType logType, int num, bool isAdd) => battleLog.SendLog(logType, num, isAdd);

    public void AddDropItem(DropResultInfo drop) => getDropItemInfo.Add(drop);

    /// <summary>So many kinds of enemies may fall without more memory.</summary>
    public void ExpectDefeats(int kinds)
    {
        // Fills up to the number and doesn't add it: with 3 unused and 5 expected, 2 are made.
        while (unusedDefeats.Count < kinds)
            unusedDefeats.Push(new());
    }

    public void AddDefeatEnemyInfo(string statueId)
    {
        // One entry for each statue id: the third fall of the same kind makes its count 3 and the
        // list no longer.
        foreach (var enemy in defeatStatueList)
            if (enemy.statueId == statueId)
            {
                enemy.count++;
                return;
            }
        // If more kinds fall than were expected, a new record is made. A used one needs no
        // clearing, since both fields are set here.
        var first = unusedDefeats.TryPop(out var unused) ? unused : new();
        first.statueId = statueId;
        first.count = 1;
        defeatStatueList.Add(first);
    }
}
