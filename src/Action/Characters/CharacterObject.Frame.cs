/*
 * Leads a battle character through its frames and through the events of the battle. OnFrame sees
 * to pause and stopped time first, and goes on to target, pair distance, countdowns and the rush
 * only if nothing is paused; OnFrameEnd reports what was recovered and settles it. Pause and
 * frozen time are kept as states and sent to the scene object as messages only when they change.
 * Battle events are heard from OnCreate until OnDestroyed.
 */
using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov;

// What happens to it in each frame, before its action set goes on.
public partial class CharacterObject
{
    bool isPaused, isListening;
    int recovered;

    /// <summary>
    /// What is registered here has to be removed in OnDestroyed, or the manager would go on calling
    /// a character that is gone.
    /// </summary>
    protected override void OnCreate() => BattleManager.Instance?.RegistBattleEvent(heard);

    protected override void OnDestroyed()
    {
        BattleManager.Instance?.RemoveBattleEvent(heard);
        base.OnDestroyed();
    }

    /// <summary>Waiting members hear it too.</summary>
    void OnBattleEvent(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        switch (eventType)
        {
            case BattleEventType.Disappeared when target is not null: SkillCharacterHandles.Remove(target.Handle); break;
            // Counted by everyone on the same side as the one called, not just by whoever called.
            case BattleEventType.ChangeAssistTeamUnit when target is CharacterObject called && called.Side == Side: AssistUseCount++; break;
            case BattleEventType.BeginKivakiMode when KivakiMode: OnKivakiModeBegin(); break;
            // It is the parent's wound that counts here, not its own.
            case BattleEventType.Damage when GrudgeEnergy is not null && target?.Handle == ParentCharacterHandle:
                GrudgeEnergy.Suffer();
                break;
            case BattleEventType.EndKivakiMode when IsPlayerControlMainCharacter: RushBonds.OnEnd(this); break;
            case BattleEventType.OnStageEnd: OnStageEnd(); break;
        }
    }

    /// <summary>The rush begins with a free breath, and for some with all their skills.</summary>
    void OnKivakiModeBegin()
    {
        if (status.IsKivakiAffectEnable(KivakiAffectType.SkillStatusChange | KivakiAffectType.SpSkillStatusChange))
            status.RefillCoolTimes();
        Get<AttackReceiver>()?.StartTimerInvincible(GameConst.KivakiInvincibleSec);
        // The free breath above is given to waiting members and to the figure beside it too; only
        // a main character on the field pushes others away.
        if (Object.Active && IsMainCharacter)
            PushOut();
    }

    void OnStageEnd()
    {
        status.ShowFearSign(false);
        MagneticForce.Clear();
        Affect.RemoveAllBuffs();
        DisposeSkillCreateCharacter();
        ObjectMessage.SendMessage(ObjectMessage.Type.StopMotionFrameEvent, Object);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Listen();
        ObjectMessage.SendMessage(ObjectMessage.Type.CharacterObjectStartDone, Object);
    }

    void Listen()
    {
        // A second subscription would make each animation start and each touch count twice.
        if (isListening)
            return;
        isListening = true;
        Get<AnimatorController>()?.OnAnimationBegin += OnAnimationBegin;
        Get<Body>()?.Touched += OnTouched;
    }

    protected override void OnFrame()
    {
        UpdatePause();
        bool isHeld = PauseManager.Instance.IsPause;
        // In a pause while time is stopped, the frozen state is left as it is. In a pause with
        // time running again, it is still updated, so nobody stays frozen until the pause ends.
        if (!isHeld || !BattleManager.Instance.timeStopManager.TimeStopRunning) // whom the last blow met in stopped time falls, too
            UpdateTimeStop();
        if (isHeld)
            return;
        UpdateTarget();
        CheckPairDistance();
        CountDown();
        if (Pad is { PushKivakiMode: true } && !UsableStatue && IsPlayerControlMainCharacter)
            BattleManager.Instance.kivakiModeManager.TryBeginKivakiMode();
    }

    void UpdatePause()
    {
        // Who plays in the special skill's scene must go on moving during that skill's pause; only
        // the menu stops him.
        var causes = SpecialSkillSceneCharacter ? PauseType.BattleMenuPause : PauseType.BattleMenuPause | PauseType.BattleSpecialSkillPause;
        bool isOn = PauseManager.Instance.IsPauseType(causes);
        if (isOn == isPaused)
            return;
        isPaused = isOn;
        ObjectMessage.SendMessage(isOn ? ObjectMessage.Type.BeginPause : ObjectMessage.Type.EndPause, Object);
    }

    /// <summary>It stands still as long as another stops time, unless it breaks free.</summary>
    void UpdateTimeStop()
    {
        var stop = BattleManager.Instance.timeStopManager;
        bool isFree = ActionController?.CheckCurrentActionSetOption(ActionSetOption.ReverseTimeStop) == true;
        bool isFrozen = stop.TimeStopRunning && !isFree && !stop.IsTimeStopperCharacter(this);
        // Compared with the status, so that a stop of many frames sends one message at its
        // beginning and one at its end.
        if (isFrozen != status.IsTimeStop())
            SetFrozen(isFrozen, TimeStopStatusRemoveType.Default);
    }

    void SetFrozen(bool isFrozen, TimeStopStatusRemoveType type)
    {
        status.SetTimeStop(isFrozen);
        if (isFrozen)
            ObjectMessage.SendMessage(ObjectMessage.Type.TimeStopStatusReceived, Object);
        else
            ObjectMessage.SendMessage(ObjectMessage.Type.TimeStopStatusRemoved, Object, type);
    }

    protected override void OnFrameEnd()
    {
        // Stands before the pause test, so recovery is reported in a pause as well; the reset
        // after it keeps the same amount from being reported again.
        if (recovered > 0)
            BattleManager.Instance.PushEvent(BattleEventType.Recover, this, recovered);
        recovered = 0;
        if (!PauseManager.Instance.IsPause)
            Settle();
        // Exactly on a limit is still inside. Beyond it the event is pushed again each frame until
        // the character is back.
        if (Position.Y is > GameConst.StageLimitTop or < GameConst.StageLimitBottom)
            BattleManager.Instance.PushEvent(BattleEventType.MoveToSafePosition, this);
    }
}
