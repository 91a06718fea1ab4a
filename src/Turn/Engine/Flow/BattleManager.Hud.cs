/*
 * Tells the display how the battle stands, by ShowHud for panels and cursors and by Show for the
 * characters. Many messages are objects kept in fields and filled again for each call, so a value
 * that isn't set anew is still the one from the call before. BeginInput and EndInput enclose the
 * player's choice of a command. The coming turns are found by playing a forecast of the gauges
 * forward: UpdateOrderUI and PredictOrderUI fetch one each and give it to ShowOrder, which uses it
 * up.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>What the display is told.</summary>
public partial class BattleManager
{
    /// <summary>
    /// Stands in for the rest after a skill when PredictOrderUI finds no character for the actor.
    /// </summary>
    const int DefaultSkillWait = 50;
    /// <summary>
    /// In force only while a command is chosen: BeginInput sets it, and EndInput goes back to 0.
    /// </summary>
    const float TouchColliderSize = 0.35f;

    // What is told in each turn serves again in the next

    readonly BattleUICommonCommand common = new();
    readonly BattleUIActionStatueName acting = new();
    readonly BattleUIReversal comeback = new();
    readonly BattleUITeamCommand shown = new();
    readonly BattleUIShowBuffCommand told = new();
    readonly BattleUICommand resisted = new();
    /// <summary>
    /// Has room for the whole range of buttons from the start, so refilling it doesn't make the
    /// list grow.
    /// </summary>
    readonly BattleUISkillUICommand buttons = new() { skillButtonInfoList = new((int)DTBattleButtonType.Num) };
    readonly ActionSetCommand atRest = new();
    readonly CharacterShowCommand showing = new();
    readonly CommandSelectCharacterCommand selecting = new();

    /// <summary>Each new order takes the place of the last one, and who has appeared in it how often.</summary>
    readonly BattleUIOrderCommand orderCommand = new();
    /// <summary>
    /// ShowOrder clears it first, as the shown order and the preview both count in it.
    /// </summary>
    readonly Dictionary<ObjectHandle, int> appearances = new(MostInBattle);

    /// <summary>
    /// The mode must allow aiming before this is called, as AskPlayer sees to, or SetTarget returns
    /// without doing anything. The default target comes first for the same reason: SetTarget
    /// refuses one who is out of reach.
    /// </summary>
    void BeginInput(ObjectHandle handle)
    {
        SetCharacterColliderSize(TouchColliderSize);
        UpdateDefaultTarget();
        SetTarget(handle, TargetHandle);
        UpdateOrderUI();
        UpdateBattleUISkillButtonInfo(handle);
        SetBattleUIMode(ShowMode.ShowAll);
        UpdateCharacterCommandSelectEffect(handle, true);
        UpdateActionStatueName(handle);
        UpdateAllTeamUI(TeamType.Player);
        UpdateTeamAffinityUI(TeamType.Enemy);
        PlayAtRest(handle, GameConst.BattleDtFocusActionName);
    }

    /// <summary>Nobody waits for its end.</summary>
    void PlayAtRest(ObjectHandle handle, HashString actionSet)
    {
        // One command is enough because of that: a second call may take it over while the first
        // action still plays.
        atRest.Begin(handle);
        atRest.ActionSet = actionSet;
        Show(CharacterProxyEventType.ActCharacter, atRest);
    }

    void EndInput(ObjectHandle handle)
    {
        // Goes out without an aim, unlike the one that SetTarget sends.
        ShowHud(BattleUIEventType.TargetCursorShow);
        UpdateFormationCharaShow(TeamType.Player);
        UpdateCharacterCommandSelectEffect(handle, false);
        SetCharacterColliderSize(0);
    }

    void UpdateTurnStartBattleUI()
    {
        common.areaTurnNum = Blackboard.CurrentAreaTurnNum;
        common.stageTurnNum = Blackboard.TotalTurnNum;
        common.restTurnNum = Blackboard.RestTurnNum;
        common.getItemNum = Blackboard.DropItemList.Count;
        // The command still holds the last sum, so counting starts from zero. Only drop entries of
        // the old turn's log add to it: drops with the values 2 and 1 among other entries make 3.
        common.addItemNum = 0;
        foreach (var entry in battleLogManager.GetOldTurnLogList().battleLogList)
            common.addItemNum += entry.logType == BattleLogType.GetEnemyDropItem ? (int)entry.value : 0;
        common.areaIdx = battleSceneController.currentAreaIdx;
        common.areaMaxNum = data.GetAreaNum();
        common.goalPurposeTextLabel = data.GetGoalPurposeText(battleSceneController.currentAreaIdx);
        ShowHud(BattleUIEventType.CommonInfoUpdate, common);
        UpdateActionStatueName(Actor);
        UpdateReversalUI();
        UpdateReversalTextUI();
        ShowHud(BattleUIEventType.OverkillUpdate, battleState == BattleState.OverKill);
        UpdateAllTeamUI(TeamType.Player);
        UpdateAllTeamUI(TeamType.Enemy);
        ShowHud(BattleUIEventType.ShowChainInfo);
    }

    void UpdateActionStatueName(ObjectHandle handle)
    {
        // Whoever is in no team gets a blank name, or the name of the one before him would stay.
        acting.actionStatueName = teamManager.GetTeamCharacterInfo(handle)?.statueInfo.name ?? "";
        ShowHud(BattleUIEventType.UpdateActionStatueName, acting);
    }

    void UpdateReversalUI()
    {
        comeback.reversalGauge = reversalManager.GetGaugePercent();
        comeback.canUseReversal = reversalManager.CanUseReversalMode();
        comeback.restReversalTurn = reversalManager.GetActiveTurn();
        ShowHud(BattleUIEventType.ReversalUpdate, comeback);
    }

    void UpdateReversalTextUI() => ShowHud(BattleUIEventType.ReversalUseUpdate, reversalManager.IsActive());

    void UpdateChainUI() => ShowHud(BattleUIEventType.SetChainInfo,
        new ChainInfo(Blackboard.CurrentChainNum, Blackboard.CurrentChainRate, Blackboard.isOverrideChainRate));

    void UpdateCurrentActCharacterUI(TeamType teamType, ObjectHandle handle, ObjectHandle targetHandle)
    {
        bool isPlayer = teamType == TeamType.Player;
        // The first number tells the two apart, 1 for who acts and 2 for his target. In a turn
        // that isn't the player's both carry the id 0, so that neither keeps pointing at somebody
        // from an earlier turn.
        ShowHud(BattleUIEventType.CurrentActCursorShow, new EventMessageData(1, isPlayer ? handle.Id : 0));
        ShowHud(BattleUIEventType.CurrentActCursorShow, new EventMessageData(2, isPlayer ? targetHandle.Id : 0));
    }

    void UpdateTeamAffinityUI(TeamType teamType)
    {
        // Affinity is measured from whoever acts, so without him there is nothing to compare and
        // the display stays as it is.
        if (GetCharacter(Actor) is not { } actor)
            return;
        foreach (var member in teamManager.Members(teamType))
        {
            if (GetCharacter(member.handle) is not { } character)
                continue;
            var affinity = actor.Status.GetStatueAffinity(character.Status.StatueType);
            // Only a normal death hides the mark; with another timing of death it is still
            // updated.
            if (member.TeamCharacterState.DeadTiming == DTBattleDeadTiming.NormalDead)
                ShowHud(BattleUIEventType.HideAffinity, member.handle);
            else
                ShowHud(BattleUIEventType.UpdateCharaAffinity, new EventMessageData(member.handle.Id, (long)affinity));
        }
    }

    void HideTeamAffinityUI(TeamType teamType)
    {
        foreach (var member in teamManager.Members(teamType))
            ShowHud(BattleUIEventType.HideAffinity, member.handle);
    }

    void UpdateCharacterCommandSelectEffect(ObjectHandle handle, bool show)
    {
        selecting.handle = handle;
        selecting.enableFlag = show;
        Show(CharacterProxyEventType.CommandSelectCharacter, selecting);
    }

    /// <summary>Somebody has a new buff: in words.</summary>
    internal void ShowBuffText(Character character, CharacterAffectBuff buff)
    {
        told.handle = character.Handle;
        told.characterAffectBuff = buff;
        told.characterAffectGroup = character.Affects;
        ShowHud(BattleUIEventType.ShowBuffText, told);
    }

    internal void ShowBuffResist(ObjectHandle handle)
    {
        resisted.handle = handle;
        ShowHud(BattleUIEventType.ShowBuffResist, resisted);
    }

    public void SetBattleUIMode(ShowMode mode) => ShowHud(BattleUIEventType.ShowUI, new EventMessageData((long)mode));

    /// <summary>
    /// Goes to no handle in particular, and sets notEffectDraw, which ShowCharacter leaves off.
    /// </summary>
    public void ShowAllCharacter(bool show, CharacterAttribute attribute = CharacterAttribute.None) =>
        Show(CharacterProxyEventType.AllCharaShow, default, show, attribute, notEffectDraw: true);

    public void ShowCharacter(ObjectHandle handle, bool show) => Show(CharacterProxyEventType.CharaShow, handle, show);

    /// <param name="handle">Him alone, or all but him: the event says it.</param>
    internal void Show(CharacterProxyEventType type, ObjectHandle handle, bool show, CharacterAttribute attribute = CharacterAttribute.None,
        bool notEffectDraw = false)
    {
        // All four are written each time, since the command is shared: otherwise the notEffectDraw
        // of ShowAllCharacter would still hold for the next single character.
        showing.handle = handle;
        showing.show = show;
        showing.targetAttribute = attribute;
        showing.notEffectDraw = notEffectDraw;
        Show(type, showing);
    }

    public void UpdateFormationCharaShow(TeamType teamType)
    {
        // Visibility is taken from each member's own state, which makes this the way back after
        // somebody was shown or hidden for a while.
        foreach (var member in teamManager.Members(teamType))
            ShowCharacter(member.handle, member.EnableShow());
    }

    /// <summary>A team plays an action set together.</summary>
    /// <param name="attribute">None takes everybody.</param>
    /// <param name="samePair">The second figures of pairs, too.</param>
    /// <param name="byPlace">Each enters it by his own place in the team, not by the given entry.</param>
    public IEnumerator PlayCharacterAction(bool waitActionComplete, TeamType teamType, InTeamAttribute attribute, bool samePair,
        HashString actionSetId, int entryId = 0, bool byPlace = false)
    {
        // As a routine, it plays nothing until somebody runs it. The commands are collected first
        // and all started before the first wait, so the team moves together and the wait lasts as
        // long as the longest action. The list belongs to this run, because it is still read while
        // waiting.
        var commands = new List<BattleCharacterPlayCommandInfo>();
        foreach (var member in teamManager.Members(teamType))
        {
            if (attribute != InTeamAttribute.None && member.attribute != attribute)
                continue;
            int entry = entryId;
            // Place 2 enters at 2, whatever entry was given. A place at or beyond the team's limit
            // falls back to 0, not to the given entry.
            if (byPlace)
                entry = member.TeamCharacterState.PositionIdxInTeam is var place and < GameConst.DT_BATTLE_TEAM_MAX_NUM ? place : 0;
            commands.Add(CharacterManager.CreateActionSetCommand(member.handle, actionSetId, entry));
            // The second of a pair enters where the first does.
            if (samePair && member.subHandle.Valid)
                commands.Add(CharacterManager.CreateActionSetCommand(member.subHandle, actionSetId, entry));
        }
        commands.ForEach(Play);
        foreach (var info in commands)
            if (waitActionComplete)
                yield return Completion(info.command);
    }

    /// <summary>An enemy whose coming is a surprise has no panel before it.</summary>
    public void UpdateAllTeamUI(TeamType teamType)
    {
        // Left out only if all three hold: marked as hidden, not in front, and not yet come up.
        // Once he has come up, he keeps his panel even away from the front. A member without enemy
        // data doesn't match and is updated.
        foreach (var member in teamManager.Members(teamType))
            if (member is not { enemyInfo.hideEnemyInfo: BoolType.True, IsFront: false, TeamCharacterState.CameUp: false })
                UpdateTeamUI(member);
    }

    public void UpdateTeamUI(TeamCharacterInfo member, int panel = -1)
    {
        if (GetCharacter(member.handle) is not { } character)
            return;
        shown.handle = member.handle;
        shown.teamCharacterInfo = member;
        shown.character = character;
        shown.idxInTeamUI = panel;
        ShowHud(BattleUIEventType.UpdateCharacter, shown);
    }

    void UpdateBattleUISkillButtonInfo(ObjectHandle handle)
    {
        if (GetCharacter(handle) is not { } character)
            return;
        // The buttons are addressed to the one who gives input, while their contents come from the
        // character passed in.
        buttons.handle = InputPlayerHandle;
        buttons.skillButtonInfoList.Clear();
        // Each button gets an entry, in the order of the enumeration, so a place in the list
        // always means the same button. One without a skill gets a bare entry to hold its place.
        for (var button = DTBattleButtonType.Attack; button < DTBattleButtonType.Num; button++)
            buttons.skillButtonInfoList.Add(!character.SkillAttached(button) ? new(button) : new(button)
            {
                // In the arena all stand in front. Who chooses ahead can't change yet, but sees his cards where they will stay.
                skillAttached = button != DTBattleButtonType.UnitChange || BattleMode != BattleMode.PVP,
                skill = character.GetSkillStatus(button),
                skillWait = character.GetSkillWait(button),
                canUseSkill = character.CanUseSkill(button, true, false) && (button != DTBattleButtonType.UnitChange || CanChange()),
            });
        ShowHud(BattleUIEventType.SkillIconUpdate, buttons);

        // Counts for the change button alone. With nobody alive in the back it can't be used,
        // though the other buttons may be.
        bool CanChange() =>
            !IsPriorInputWait && GetAliveBackCharacterNum(TeamType.Player) > 0 && !timeSkipManager.IsTimeSkipEnemyTeam(handle);
    }

    /// <summary>The coming turns, tried out on a copy of the gauges: first those whose actions are decided.</summary>
    void UpdateOrderUI(ObjectHandle current = default, DTBattleButtonType firstButton = DTBattleButtonType.None,
        ObjectHandle next = default, DTBattleButtonType secondButton = DTBattleButtonType.None)
    {
        // With nobody to look at it, the forecast is spared.
        if (Presentation is not NoPresentation)
            ShowOrder(orderCommand, actionGaugeManager.Forecast(), current, firstButton, next, secondButton);
    }

    /// <summary>The order as it would be if the next one used this skill.</summary>
    void PredictOrderUI(DTBattleButtonType testButton)
    {
        // The trial runs on a forecast, so the real gauges don't move.
        var copy = actionGaugeManager.Forecast();
        var next = actionGaugeManager.GetNextActionGauge(copy, out double time);
        if (IsPriorInputWait && next is not null)
        {
            // When choosing ahead, the first in line isn't the one who chooses. He is sent back by
            // the rest for the actor's last button, or by 50 without an actor, and whoever then
            // leads tries the button.
            int wait = GetCharacter(Actor) is { } actor ? actor.GetSkillWait(actor.LastBattleButtonType) : DefaultSkillWait;
            actionGaugeManager.UpdateActionGauge(copy, next, wait, time);
            next = actionGaugeManager.GetNextActionGauge(copy, out _);
        }
        // A command of its own, so that the preview doesn't overwrite the lists of the regular
        // order. The pushed preview is popped when the skill menu closes.
        if (next is not null)
            ShowOrder(new() { changeType = OrderChangeType.PreviewPush }, copy, blink: next.charaHandle, testButton: testButton);
    }

    void ShowOrder(BattleUIOrderCommand command, ActionGaugeDictionary gauges,
        ObjectHandle current = default, DTBattleButtonType firstButton = DTBattleButtonType.None,
        ObjectHandle next = default, DTBattleButtonType secondButton = DTBattleButtonType.None,
        ObjectHandle blink = default, DTBattleButtonType testButton = DTBattleButtonType.None)
    {
        command.decideOrderList.Clear();
        command.reserveOrderList.Clear();
        appearances.Clear();
        // This limits the rounds, not the entries: a round that is skipped below counts too, so
        // the list can come out shorter.
        for (int i = 0; i < GameConst.DTActionGaugeOrderUIMaxShowNum; i++)
        {
            if (actionGaugeManager.GetNextActionGauge(gauges, out double time) is not { } info)
                break;
            if (GetCharacter(info.charaHandle) is not { } character)
                continue;
            bool isFirst = !appearances.TryGetValue(character.Handle, out int seen);
            // A decided button holds for the first appearance only; later turns of the same
            // character are guesses like the others.
            bool isCurrent = isFirst && character.Handle == current, isNext = isFirst && character.Handle == next;
            DTBattleButtonType button;
            if (isCurrent)
                button = firstButton;
            else if (isNext)
                button = secondButton;
            else
            {
                // The tested button goes to the first turn that isn't decided yet and is then used
                // up. Later ones find None and count as a plain attack.
                button = testButton;
                testButton = DTBattleButtonType.None;
            }
            if (button == DTBattleButtonType.None)
                button = DTBattleButtonType.Attack;
            // His rest moves him back in the forecast; without it the same character would lead
            // again in the next round.
            actionGaugeManager.UpdateActionGauge(gauges, info, character.GetSkillWait(button), time);
            if (character.GetSkillParameter(button) is not { } skill)
                continue;
            // Who acts now shows his real charge, the others what the table gives for their turns
            // so far.
            int countDown = isCurrent ? character.ChargeCount : character.GetDefaultTableChargeCount(seen);
            // The current turn isn't counted, so his next one reads the table at 0. Anybody else
            // reads 0 at first and 1 the second time.
            appearances[character.Handle] = isCurrent ? 0 : seen + 1;
            if (character.ChargeMask)
                countDown = -1;
            // The second appearance blinks, not the first: in a preview the first is the tested
            // turn itself, and the second shows where its rest would put him.
            var entry = new BattleUIOrderInfo(character, skill, countDown, seen == 1 && character.Handle == blink);
            // The current turn goes to the head, even if the gauges brought up another before it.
            // The one decided ahead follows among the decided, and the rest are in reserve.
            if (isCurrent)
                command.decideOrderList.Insert(0, entry);
            else
                (isNext ? command.decideOrderList : command.reserveOrderList).Add(entry);
            // A character has one countdown but may have several turns in the list, so only the
            // nearest is told.
            if (isFirst)
                ShowHud(BattleUIEventType.ShowCountDown, new EventMessageData(character.Handle.Id, countDown));
        }
        ShowHud(BattleUIEventType.UpdateOrderUI, command);
    }
}
