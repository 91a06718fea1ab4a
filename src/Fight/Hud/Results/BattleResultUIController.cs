/*
 * Runs the result screen as one coroutine, SetUI. It fills everything in at a share of 0 and
 * settles which panels will open, waits for the window, then counts up the player's numbers and
 * after them the units', while ShowFinds runs beside it. Stamp, panels and gifts follow, and at
 * last the end button is unlocked. The coroutines share isSkipped: once it is set, counts jump to
 * their end and finds come without a pause.
 */
using System.Collections;
using System.Globalization;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// What a won quest has brought. The numbers count up, the clear is stamped, then whatever is special opens one after the other.
/// A tap takes the counting to its end.
/// </summary>
public partial class BattleResultUIController : Component
{
    const string Scene = "BattleResultUI";

    /// <summary>Seconds from one find to the next.</summary>
    const float FindGap = 0.14f;

    const int CellsInSight = 10;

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

    /// <summary>The statue that a friend has lent.</summary>
    [Authored] SceneObject supportGroup, supportCharaImage;

    [Authored] BaseScrollRectController getItemScrollRect;
    [Authored] SceneObject noItems, freeCells;

    [Authored] BattleResultNewsUIController newsUIController;
    [Authored] BattleResultHighScoreUIController highScoreUIController;
    [Authored] SceneObject eventPointGroup, mindPointGroup;
    [Authored] BaseTextBox eventGetPointText;

    readonly Thumbnails pictures = new();
    /// <summary>
    /// The cell last loaded for each find. ShowFinds looks here for the one to animate and passes
    /// over a find whose cell hasn't been loaded.
    /// </summary>
    readonly Dictionary<int, SceneObject> findCells = [];
    List<RewardItemSet> finds = [];
    /// <summary>
    /// How many finds have appeared, from the front. ShowFinds raises it, and the cell loader reads
    /// it.
    /// </summary>
    int findsShown;
    /// <summary>
    /// Once true it stays true, so one tap hurries both counts and the finds.
    /// </summary>
    bool isSkipped;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame() => Start(SetUI());

    protected override void OnDestroyed() => pictures.Release();

