/*
 * Plays the result screen of a quest as one coroutine, SetUI. It reads the end response, fills in
 * stage, rewards, units and starting numbers, then counts up the player's figures and after them
 * the units'. The rank stamp follows, then each special panel in turn, and only then does the end
 * button work. Count and the units' Show take a share from 0 to 1, so the same code draws the
 * start, each step and the end. A tap sets isSkipped, which ends the counting but not the stamp or
 * the panels.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// What a won quest has brought. The numbers count up, the clear is stamped, then whatever is special opens one after the other.
/// A tap takes the counting to its end.
/// </summary>
public partial class BattleResultUIController : Component
{
    const string Scene = "BattleResultUI";

    [Authored] Animator windowAnimator;
    [Authored] BaseImgButtonCallbackEvent resultEndButton;
    [Authored] ButtonTouchEvent touchEvent;

    /// <summary>Seconds that a count takes.</summary>
    [Authored] float figureAnimationTime = 0.8f;

    [Authored] BaseTextBox stageIdText, titleText;
    [Authored] List<BaseTextBox> conditionTextList;
    [Authored] List<SceneObject> conditionIconList;

    /// <summary>Stamps how well it was done: "RankC" to "RankS".</summary>
    [Authored(Plays = "RankC>RankEnd RankB>RankEnd RankA>RankEnd RankS>RankEnd")] Animator rankupAnimator;
    [Authored] BaseTextBox rankText;

    [Authored] BaseTextBox playerRankText, addExpText, mindPoint, addMindPoint, currentGold, addGold;
    [Authored] BaseImgScript expGauge;
    [Authored] List<BattleResultUnitController> unitControllerList;
    [Authored] BaseScrollRectController getItemScrollRect;
    [Authored] SceneObject noItems;

    [Authored] BattleResultNewsUIController newsUIController;
    [Authored] BattleResultHighScoreUIController highScoreUIController;
    [Authored] SceneObject eventPointGroup;
    [Authored] BaseTextBox eventGetPointText;

    readonly Thumbnails pictures = new();
    /// <summary>
    /// Never set back: one tap ends both the player's count and the units'.
    /// </summary>
    bool isSkipped;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame() => Start(SetUI());

    protected override void OnDestroyed() => pictures.Release();

    IEnumerator SetUI()
    {
        resultEndButton.Interactable(false);
        // Without a usable response there is nothing to show, but the player must still be able to
        // leave.
        if (RequestResponseManager.Instance.GetResponse<VorlanEndResponse>() is not { userInfo: { } player } result)
        {
            resultEndButton.Interactable(true);
            this.On(resultEndButton, Close);
            yield break;
        }
        // Without a state from the start, rank and gauge begin where they end.
        var before = Quest.startUserInfo ?? player;
        yield return pictures.Prepare(GameConst.BattleMaxItemThumnailNum);
        ShowStage(result);
        ShowRewards(result);
        // Must come before Count, which reads this flag to decide whether eventResult may be used.
        eventPointGroup.Active = result.eventResult is { HasEventPoint: true };
        // Share 0 puts the starting values on screen before the window has opened.
        Count(before, player, result, 0);
        var units = ShowUnits(result);
        // Special is lazy; spreading it into a list runs every Setup now, so the panels are filled
        // before the counting starts.
        List<BattleResultPanel> panels = [.. Special(before, player, result)];

        touchEvent.clickCallEvent = _ => isSkipped = true;
        yield return Wait.While(() => windowAnimator.Is("In") || windowAnimator.Is("Wait"), "the result's window");
        // Kept without autoDispose because it has to last through both counts and is stopped by
        // hand after them.
        var sound = GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SCORE_UP, autoDispose: false);
        yield return Play(share => Count(before, player, result, share));
        yield return Play(share => units.ForEach(unit => unit.Show(share)));
        GameSoundUtil.Stop(sound);
        yield return Stamp(result.clearRank);
        // From here on a tap on the screen has nothing left to skip.
        touchEvent.clickCallEvent = null;
        foreach (var panel in panels)
        {
            panel.Open();
            // The next panel opens only when this one has finished its closing animation.
            yield return Wait.ForPlayer(() => panel.IsClose, "the player to close a panel");
        }
        resultEndButton.Interactable(true);
        this.On(resultEndButton, Close);
    }

    static void Close() => GameSceneSetManager.Instance.DeleteSceneSet(Scene);

    /// <summary>Shows a share that grows from 0 to 1, fast at first.</summary>
    IEnumerator Play(Action<float> show)
    {
        // Uses real time, not the battle's clock scale. After a skip, or with a duration of 0, the
        // loop does not run and only the final show(1) is left.
        for (float time = 0; time < figureAnimationTime && !isSkipped; time += Clock.RealDelta)
        {
            float left = 1 - time / figureAnimationTime;
            // Cubic ease-out: at half the time left is 0.5, so 1 - 0.125 = 0.875 is already shown.
            show(1 - left * left * left);
            yield return null;
        }
        // The loop stops short of 1, so the exact end values need this call.
        show(1);
    }

    void ShowStage(VorlanEndResponse result)
    {
        var stage = Quest.selectedStageInfo;
        stageIdText.SetTextLabel(stage?.stageId);
        titleText.SetTextLabel(Quest.selectedChapterInfo?.name);
        var cleared = result.GetClearMissinTypeList();
        for (int i = 0; i < conditionTextList.Count; i++)
        {
            var mission = stage?.starList.ElementAtOrDefault(i);
            conditionTextList[i].Object.Active = mission is not null;
            // The icon is lit only for a mission whose target is among those the response lists as
            // cleared.
            conditionIconList[i].Active = mission is not null && cleared.Contains(mission.starTarget);
            if (mission is not null)
                conditionTextList[i].SetText(Quest.MakeMissionText(mission));
        }
    }

    void ShowRewards(VorlanEndResponse result)
    {
        // Rewards and drops form one flat list, so that a scroll cell's index finds both the set
        // and the entry's place within it.
        List<(ItemSetInfo set, int index)> all = [.. EntriesOf(result.rewardList), .. EntriesOf(result.dropList)];
        getItemScrollRect.loadThumnail = (cell, index) =>
        {
            var (set, entry) = all[index];
            if (cell.Get<ItemIconController>() is not { } icon)
                return;
            set.LoadResource(cell.Find("icon"), entry);
            // A single item passes 0 in place of its count.
            icon.SetNumText(set.GetItemCount(entry) > 1 ? set.GetItemCount(entry) : 0);
        };
        // Uses the same set and entry as loading did, so each cell releases what it took.
        getItemScrollRect.unloadThumnail = (cell, index) => all[index].set.UnLoadResource(cell.Find("icon"), all[index].index);
        getItemScrollRect.Init(all.Count);
        noItems.Active = all.Count == 0;
    }

    /// <summary>
    /// Numbers a set's entries straight through statues, minds and items: with 2, 1 and 3 of them
    /// the indexes run from 0 to 5.
    /// </summary>
    static IEnumerable<(ItemSetInfo set, int index)> EntriesOf(ItemSetInfo? set) =>
        set is null ? [] : Enumerable.Range(0, set.statueList.Count + set.mindList.Count + set.itemList.Count)
            .Select(index => (set, index));

    void Count(UserInfo before, UserInfo player, VorlanEndResponse result, float share)
    {
        addExpText.SetText($"+{(long)(result.rankExp * share)}");
        addGold.SetText($"+{(long)(result.gold * share)}");
        addMindPoint.SetText($"+{(long)(result.mindGashaPoint * share)}");
        if (eventPointGroup.Active)
            eventGetPointText.SetText($"+{(long)(result.eventResult!.getUserEventPoint * share)}");
        // Starts from the amount before the quest and adds the part gained so far; the cast drops
        // fractions.
        currentGold.SetLongText(before.vm + (long)(result.gold * share));
        mindPoint.SetLongText(before.mindGashaPoint + (long)(result.mindGashaPoint * share));
        // Rank and gauge move together, from the old rank and its fill to the new ones, since the
        // gauge may fill more than once on the way.
        var (rank, progress) = ResultCount.Progress(before.userRank, Share(before), player.userRank, Share(player), share);
        playerRankText.SetIntegerText(rank);
        expGauge.SettingUpdate(progress, 1);

        // A nextExp of 0 gives an empty gauge instead of a division by zero.
        static float Share(UserInfo info) => info.nextExp > 0 ? Math.Clamp((float)info.exp / info.nextExp, 0, 1) : 0;
    }

    List<BattleResultUnitController> ShowUnits(VorlanEndResponse result)
    {
        var shown = new List<BattleResultUnitController>();
        for (int slot = 0; slot < GameConst.TeamMemberRoleList.Length; slot++)
        {
            // A slot counts only if it is valid in the result and was also in the team at the
            // start, whose exp and level the count begins from.
            if (result.teamInfo?.GetStatueInfo(slot) is not { IsValid: true } statue
                || Quest.selectedTeamInfo?.GetStatueInfo(slot) is not { } old)
                continue;
            // Filled without gaps: members in slots 0 and 2 use controllers 0 and 1. The rest are
            // hidden below.
            var unit = unitControllerList[shown.Count];
            unit.Setup(statue, old.exp, old.level);
            shown.Add(unit);
        }
        for (int i = shown.Count; i < unitControllerList.Count; i++)
            unitControllerList[i].Object.Active = false;
        return shown;
    }

    IEnumerator Stamp(VorlanClearRank rank)
    {
        // A failed rank has no stamp, and waiting for its end would never finish.
        if (rank == VorlanClearRank.Failed)
            yield break;
        rankText.SetTextLabel($"Battle_Result_{rank}");
        GameSoundUtil.PlayResidentSE(rank == VorlanClearRank.RankS ? SoundCueSheet.sysresi.RESULT_GOOD : SoundCueSheet.sysresi.RESULT_WIN);
        // The rank's name is also the trigger's name, so renaming an enum value breaks the
        // animation.
        rankupAnimator.SetTrigger(rank.ToString());
        yield return Wait.Until(() => rankupAnimator.Is("RankEnd"), "the clear rank's stamp");
    }

    /// <summary>What is worth a panel of its own.</summary>
    IEnumerable<BattleResultPanel> Special(UserInfo before, UserInfo player, VorlanEndResponse result)
    {
        // Setup both fills a panel and tells whether it has something to show. The order here is
        // the order in which the panels open.
        if (newsUIController.Setup(before.userRank, player.userRank, result, Quest.selectedSupportMemberInfo))
            yield return newsUIController;
        bool isFirst = result.firstRewardList is { IsValid: true };
        var score = BattleResultHighScoreUIController.Current(result.nowEventRankingPoint);
        if (highScoreUIController.Setup(isFirst, result.oldEventRankingResultInfo, score))
            yield return highScoreUIController;
    }
}
