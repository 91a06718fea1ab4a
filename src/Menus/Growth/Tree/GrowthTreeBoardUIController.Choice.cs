/*
 * Carries a square from the first tap to its opening. massClickEvent makes the choice, lights the
 * way and opens the window; OpenCheck asks once more; TreeAcquisition sends the request and, if it
 * is granted, lets Play run the light along the way. Windows are closed by stepping back in the
 * history, and the first window's close callback puts the board back unless
 * isBlockMasSelectCancelProcess is set. The choice stays set from the tap until the closing or the
 * animation is over, and the windows' buttons rely on it.
 */
using System.Collections;
using static Qov.SoundCueSheet;

namespace Qov;

// What is chosen, what it costs, and what happens when it opens.
public partial class GrowthTreeBoardUIController
{
    /// <summary>The square's window: what it does, what the way to it costs.</summary>
    [Authored(Plays = "In>Open Out>End")] Animator statueInfoGroupAnime;
    [Authored] UIEventController statueInfoGroup;

    /// <summary>Asks once more.</summary>
    [Authored(Plays = "In>Open Out>End")] Animator masteryCheckWindowAnime;
    [Authored] UIEventController masteryCheckWindow;

    [Authored] TreeCost windowCost, checkCost;
    [Authored] BaseTextBox openSkillName, openSkillDetail, masteryCheckName, masteryCheckChange, masteryCheckLeft;
    [Authored] BaseImgButtonCallbackEvent statueInfoOpenDecide, masteryCheckDecide;

    /// <summary>What is chosen; null for nothing.</summary>
    TreeChoice? choice;

    /// <summary>The windows close because something has opened: nothing is to be put back.</summary>
    bool isBlockMasSelectCancelProcess;

    void SetupWindows()
    {
        // This callback runs after a cancel and after a success alike; only the flag tells them
        // apart.
        statueInfoGroup.RegistCloseCallback(() => this.Do(treeMassSelectCancel()));
        this.On(statueInfoOpenDecide, OpenCheck);
        this.On(masteryCheckDecide, TreeAcquisition);
    }

    void OnTapBeside()
    {
        // Without a choice there is no window to close, so the tap takes no step back.
        if (choice is not null && !UIManager.ButtonTouchLock)
            HistoryManager.Instance.ExecBack();
    }

    /// <summary>While one is chosen, a tap on any square lets go of it.</summary>
    void massClickEvent(string id)
    {
        if (choice is not null)
        {
            HistoryManager.Instance.ExecBack();
            return;
        }
        // Kept in a local until it is known to have something to open. Otherwise choice would be
        // set with no window, and the next tap would step back in the history.
        var wanted = new TreeChoice(tree!, id);
        if (wanted.SquareOpenList.Count == 0)
            return;
        choice = wanted;
        foreach (string step in wanted.Affordable)
        {
            massUiDictionary[step].Tip.SetAnimationTrigger(wanted.IsUnlock ? TipsTrigger.Select_Lock : TipsTrigger.Select_Active);
            massUiDictionary[step].Route?.Show(RootTrigger.RootSelect);
        }
        growthTreeScrollRectWrapper.Focus(massUiDictionary[id].Tip.Object.LocalPosition);
        openSkillName.SetText(TreeEffects.NameOf(wanted.Square!));
        openSkillDetail.SetTextLabel(wanted.IsUnlock ? "Tree_Message_15" : TreeEffects.ExplanationOf(wanted.Square!));
        windowCost.Show(wanted, tree!);
        // A way of several squares has its own caption; unlocking overrides both.
        string caption = wanted.SquareOpenList.Count > 1 ? "Tree_Message_21" : "Tree_Message_20";
        if (wanted.IsUnlock)
            caption = "Tree_Unlock";
        statueInfoOpenDecide.Object.GetBelow<BaseTextBox>()?.SetTextLabel(caption);
        statueInfoOpenDecide.Interactable(wanted.CanPayAll);
        statuePanel.Show(selectStatueInfo!, wanted);
        Open(statueInfoGroup, statueInfoGroupAnime);
    }

    static void Open(UIEventController window, Animator animator)
    {
        // Clears triggers left over from an earlier run, so that they don't play into this
        // opening.
        animator.ResetTriggers();
        window.PlayOpen();
        window.AddOpenHistory();
    }

