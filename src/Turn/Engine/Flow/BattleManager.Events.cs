/*
 * Carries events from the display and the player into the battle. The first SendEvent acts at once
 * and reads its argument from the general fields of the message; the second starts Execute as a
 * routine beside the battle and marks the command complete at its end. Menu events stop time and
 * let it go on again, and the skill menu can also push a preview of the turn order, which closing
 * it pops.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>What the presentation and the player tell the battle.</summary>
public partial class BattleManager
{
    public void SendEvent(BattleProxyEventType eventType, EventMessageData message = default)
    {
        switch (eventType)
        {
            case BattleProxyEventType.ForceChangeBattleScene: ForceBattleEnd((NextSceneControllType)message.longValue); break;
            case BattleProxyEventType.TargetChanged: SetTarget(InputPlayerHandle, message.Handle); break;
            case BattleProxyEventType.AutoModeChanged: SetAutoMode((AutoMode)message.longValue); break;
            case BattleProxyEventType.SpeedModeChanged: SetBattleSpeed((SpeedMode)message.longValue); break;
            case BattleProxyEventType.ReversalUse: StartReversal(forceStart: message.IsOn); break;
            case BattleProxyEventType.ShowSkillInfo:
                // With longValue2 at 1, longValue holds the button whose effect on the order is
                // tried out. With another value the menu only pauses.
                if (message.longValue2 == 1)
                    PredictOrderUI((DTBattleButtonType)message.longValue);
                BattlePauseForMenu();
                break;
            case BattleProxyEventType.HideSKillInfo:
                BattleResumeForMenu();
                ShowHud(BattleUIEventType.UpdateOrderUI, new BattleUIOrderCommand { changeType = OrderChangeType.PreviewPop });
                break;
            case BattleProxyEventType.ShowBuffInfo or BattleProxyEventType.ShowGiveup: BattlePauseForMenu(); break;
            case BattleProxyEventType.HideBuffInfo or BattleProxyEventType.HideGiveup: BattleResumeForMenu(); break;
            case BattleProxyEventType.Retire: Retire(); break;
            case BattleProxyEventType.Continue: Continue(); break;
            case BattleProxyEventType.Calmivorn: Calmivorn(); break;
            case BattleProxyEventType.CalmivornEnd: CalmivornEnd(); break;
        }
    }

    /// <summary>The command is complete once the battle has done what it asks.</summary>
    public void SendEvent(BattleProxyEventType eventType, BattlePlayCommand command) => StartBeside(Execute(eventType, command));

    IEnumerator Execute(BattleProxyEventType eventType, BattlePlayCommand command)
    {
        // Only a revival takes time here; another event completes its command without waiting.
        if (eventType == BattleProxyEventType.ContinueRevive)
            yield return ContinueRevive();
        command.IsEventComplete = true;
    }

    void StartReversal(bool forceStart)
    {
        // A forced start is excused from the input phase alone: the reversal must still be usable.
        if (!reversalManager.CanUseReversalMode() || (CurrentMode != Mode.PlayerInputWait && !forceStart))
            return;
        reversalManager.StartMode(Actor);
        // Starting may leave the mode inactive, so it is asked again before music, display and log
        // announce it.
        if (!reversalManager.IsActive())
            return;
        Presentation.PlayReversalMusic();
        characterManager.StartReversalMode();
        UpdateReversalUI();
        UpdateReversalTextUI();
        UpdateOrderUI();
        UpdateBattleUISkillButtonInfo(Actor);
        battleLogManager.AddLog(BattleLogType.UseReversal, Actor);
    }

    public void BattlePauseForMenu()
    {
        TimeManager.TimeScale = 0;
        Presentation.PauseForMenu(true);
    }

    public void BattleResumeForMenu()
    {
        Presentation.PauseForMenu(false);
        // The pause keeps no record of the scale it overwrites, so the speed is set anew instead
        // of put back.
        ResetBattleSpeed();
    }
}
