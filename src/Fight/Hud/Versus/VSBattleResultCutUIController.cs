/*
 * Shows the end of a battle against another team: win or loss, both teams' HP, the points and then
 * the event rewards one by one. Init fills the texts and starts the routine Show, which waits for
 * the animation or a tap, opens the reward window for each reward and at last removes the scene
 * set. OnFrame and the touch area only raise isTapped; Show reads and clears it.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>How a battle against another team has ended, and what it was worth. A tap takes it to its end, and then off.</summary>
public partial class VSBattleResultCutUIController : Component
{
    /// <summary>In the order of their texts.</summary>
    public enum BonusPointType { FeverBonus, TotalHpBonus, RestStatueBonus }

    const string Scene = "VSBattleResultCutUI";

    [Authored(Plays = "In>Wait Wait")] Animator cutAnimator;
    [Authored] SceneObject winRootObj, loseRootObj;
    [Authored] BaseTextBox charaComment, myTeamHpText, enemyTeamHpText, totalGetPointsText, getBasePointsText, streakText;
    [Authored] List<BaseTextBox> bonusPointTextList;
    [Authored] ButtonTouchEvent touchArea;
    [Authored] BattleResultClearRewardUIController rewardWindow;

    bool isTapped;

    public void Init(bool isWin, string showStatueId, long myTeamSumHp, long enemyTeamSumHp)
    {
        winRootObj.Active = isWin;
        loseRootObj.Active = !isWin;
        charaComment.SetTextLabel(StatueSettingTable.GetSettingParametor(showStatueId)?.battleResultComment);
        myTeamHpText.SetLongText(myTeamSumHp);
        enemyTeamHpText.SetLongText(enemyTeamSumHp);
        ShowPoints(VSBattleManager.Instance.pvpBattleEndResponse ?? new());
        GameSoundUtil.PlayResidentSE(isWin ? SoundCueSheet.sysresi.RESULT_WIN : SoundCueSheet.sysresi.RESULT_BAD);
        cutAnimator.SetTrigger("In");
        Start(Show());
    }

    void ShowPoints(PvpBattleEndResponse end)
    {
        // The total already holds the bonuses, so the base is what remains without them: 100 in
        // all with bonuses of 10, 20 and 5 shows 65. The order is that of BonusPointType, as Zip
        // pairs the values with the text boxes by position.
        int[] bonuses = [end.getFeverRankingPoint, end.totalHpBonusPoint, end.restStatueBonusPoint];
        getBasePointsText.SetIntegerText(end.getRankingPoint - bonuses.Sum());
        foreach (var (text, bonus) in bonusPointTextList.Zip(bonuses))
            text.SetIntegerText(bonus);
        totalGetPointsText.SetIntegerText(end.getRankingPoint);
        streakText.Object.Active = end.winningStreak > 1;
        streakText.SetText(TextManager.Instance.GetStringFormat("Arena_Streak", end.winningStreak));
    }

    /// <summary>Both keys lead on, as a tap does.</summary>
    protected override void OnFrame() => isTapped |= Input.IsPressed(Key.Enter) || Input.BackPressed;

    IEnumerator Show()
    {
        touchArea.clickCallEvent = _ => isTapped = true;
        yield return Wait.While(() => !cutAnimator.Is("Wait") && !isTapped, "the result");
        cutAnimator.SetTrigger("Wait");
        foreach (var reward in VSBattleManager.Instance.pvpBattleEndResponse?.eventRewardList ?? [])
        {
            // A reward that the window does not accept is passed over; waiting for it to close
            // would make no sense.
            if (!rewardWindow.Setup(reward.itemSetInfo, reward.rewardTitle, reward.rewardTitleReplace))
                continue;
            rewardWindow.Open();
            yield return Wait.ForPlayer(() => rewardWindow.IsClose, "the reward to be taken");
        }
        // Forgets a tap that cut the animation short or came during the rewards, so that only a
        // new one closes the result.
        isTapped = false;
        yield return Wait.ForPlayer(() => isTapped, "a tap");
        GameSceneSetManager.Instance.DeleteSceneSet(Scene);
    }
}
