/*
 * Passes a battle's events to its display and to the field of figures. SetBattleUIManager finds
 * the display when an area's scenes are there, and Clean lets it go; until then battleUIManager is
 * null. Plain data events are acted on at once or dropped. Command events are also marked
 * complete: PushEvent does it straight away if there is nothing to wait for, and otherwise starts
 * a routine that ends the command when the display or the camera is through.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>
/// The way to the battle's display. Whoever waits for a command never waits in vain: without a display, or for an event that the
/// display doesn't know, it is complete at once.
/// </summary>
public class BattleUIManager : HostedSingleton<BattleUIManager>
{
    /// <summary>What other screens may know of the running area.</summary>
    public sealed record PublicInfo(int areaIdx = 0, string goalPurposeTextLabel = "");

    /// <summary>
    /// The record is replaced, not changed, so a reader who holds an old one keeps its values.
    /// </summary>
    public PublicInfo CommonPublicInfo { get; private set; } = new();

    /// <summary>The display of the battle's screen; null while there is none.</summary>
    public BaseBattleUIManager? battleUIManager { get; private set; }

    /// <summary>The figures sign up here while they are there.</summary>
    public IBattleField Field { get; set; } = new EmptyField();

    /// <summary>The figures leave for good.</summary>
    public void EndField()
    {
        // The skill scene is broken off while the field still exists. After Dispose an EmptyField
        // takes its place, so the calls to Field below need no null check.
        SpecialSkillScene.BreakOff();
        Field.Dispose();
        Field = new EmptyField();
    }

    protected override string GetObjectName() => "BattleUIManager";

    /// <summary>An area's scenes have come: finds its display.</summary>
    public void SetBattleUIManager()
    {
        // Without the object or its component this stays null, and events are handled as without a
        // display. The public info starts anew with each area.
        battleUIManager = Scenes.FindObject("BattleUIController")?.Get<BaseBattleUIManager>();
        CommonPublicInfo = new();
    }

    /// <summary>The display goes.</summary>
    public void Clean()
    {
        // Only the display is let go here; the field stays until EndField.
        battleUIManager = null;
        CommonPublicInfo = new();
    }

    public void PushEvent(BattleUIEventType type, EventMessageData data)
    {
        // The check stands before the switch, so the events meant for Field need a display too.
        if (battleUIManager is not { } hud)
            return;
        // What longValue and longValue2 hold depends on the event type: below they are cast to a
        // team, a handle's id, an affinity, a countdown or a show mode.
        var (handle, isOn) = (data.Handle, data.IsOn);
        switch (type)
        {
            case BattleUIEventType.CurrentActCursorShow:
                hud.teams.UpdataCurrentTargetTeamUI((TeamType)data.longValue, new() { Id = (int)data.longValue2 });
                break;
            case BattleUIEventType.TargetCursorShow:
                // Some events need a subclass of the message data. Type and class have to match at
                // the sender, since a wrong pair throws at the cast.
                var aim = (AimInfo)data;
                hud.teams.TargetCursorShow(isOn, aim.Target, aim.Affinity);
                break;
            case BattleUIEventType.ResetAreaStart: hud.ResetOnAreaStart(); break;
            case BattleUIEventType.ReversalUseUpdate: hud.reversal.UpdateReversal(isOn); break;
            case BattleUIEventType.OverkillUpdate: hud.reversal.UpdateOverKill(isOn); break;
            case BattleUIEventType.UpdateCharaAffinity:
                // A handle without a team controller is passed over.
                hud.teams.GetTeamController(handle)?.UpdateAffinity((StatueTypeAffinity)data.longValue2);
                break;
            case BattleUIEventType.HideAffinity: hud.teams.GetTeamController(handle)?.HideAffinity(); break;
            // The change came in as an event, so it isn't sent on to the battle proxy again.
            case BattleUIEventType.AutoModeUpdate: hud.SetAutoMode(isOn ? AutoMode.On : AutoMode.Off, sendEventToBattleProxy: false); break;
            case BattleUIEventType.ShowDamage:
                var damage = (ShownDamage)data;
                hud.teams.ShowDamage(damage.Target, damage.Sum, damage.Damage, damage.Attribute);
                break;
            case BattleUIEventType.ShowTurnMaxDamage:
                var all = (TeamDamage)data;
                hud.banners.ShowTurnMaxDamageInfo(all.Team, all.Sum, all.Targets);
                break;
            case BattleUIEventType.SetChainInfo:
                var chain = (ChainInfo)data;
                hud.banners.UpdateChainInfo(chain.Count, chain.Rate, chain.IsGiven);
                break;
            case BattleUIEventType.SetAndShowChainInfo: hud.banners.ShowChainInfo(); break;
            case BattleUIEventType.ShowChainInfo: hud.banners.ShowChainInfo(isOn); break;
            case BattleUIEventType.ShowCountDown: hud.teams.GetTeamController(handle)?.UpdateCountDown((int)data.longValue2); break;
            case BattleUIEventType.InitMapSetting: Field.UpdateSettings(); break;
            case BattleUIEventType.InitSetting: hud.InitSetting(); break;
            case BattleUIEventType.ShowUI: hud.SetShowMode((ShowMode)data.longValue); break;
            // The end of a cut scene sets SkillErase, not the mode from before it; another mode
            // has to come with ShowUI.
            case BattleUIEventType.ShowCutScene: hud.SetShowMode(isOn ? ShowMode.EraseAll : ShowMode.SkillErase); break;
            case BattleUIEventType.ForceCancelInputWait: hud.commands.ForceCancelInpuWait(); break;
            case BattleUIEventType.HideTouchEventUI: hud.HideTouchEventUI(); break;
            // Two event types share one case, and the comparison turns them into true for show and
            // false for hide.
            case BattleUIEventType.ShowMap or BattleUIEventType.HideMap: Field.MapShow(type == BattleUIEventType.ShowMap); break;
            case BattleUIEventType.ShowActionObj or BattleUIEventType.HideActionObj:
                Field.ShowActionObject(type == BattleUIEventType.ShowActionObj);
                break;
        }
    }

    public void PushEvent(BattleUIEventType type, CustomEventMessageData command)
    {
        // A null routine means that nothing is left to wait for. Otherwise command.Use is read now
        // and given to End later, so that End is told which use of the command is over.
        var routine = battleUIManager is { } hud ? Receive(hud, type, command) : WithoutDisplay(command);
        if (routine is null)
            command.IsEventComplete = true;
        else
            HostComponent.Start(completing.With((routine, command, command.Use)));
    }

    /// <summary>The player's command is asked for again and again: not within one frame.</summary>
    static IEnumerator? WithoutDisplay(CustomEventMessageData command) => command is BattleUIInputCommand ? NextFrame() : null;

    static IEnumerator NextFrame()
    {
        yield return null;
    }

    /// <summary>What the command takes its time for; null when it is done.</summary>
    IEnumerator? Receive(BaseBattleUIManager hud, BattleUIEventType type, CustomEventMessageData command)
    {
        // Some cases also check the event type. A command that no case takes reaches the null at
        // the end: it changes nothing, but whoever waits for it goes on.
        switch (command)
        {
            // Only the camera and the input command return a routine and so take time; the other
            // cases count as done when their call returns.
            case BattleCameraCommand camera: return Field.CameraSet(camera);
            case BattleUIInputCommand input: return hud.commands.WaitCommandInput(input.touchCallbackFunc);
            case BattleUICommonCommand common:
                // The record is only renewed if the area or the label differs, while the display
                // gets the update each time.
                if ((common.areaIdx, common.goalPurposeTextLabel) != (CommonPublicInfo.areaIdx, CommonPublicInfo.goalPurposeTextLabel))
                    CommonPublicInfo = new(common.areaIdx, common.goalPurposeTextLabel);
                hud.UpdateCommonUIInfo(common);
                break;
            case BattleUISkillUICommand skills: hud.commands.UpdateSkillButton(skills.skillButtonInfoList); break;
            case BattleUIReversal reversal: hud.reversal.UpdateReversalUI(reversal); break;
            case BattleUITeamCommand member when type == BattleUIEventType.UpdateCharacter: hud.teams.UpdateTeamController(member); break;
            case BattleUIOrderCommand order: hud.UpdateCharaOrderUI(order); break;
            case BattleUIActionStatueName acting: hud.commands.UpdateActionStatueName(acting.actionStatueName); break;
            case BattleUIShowBuffCommand buff: hud.teams.ShowBuff(buff.handle, buff.characterAffectBuff); break;
            // The command is complete as soon as Run returns, so its completion doesn't tell that
            // the scene is over.
            case BattleUISpSkillEventCommad scene: SpecialSkillScene.Run(hud, scene); break;
            case BattleUICutCommand cut: BaseBattleUIManager.ShowBossCut(cut.showNameLabel); break;
            // Completes once the touch display is set up; the touch itself is told through the
            // callback.
            case BattleUIEventCommand touch: hud.ShowTouchEventUI(touch.onClickEventFunc); break;
            case BattleUICommand left when type == BattleUIEventType.RemoveCharacter: hud.teams.RemoveTeamController(left.handle); break;
            case BattleUICommand strong when type == BattleUIEventType.ShowBuffResist:
                hud.teams.ShowWords(strong.handle, "Battle_Resisted");
                break;
        }
        return null;
    }

    readonly Steps<(IEnumerator Routine, CustomEventMessageData Command, int Use)> completing = new(Complete, atOnce: 2);

    /// <summary>
    /// Waits for the routine and then ends the command. End stands in the finally block because a
    /// routine that is broken off would otherwise leave its caller waiting.
    /// </summary>
    static IEnumerable Complete(Given<(IEnumerator Routine, CustomEventMessageData Command, int Use)> given)
    {
        var (routine, command, use) = given.Value;
        try
        {
            yield return routine;
        }
        finally
        {
            command.End(use); // also when the display goes in the middle of it
        }
    }
}