    IEnumerator SetUI()
    {
        resultEndButton.Interactable(false);
        // Without a response that holds the user's data there is nothing to show. The button is
        // unlocked at once, as the player would otherwise be stuck here.
        if (RequestResponseManager.Instance.GetResponse<VorlanEndResponse>() is not { userInfo: { } player } result)
        {
            LetGoOn();
            yield break;
        }
        // If the state from before the battle is missing, the new one takes its place, and the
        // ranks compare as equal.
        var before = Quest.startUserInfo ?? player;
        if (player.userRank != before.userRank)
            Analytics.SetTag("Player Rank", player.userRank.ToString(CultureInfo.InvariantCulture));
        yield return pictures.Prepare(GameConst.BattleMaxItemThumnailNum);
        ShowStage(result);
        ListFinds(result);
        // Has to come before the first Count, which takes this group being active as proof that
        // eventResult isn't null.
        eventPointGroup.Active = result.eventResult is { HasEventPoint: true };
        mindPointGroup.Active = player.mindGashaPoint > 0;
        // A share of 0 shows the old values while the window is still coming in.
        Count(before, player, result, 0);
        var units = ShowUnits(result);
        // Special is lazy; spreading it into a list runs the panels' Setup now, not in the middle
        // of the show.
        List<BattleResultPanel> panels = [.. Special(before, player, result)];

        touchEvent.clickCallEvent = resultEndButton.downCallEvent = _ => isSkipped = true;
        yield return Wait.While(() => windowAnimator.Is("In") || windowAnimator.Is("Wait"), "the result's window");
        // Started, not waited for, so that the finds appear while the numbers count.
        Start(ShowFinds());
        var sound = GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SCORE_UP, autoDispose: false);
        yield return Play(share => Count(before, player, result, share));
        yield return Play(share => units.ForEach(unit => unit.Show(share)));
        GameSoundUtil.Stop(sound);
        yield return Stamp(result.clearRank);
        // From here on a tap has nothing left to hurry. LetGoOn gives the button its real task
        // later.
        touchEvent.clickCallEvent = resultEndButton.downCallEvent = null;
        foreach (var panel in panels)
        {
            panel.Open();
            yield return Wait.ForPlayer(() => panel.IsClose, "the player to close a panel");
        }
        currentGold.SetLongText(player.vm); // with the gold that the panels told of
        // What the event's points have just reached.
        var reached = result.eventResult?.eventRewardList ?? [];
        if (reached.SelectMany(static step => RewardLines.Of(step.itemSetInfo)).ToList() is { Count: > 0 } gifts)
            yield return RewardUIController.Show(gifts, "Raid_Gift");
        LetGoOn();
    }

    void LetGoOn()
    {
        resultEndButton.Interactable(true);
        this.On(resultEndButton, Close);
    }

    /// <summary>While it counts, keys hurry it as a tap does.</summary>
    protected override void OnFrame() => isSkipped |= Input.IsPressed(Key.Enter) || Input.BackPressed;

    static void Close() => GameSceneSetManager.Instance.DeleteSceneSet(Scene);

    /// <summary>Shows a share that grows from 0 to 1, fast at first.</summary>
    IEnumerator Play(Action<float> show)
    {
        for (float time = 0; time < figureAnimationTime && !isSkipped; time += Clock.RealDelta)
        {
            // The share is 1 minus the cube of the time left: halfway through, left is 0.5 and the
            // share is already 0.875.
            float left = 1 - time / figureAnimationTime;
            show(1 - left * left * left);
            yield return null;
        }
        // The loop stops short of 1, by time or by a skip, so the exact end value is shown here.
        // With a time of 0 the loop doesn't run at all, and nothing is divided by it.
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
            // Icons and texts are paired by index, so both lists need the same length. The icon
            // shows only for a mission that exists and was fulfilled.
            conditionIconList[i].Active = mission is not null && cleared.Contains(mission.starTarget);
            if (mission is not null)
                conditionTextList[i].SetText(Quest.MakeMissionText(mission));
        }
    }

    void ListFinds(VorlanEndResponse result)
    {
        finds = RewardLines.Sum([.. RewardLines.Of(result.rewardList), .. RewardLines.Of(result.dropList)]);
        getItemScrollRect.loadThumnail = (cell, index) =>
        {
            var find = finds[index];
            cell.Get<ItemIconController>()?.SetThumnail(find.dataType, find.dataId, find.count);
            findCells[index] = cell;
            // A cell loaded late must match what has already happened: with findsShown at 3, cells
            // 0 to 2 come up open and cell 3 waits for its turn.
            cell.Get<Animator>()?.Play(index < findsShown ? "Open" : "Wait");
        };
        getItemScrollRect.Init(finds.Count);
        noItems.Active = finds.Count == 0;
        freeCells.Active = finds.Count is > 0 and <= CellsInSight; // more are scrolled
    }

    /// <summary>One after the other, while the numbers count up.</summary>
    IEnumerator ShowFinds()
    {
        for (; findsShown < finds.Count; findsShown++)
        {
            if (findCells.TryGetValue(findsShown, out var cell))
                cell.Get<Animator>()?.Play("In");
            // After a skip the loop runs through the remaining finds without pause or sound;
            // continue still raises findsShown.
            if (isSkipped)
                continue;
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.GET_ONE);
            // The shorter of the two: in 0.8 seconds, 4 finds keep the gap of 0.14, while 20 finds
            // get 0.04 each, so that a long list still fits into one count.
            yield return Wait.RealSeconds(Math.Min(FindGap, figureAnimationTime / finds.Count));
        }
    }

    void Count(UserInfo before, UserInfo player, VorlanEndResponse result, float share)
    {
        addExpText.SetText($"+{(long)(result.rankExp * share)}");
        addGold.SetText($"+{(long)(result.gold * share)}");
        addMindPoint.SetText($"+{(long)(result.mindGashaPoint * share)}");
        if (eventPointGroup.Active)
            eventGetPointText.SetText($"+{(long)(result.eventResult!.getUserEventPoint * share)}");
        // Counts the battle's own gold only: from 1000 with 200 won it ends at 1200. SetUI puts in
        // the final sum once the panels are closed.
        currentGold.SetLongText(before.vm + (long)(result.gold * share));
        mindPoint.SetLongText(before.mindGashaPoint + (long)(result.mindGashaPoint * share));
        var (rank, progress) = ResultCount.Progress(before.userRank, Share(before), player.userRank, Share(player), share);
        playerRankText.SetText(TextManager.Instance.GetStringFormat("Battle_Result_AtRank", rank));
        expGauge.SettingUpdate(progress, 1);

        // The filled part of the gauge: 150 of 200 gives 0.75. Where no next step is set, it is 0
        // and the division is avoided.
        static float Share(UserInfo info) => info.nextExp > 0 ? Math.Clamp((float)info.exp / info.nextExp, 0, 1) : 0;
    }

    List<BattleResultUnitController> ShowUnits(VorlanEndResponse result)
    {
        var shown = new List<BattleResultUnitController>();
        for (int slot = 0; slot < GameConst.TeamMemberRoleList.Length; slot++)
        {
            // A slot counts only if the result and the selected team both have a statue there. The
            // selected team must still hold the values from before the battle, since its exp and
            // level are where the unit's count begins.
            if (result.teamInfo?.GetStatueInfo(slot) is not { IsValid: true } statue
                || Quest.selectedTeamInfo?.GetStatueInfo(slot) is not { } old)
                continue;
            // Taken by the number shown so far, not by slot, so that no gap is left: statues in
            // slots 0 and 2 use controllers 0 and 1.
            var unit = unitControllerList[shown.Count];
            unit.Setup(statue, old.exp, old.level);
            shown.Add(unit);
        }
        for (int i = shown.Count; i < unitControllerList.Count; i++)
            unitControllerList[i].Object.Active = false;
        var support = Quest.selectedSupportMemberInfo?.statueInfo;
        supportGroup.Active = support is { IsValid: true };
        if (supportGroup.Active)
            Thumbnails.ShowStatue(supportCharaImage, support!.statueId);
        return shown;
    }

    IEnumerator Stamp(VorlanClearRank rank)
    {
        if (rank == VorlanClearRank.Failed)
            yield break;
        rankText.SetTextLabel($"Battle_Result_{rank}");
        GameSoundUtil.PlayResidentSE(rank == VorlanClearRank.RankS ? SoundCueSheet.sysresi.RESULT_GOOD : SoundCueSheet.sysresi.RESULT_WIN);
        // The enum's names serve as triggers and as endings of text labels, "RankS" and
        // "Battle_Result_RankS", so renaming a rank breaks both.
        rankupAnimator.SetTrigger(rank.ToString());
        yield return Wait.Until(() => rankupAnimator.Is("RankEnd"), "the clear rank's stamp");
    }

    /// <summary>What is worth a panel of its own.</summary>
    IEnumerable<BattleResultPanel> Special(UserInfo before, UserInfo player, VorlanEndResponse result)
    {
        if (newsUIController.Setup(before.userRank, player.userRank, result, Quest.selectedSupportMemberInfo))
            yield return newsUIController;
        // A valid first-time reward is taken to mean that there was no earlier score, and the old
        // scores then read "-".
        bool isFirst = result.firstRewardList is { IsValid: true };
        // Null for a battle without scores; Setup then returns false and the panel is left out.
        var score = BattleResultHighScoreUIController.Current(result.nowEventRankingPoint);
        if (highScoreUIController.Setup(isFirst, result.oldEventRankingResultInfo, score))
            yield return highScoreUIController;
    }
}
