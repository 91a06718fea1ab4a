/*
 * Offers the acting fighter's commands and turns a tap on one of them into a single answer for the
 * battle. UpdateSkillButton fills the buttons, and WaitCommandInput then waits until a click sets
 * lastInputCommand or the wait is cancelled; the callback hears only of a choice. A click counts
 * only while readySkillButton is set, which a long press clears to open an explanation instead.
 * Cover lays the dark layer under these words and under those of BattleTeamsUI. A button's index
 * in its list, cast to DTBattleButtonType, is its command, so the list must keep the order of that
 * enum.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov.dtbattle;

/// <summary>
/// The commands of the one whose turn it is. Held down, a command is explained in words, and the order shows what it would cost.
/// </summary>
public partial class BattleCommandUI : Component
{
    [Authored] List<DTSkillButtonController> skillButtonControllerList;
    [Authored] BattleIconUIController icons;
    [Authored] BattleTeamsUI teams;
    [Authored] DTBattleLesson lesson;
    [Authored] BaseTextBox actionStatueNameTextBox;
    [Authored] SceneObject nameBase;

    // The explanation
    [Authored] SceneObject skillCommentRootObj;
    [Authored] BaseTextBox skillCommentTitleTextBox, skillCommentTextBox, skillCommentCoolTimeTextBox, skillCommentWaitTextBox;
    [Authored] BaseTextBox skillCommentStockTextBox;
    [Authored] SceneObject blackBG;
    [Authored] ButtonTouchEvent blackBGButtonTouchEvent;

    readonly List<BattleUISkillButtonInfo> skillButtonComment = [];
    DTBattleButtonType lastInputCommand = DTBattleButtonType.None, lit = DTBattleButtonType.None;
    bool forceInputCancel, readySkillButton;

    /// <summary>How often a command was asked for.</summary>
    int asked;

    /// <summary>Something lies over the battle and explains it.</summary>
    public bool IsExplaining => blackBG.Active;

    protected override void OnFirstFrame()
    {
        skillCommentRootObj.Active = blackBG.Active = false;
        // Goes through the same handler as a tap, so both close the explanation alike; while
        // nothing is covered the handler is null and nothing happens.
        blackBG.Get<Button>()?.Clicked += () => blackBGButtonTouchEvent.clickCallEvent?.Invoke(null); // by a key
        for (int i = 0; i < skillButtonControllerList.Count; i++)
        {
            // Declared inside the loop, so the callbacks of each button keep their own type.
            var (type, button) = ((DTBattleButtonType)i, skillButtonControllerList[i].button);
            button.LongPressedTime = GameConst.DTBAttleSkillIconLongPressedTime;
            button.downCallEvent = _ => readySkillButton = true;
            button.longPressedCallEvent = () => Explain(type);
            button.SetOnClickEvent(() =>
            {
                if (readySkillButton)
                    lastInputCommand = type;
                readySkillButton = false;
            });
        }
    }

    protected override void OnFrame()
    {
        // With no button lit the index is -1, cast like any other. The panels are told only when
        // the value changes, not every frame.
        int index = skillButtonControllerList.FindIndex(static button => button.IsLit);
        if ((DTBattleButtonType)index == lit)
            return;
        lit = (DTBattleButtonType)index;
        teams.ShowReach(lit);
    }

    // Choosing

    /// <summary>
    /// Ends when the player has chosen, or nobody wants to know any more. What he pressed before doesn't count. A new question ends
    /// the one before it, which may not have seen yet that it was cancelled.
    /// </summary>
    public IEnumerator WaitCommandInput(Action<DTBattleButtonType> callbackFunc) => waiting.With(callbackFunc);

    readonly Steps<Action<DTBattleButtonType>> waiting;

    /// <summary>
    /// Made here because a field initializer can't refer to the instance method WaitForCommand.
    /// </summary>
    public BattleCommandUI() => waiting = new(WaitForCommand, atOnce: 2);

    IEnumerable WaitForCommand(Given<Action<DTBattleButtonType>> given)
    {
        var callbackFunc = given.Value;
        // Numbers this question. If question 5 still waits when 6 begins, it finds asked at 6 and
        // leaves. The cancel flag alone couldn't end it, since the new question clears that flag
        // below.
        int own = ++asked;
        lastInputCommand = DTBattleButtonType.None;
        forceInputCancel = false;
        lesson.Begin();
        while (own == asked && !forceInputCancel && !HasChosen && this.Exists())
            yield return null;
        // Leaves without lesson.End or the callback, as both now belong to the newer question.
        if (own != asked)
            yield break;
        // A cancel wins over a command pressed before the wait has looked again, so auto mode gets
        // no late choice from the player.
        bool hasChosen = !forceInputCancel && HasChosen;
        lesson.End(hasChosen);
        if (hasChosen)
            callbackFunc(lastInputCommand);
    }

    bool HasChosen => lastInputCommand != DTBattleButtonType.None;

    /// <summary>
    /// Only raises a flag: the wait ends when it next runs, and its callback isn't called. Raised
    /// before a question begins, it is cleared there and has no effect.
    /// </summary>
    public void ForceCancelInpuWait() => forceInputCancel = true;

    public void UpdateSkillButton(List<BattleUISkillButtonInfo> skillButtonInfoList)
    {
        // The first skill stands for the fighter: if it differs, a press already begun must not
        // choose for the new one. An empty list gives a null skill here.
        if (skillButtonComment.FirstOrDefault().skill != skillButtonInfoList.FirstOrDefault().skill)
            readySkillButton = false; // it was pressed for somebody else
        skillButtonComment.Clear();
        skillButtonComment.AddRange(skillButtonInfoList);
        for (int i = 0; i < skillButtonControllerList.Count; i++)
        {
            // Buttons beyond the given entries go blank; with 3 entries, those from index 3 on.
            if (i >= skillButtonInfoList.Count)
            {
                skillButtonControllerList[i].OnAnimationStart(DTSkillButtonController.StateType.Blank);
                continue;
            }
            var info = skillButtonInfoList[i];
            skillButtonControllerList[i].Init(icons, info);
            bool isAssist = info is { buttonType: DTBattleButtonType.Assist, skillAttached: true };
            skillButtonControllerList[i].SetStatueThumnail(isAssist ? AssistOf(BattleProxy.BattleManager) : null);
        }
        // Forgets what was lit, so that OnFrame marks the reach anew for the new skills, even
        // under a finger that hasn't moved.
        lit = DTBattleButtonType.None;
    }

    static string? AssistOf(BattleManager? battle) => battle?.teamManager.GetTeamInfo(TeamType.Player).assistCharacter?.statueInfo.statueId;

    /// <summary>Whose commands these are.</summary>
    public void UpdateActionStatueName(string label)
    {
        nameBase.Active = label.Length > 0;
        actionStatueNameTextBox.SetTextLabel(label);
    }

    public void SetReversal(bool isUse)
    {
        foreach (var button in skillButtonControllerList)
            button.SetReversal(isUse);
    }

    // Explaining

    void Explain(DTBattleButtonType type)
    {
        // Stands before the checks below, so a long press chooses nothing even where no
        // explanation opens.
        readySkillButton = false; // lifting the finger chooses nothing
        var info = skillButtonComment.Find(info => info.buttonType == type);
        if (IsExplaining || info.skill is not { BaseParam.dtSkillData: { } data } skill)
            return;
        skillCommentTitleTextBox.SetTextLabel(data.dtSkillName);
        skillCommentTextBox.SetText(TextConvertUtil.GetSkillProfile(data.dtSkillProfileText, data));
        // The first fitting line wins: a base of 0 tells of no cooldown whatever the maximum is,
        // and a base of 3 with a maximum of 1 takes the singular text.
        string rest = (skill.BaseParam.CoolTurn, skill.MaxCoolTurn) switch
        {
            (0, _) => "Battle_NoCoolTurns",
            (_, 1) => "Battle_CoolTurn",
            _ => "Battle_CoolTurns",
        };
        skillCommentCoolTimeTextBox.SetText(TextManager.Instance.GetStringFormat(rest, skill.MaxCoolTurn));
        skillCommentStockTextBox.Object.Active = skill.StockMax > 0;
        skillCommentStockTextBox.SetText(TextManager.Instance.GetStringFormat("Battle_Stock", skill.Stock, skill.StockMax));
        skillCommentWaitTextBox.SetTextLabel($"Battle_Wait_{DTSkillButtonController.WaitLevel(info.skillWait)}");
        skillCommentRootObj.Active = true;
        // Sent as the second value beside the type; a unit change sends 0.
        int showsOrder = type == DTBattleButtonType.UnitChange ? 0 : 1;
        BattleProxy.SendEvent(BattleProxyEventType.ShowSkillInfo, new EventMessageData((long)type, showsOrder));
        Cover(() =>
        {
            skillCommentRootObj.Active = false;
            BattleProxy.SendEvent(BattleProxyEventType.HideSKillInfo);
            readySkillButton = false;
        });
    }

    /// <summary>Darkens the battle behind an explanation. The next tap closes it.</summary>
    public void Cover(Action close)
    {
        // A second call would replace the handler and the first close would never run, so ask
        // IsExplaining before calling.
        blackBG.Active = true;
        blackBGButtonTouchEvent.clickCallEvent = _ =>
        {
            // Handler and layer are gone before close runs, so IsExplaining is already false there
            // and one tap can't close twice.
            blackBGButtonTouchEvent.clickCallEvent = null;
            blackBG.Active = false;
            close();
        };
    }
}