    void OpenCheck()
    {
        masteryCheckName.SetText(openSkillName.GetText());
        masteryCheckChange.SetText(TreeEffects.Change(selectStatueInfo!, choice!));
        checkCost.Show(choice!, tree!);
        // A price without gold gives 0 and hides the line. With 5000 held and a price of 1200 it
        // says 3800.
        int price = choice!.SquareOpenItemList.Find(static need => need.itemId == GrowthTree.golditemId)?.count ?? 0;
        masteryCheckLeft.Object.Active = price > 0;
        masteryCheckLeft.SetText(TextManager.Instance.GetStringFormat("Tree_Left", tree!.GetItemCount(GrowthTree.golditemId) - price));
        Open(masteryCheckWindow, masteryCheckWindowAnime);
    }

    IEnumerator treeMassSelectCancel()
    {
        // After a success Play redraws the board itself, so nothing is put back here.
        if (isBlockMasSelectCancelProcess || choice is null)
            yield break;
        GameSoundUtil.PlayResidentSE(sysresi.WIN_CLOSE);
        ShowAll();
        statuePanel.Show(selectStatueInfo!, null);
        yield return statueInfoGroup.WaitClose();
        // Cleared only once the window has closed, so no other square can be chosen while it is
        // still moving.
        choice = null;
    }

    IEnumerator TreeAcquisition()
    {
        // The same choice is needed after the waits, for the request as well as for Play.
        var wanted = choice!;
        var result = new ResponseResult();
        yield return Formation.Ask(new TreeSquareRequest
        {
            statueuId = selectStatueInfo!.statueuId, squareId = [.. wanted.Affordable], multiOpen = wanted.squareOpenCount > 1 ? 1 : 0,
        }, result, reply =>
        {
            // Set before SetupTreeInfo, which asks this statue whether it can evolve. An answer
            // without a statue keeps the present one.
            selectStatueInfo = reply.statueInfo ?? selectStatueInfo;
            SetupTreeInfo(reply.treeInfo, reply.itemList);
            // These lists still hold the statue, the teams and the items as they were before the
            // opening.
            Formation.DataBase.ClearStatueListCache();
            Formation.DataBase.ClearTeamListCache();
            Formation.DataBase.ClearItemListCache();
        });
        // Must be set before the steps back, because the close callback reads it. After a refusal
        // it is false, so the callback restores the board and lets go of the choice.
        isBlockMasSelectCancelProcess = result.result == ResponseResult.Result.OK;
        HistoryManager.Instance.ExecBack(); // the question, then the window
        HistoryManager.Instance.ExecBack();
        if (!isBlockMasSelectCancelProcess)
            yield break;
        yield return masteryCheckWindow.WaitClose();
        // Let down again so that the next cancel works as usual.
        isBlockMasSelectCancelProcess = false;
        yield return Play(wanted);
        choice = null;
    }

    /// <summary>Light runs along the way, square by square, to the one that was wanted.</summary>
    IEnumerator Play(TreeChoice opened)
    {
        // The waits add up: three squares with a line each take 3 × 0.22 + 2 × 0.12 + 0.7 = 1.6
        // seconds, before the closing 0.3.
        foreach (string step in opened.Affordable)
        {
            var ui = massUiDictionary[step];
            if (ui.Route is { } route)
            {
                route.Show(opened.IsUnlock ? RootTrigger.RootOnActive : RootTrigger.RootOn);
                yield return Wait.Seconds(0.22);
            }
            bool isLast = step == opened.Square!.squareId;
            GameSoundUtil.PlayResidentSE(isLast ? sysresi.KYOUKA_05 : sysresi.KYOUKA_02);
            ui.Tip.SetAnimationTrigger(opened.IsUnlock ? TipsTrigger.Movie_UnLock : TipsTrigger.Movie_Mastery);
            // Stones fly only when the square is really opened; unlocking it gives nothing yet.
            if (!opened.IsUnlock && tree!.GetSquareInfo(step)?.squareEffectList is { squareEffectId: GrowthTree.Stones } stones)
                RewardUIController.Fly([RewardLines.Stones(stones.param)], ui.Tip.Object);
            yield return Wait.Seconds(isLast ? 0.7 : 0.12);
        }
        // The tree is already the new one, so the squares just opened drop out and only lines to
        // closed children light up. After an unlock the way goes no further, so the list is empty.
        foreach (string step in opened.IsUnlock ? [] : opened.Affordable)
            foreach (string next in tree!.GetMassInfo(step)!.childSqareIdList.Where(next => !tree.IsSquareOpen(next)))
                massUiDictionary[next].Route?.Show(RootTrigger.RootOnActive); // where the way goes on
        yield return Wait.Seconds(0.3);
        statuePanel.Show(selectStatueInfo!, null);
        // Replaces the animation's looks with those that the new tree gives.
        ShowAll();
    }
}
