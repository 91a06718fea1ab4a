/*
 * Holds the state that the parts of an action battle share, and passes events between them.
 * Listeners register a delegate, and PushEvent calls them directly, before it returns to the
 * sender. The current mode, the last stick input and the counting managers are read from the
 * shared instance instead of being sent along. Each frame OnFrame advances the character statuses.
 */
using System.Numerics;

namespace Qov;

/// <summary>What all parts of the action battle have in common: its mode, its events, and the managers that count while it runs.</summary>
public class BattleManager : BaseSingleton<BattleManager>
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

    /// <summary>The stick, as it was pushed last.</summary>
    public sealed record StickChangeEventData(Vector2 stickDir, Vector2 stickFlickVelocity, float stickStrength, bool stickTouchDown);

    /// <summary>
    /// Null while nobody listens, which PushEvent allows for. Listeners are called in the order in
    /// which they registered, and an exception in one keeps the later ones from hearing the event.
    /// </summary>
    event BattleEvent? battleEvent;

    public BattleMode battleMode { get; set; }
    public Mode mode { get; private set; }
    public bool vsMode => battleMode is BattleMode.PVP or BattleMode.GVG;
    public bool AutoMode { get; set; }
    public int continueCount { get; set; }
    /// <summary>
    /// Starts with zeros instead of null, so it can be read before the stick has ever moved.
    /// </summary>
    public StickChangeEventData stickChangeEventData { get; private set; } = new(default, default, 0, false);

    public BattleLogManager battleLog { get; } = new();
    public BeatComboManager beatComboManager { get; } = new();
    public KivakiModeManager kivakiModeManager { get; } = new();
    public TimeStopManager timeStopManager { get; } = new();
    public CharacterStatusManager characterStatusManager { get; } = new();

    /// <summary>
    /// A listener added twice hears each event twice, and one RemoveBattleEvent takes off one of
    /// the two. Whoever registers must also remove itself when it goes, or the event keeps it in
    /// memory and goes on calling it.
    /// </summary>
    public void RegistBattleEvent(BattleEvent listener) => battleEvent += listener;
    public void RemoveBattleEvent(BattleEvent listener) => battleEvent -= listener;

    /// <summary>All listeners have heard it when this returns.</summary>
    public void PushEvent(BattleEventType eventType, QovObject? targetObj = null, float arg1 = 0, float arg2 = 0) =>
        battleEvent?.Invoke(eventType, targetObj, arg1, arg2);

    public void PushStickChangeEvent(Vector2 stickDir, Vector2 stickFlickVelocity, float stickStrength, bool stickTouchDown)
    {
        // Stored before the event goes out, because the event itself carries no stick data: a
        // listener that reads stickChangeEventData would otherwise find the previous push.
        stickChangeEventData = new(stickDir, stickFlickVelocity, stickStrength, stickTouchDown);
        PushEvent(BattleEventType.StickChange);
    }

    /// <summary>
    /// Pushes no event, so whoever depends on the mode has to read it.
    /// </summary>
    public void ChangeMode(Mode next) => mode = next;

    public override void OnFrame() => characterStatusManager.Update();

    public void SendLog(BattleLogManager.LogType logType, int num, bool isAdd) => battleLog.SendLog(logType, num, isAdd);
}
