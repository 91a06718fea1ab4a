/*
 * Carries a press on a play button through the checks, the question, the request and on to the
 * next screen. Press weighs the button against the mind box and the purse and opens one window or
 * message; a yes there starts GashaRun. That asks the server and, on success, puts the reply into
 * the shared manager before the stage or the results load. A refusal is told to the player and
 * ends at home or with the gachas asked for anew. Looking into a box and resetting it follow the
 * same pattern of request and reply.
 */
using System.Collections;
using static Qov.GashaSceneManager;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>From the press on a play button to the stage.</summary>
public partial class GashaUIController
{
    /// <summary>What the player is told when the server says no. Those that lead home are no longer open.</summary>
    static readonly Dictionary<Status, (string Label, bool ShowsCode, bool LeadsHome)> refusals = new()
    {
        [Status.E_TIME_OUT] = ("ERROR_TEXT_00800001", false, true),
        [Status.E_STONE_LACK] = ("ERROR_TEXT_00800003", false, false),
        [Status.E_PAID_STONE_LACK] = ("ERROR_TEXT_00800004", false, false),
        [Status.E_MIND_ADD_LIMIT] = ("ERROR_TEXT_00800002", false, false),
        [Status.E_GASHA_REMAIN_DISCOUNT_EMPTY] = ("ERROR_TEXT_00800006", true, false),
        [Status.E_GASHA_REMAIN_FREE_EMPTY] = ("ERROR_TEXT_00800005", true, false),
    };

    [Authored] Animator checkWindow, moneyShortWindow, mindBoxShortWindow;
    [Authored] BaseTextBox gashaCheckTitle, gashaCheckCost, gashaCheckHaveNum, gashaCheckAfterNum;
    [Authored] SceneObject gashaCheckIcon;
    [Authored] BaseImgButtonCallbackEvent gashaCheckEnter;
    [Authored] BaseTextBox playButtonMoneyShortText;
    [Authored] BaseImgButtonCallbackEvent moneyShortEnter;
    [Authored] BaseTextBox mindboxCurrentNumText;
    [Authored] BaseImgButtonCallbackEvent shopButton, formationButton;

    /// <summary>
    /// Set by each Press and read when the check window is confirmed. The question for a free draw
    /// captures its own button instead.
    /// </summary>
    GashaPlayButton pressed;

    void SetUpWindows()
    {
        this.On(gashaCheckEnter, () =>
        {
            // Goes back in the history, where OpenWindow left the window's "Out", before the draw
            // begins.
            HistoryManager.Instance.ExecBack();
            this.Do(GashaRun(pressed));
        });
        this.On(moneyShortEnter, () => Leave(ScneType.Shop1));
        this.On(shopButton, () => Leave(ScneType.Shop1));
        this.On(formationButton, () => Leave(ScneType.FormationGrowth));
    }

    static void OpenWindow(Animator window)
    {
        window.SetTrigger("In");
        // Stepping back then plays "Out", so a window opened without this entry would stay out of
        // the history.
        HistoryManager.Instance.AddHistoryData(new AnimatorHistoryData(window, "Out"));
    }

    /// <summary>This gacha is open again when the player comes back.</summary>
    void Leave(ScneType target)
    {
        Remember();
        LoadingManager.Instance.StartLoad(target, LoadUIController.LoadType.Normal);
    }

    void Remember()
    {
        // With no gacha at hand both become -1, which for the group means that the screen chooses
        // for itself.
        Manager.gashaGroupId = gasha?.gashaId ?? -1;
        Manager.gashaStepGroupId = gasha?.stepGroup ?? -1;
    }

    void Press(GashaPlayButton button)
    {
        pressed = button;
        long held = list.itemList.PurseOf(button.itemId);
        var item = list.itemList.Find(button.itemId);
        // These three stand behind the item tags, so they are set before any window opens. An item
        // that the list doesn't know gets a label made from its number: 7 gives ITEM_0007_NAME.
        Manager.gashaItemLabel = item?.name ?? $"ITEM_{button.itemId:0000}_NAME";
        Manager.gashaItemUseNum = button.cost;
        Manager.gashaItemUnitLabel = item?.unit ?? "";
        // Room comes before price, so a full box stops even a free draw. With 95 of 100 minds a
        // draw of 10 is turned away; with 90 it just fits.
        if (gasha is { IsMind: true } && Player.mindNum + button.draws > Player.mindMax)
        {
            mindboxCurrentNumText.SetText($"{Player.mindNum} / {Player.mindMax}");
            // Pressable while the box can still grow. Without a system config the comparison with
            // null is false, and the button is off.
            shopButton.Interactable(Player.mindMax < SystemConfigManager.Instance.SystemConfig?.playerLimitMaxMind);
            OpenWindow(mindBoxShortWindow);
        }
        else if (button.play == GashaPlayType.Free)
            Ask(FreeQuestion(held), () => GashaRun(button));
        else if (held >= button.cost)
        {
            // Exactly enough is enough: 5 held at a cost of 5 leaves 0, and what is left is never
            // below 0 here.
            gashaCheckTitle.SetText(QuestionFor(button.draws));
            gashaCheckCost.SetLongText(button.cost);
            gashaCheckHaveNum.SetLongText(held);
            gashaCheckAfterNum.SetLongText(held - button.cost);
            Common.LoadResource(ImagePoolType.ItemThumnail, gashaCheckIcon, ResourceConst.GetItemThumnailAssetName(button.itemId));
            OpenWindow(checkWindow);
        }
        else if (button.itemId is PurseItem.Stones or PurseItem.PaidStones)
        {
            // Stones of both kinds have a window that leads to the shop; lack of anything else
            // ends in a plain message.
            playButtonMoneyShortText.SetTextLabel(button.itemId == PurseItem.Stones ? "GASHA_Massage_04" : "GASHA_Massage_05");
            OpenWindow(moneyShortWindow);
        }
        else
            Tell("ERROR_TEXT_00800007");
    }

    string QuestionFor(int draws) => TextManager.Instance.GetStringFormat($"GASHA_{Kind}Ask{(draws == 1 ? "One" : "Many")}", draws);

    /// <summary>What comes, what stays, and when it can be had again.</summary>
    string FreeQuestion(long held)
    {
        var texts = TextManager.Instance;
        // This draw is taken off first: 3 remaining promise 2 more, while 1 remaining, or no
        // gacha, tells when the next one comes.
        int more = (gasha?.freeDrawRemainingNum ?? 0) - 1;
        string next = more > 0 ? texts.GetStringFormat("GASHA_FreeMore", more) : texts.GetString("GASHA_FreeNext");
        return $"{QuestionFor(1)}\n{texts.GetStringFormat("GASHA_Massage_02", held)}\n{next}";
    }

    static void Tell(string label) => Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");

    void Ask(string question, Func<IEnumerator> agreed)
    {
        Common.OpenPlaneTextBox(MultiWindowUIController.Type.Multi, question, "Client_Mes_yes", "Client_Mes_no", Answer);

        void Answer(bool yes)
        {
            // The answer may come after this screen is gone. The coroutine is made here, after the
            // yes, so a no starts nothing.
            if (yes && this.Exists())
                this.Do(agreed());
        }
    }

    IEnumerator GashaRun(GashaPlayButton button)
    {
        // Held in a local, so that the request and what follows the wait speak of the same gacha
        // even if another is shown meanwhile.
        if (gasha is not { } drawn)
            yield break;
        var reply = Api.Ask(new GashPlayRequest { gashaId = drawn.gashaId, countType = button.count, playType = button.play });
        yield return reply;
        // A reply that isn't Ok ends the draw here without a word; one that is Ok but did not
        // succeed has a status for Refuse to explain.
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            yield return Refuse(reply.Status);
            yield break;
        }
        // Stored before the load starts, because the screens that follow read their results from
        // the manager.
        Manager.gashaRunResponse = reply.Param;
        Analytics.Send($"Gasha{drawn.gashaId}", button.count == GashaPlayCountType.Multi ? "10" : "1");
        Remember();
        TellOfAwakenings(reply.Param);
        bool skips = SaveDataManager.Instance.systemSettings.GasyaProductionSkip;
        // Kept when the stage comes first; whoever skips it goes straight to the results.
        if (!skips)
            UnseenDraw.Keep(reply.Param);
        LoadingManager.Instance.StartLoad(skips ? ScneType.GashaResult : ScneType.GashaStage, LoadUIController.LoadType.Normal);
    }

    /// <summary>Whoever was there already has more of it awake: that is shown once the player has looked at what he has drawn.</summary>
    internal static void TellOfAwakenings(GashaPlayResponse drawn)
    {
        // One draw can bring the same statue more than once, so the state with the highest
        // convergence stands for it: of 2 and 3, the 3 stays.
        var after = drawn.getResultList.Select(static result => result.dataInfo?.statueInfo).OfType<StatueInfo>()
            .GroupBy(static statue => statue.statueuId).ToDictionary(static same => same.Key, static same =>
                same.MaxBy(static now => now.convergence)!);
        // Gathers the items that came with statues under their datauId, so those of repeated
        // results lie together.
        var items = drawn.getResultList.Where(static result => result.dataType == ServerDataType.Statue)
            .SelectMany(static result => result.itemInfo, static (result, item) => (result.datauId, item))
            .ToLookup(static gift => gift.datauId, static gift => gift.item);
        // The awakening screen goes into the history if SetAwakening has something to show, to be
        // met on the way back.
        if (BuildSceneManager.Instance.SetAwakening(AwakeBeforeScene.Gasha, drawn.originalStatueInfo, after, items))
            HistoryManager.Instance.AddDummyHistory(ScneType.AwakeMovie, LoadUIController.LoadType.Normal2);
    }

    IEnumerator Refuse(Status status)
    {
        // A status that isn't listed gets the common text with its code, and the player stays
        // here.
        var (label, showsCode, leadsHome) = refusals.GetValueOrDefault(status, (CommonErrorTextLabel, true, false));
        if (leadsHome)
            LeadHome(label);
        else if (showsCode)
            Common.OpenTextBox(MultiWindowUIController.Type.Single, status, label, "Client_Mes_OK");
        else
            Tell(label);
        // Nothing is refreshed when the way leads home, since closing that message leaves this
        // screen.
        if (!leadsHome)
            yield return ShowAgain();
    }

    static void LeadHome(string label) => Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK",
        callback: static _ => LoadingManager.Instance.JumpLoad(ScneType.Mypage));

    /// <summary>With what the server says now.</summary>
    IEnumerator ShowAgain()
    {
        // Noted before the refresh, so the choice outlives the old list. If Wanted finds nothing
        // afterwards, the top is shown instead.
        Remember();
        yield return Refresh();
        if (Wanted() is { } same)
            Show(same);
        else
            ShowTop();
    }

    // A box and what is left in it

    IEnumerator ShowBox()
    {
        var reply = Api.Ask(new GetBoxGashaRequest { gashaId = gasha?.gashaId ?? 0 });
        yield return reply;
        string address = $"{HttpConst.S3WebURL}{PlatformConst.GashaBaseURL}{gasha?.gashaDetailUrl}/";
        // The page opens on success alone; any other reply leaves the screen as it was.
        if (reply.Succeeded)
            WebViewUIController.StartWebView(reply.Param.html, address, show: true, null);
    }

    IEnumerator ResetBox()
    {
        var reply = Api.Ask(new ResetBoxGashaRequest { gashaId = gasha?.gashaId ?? 0 });
        yield return reply;
        // Success shows the gacha anew. A refusal leads home, with a text of its own for a gacha
        // out of time, and a reply that isn't Ok changes nothing.
        if (reply.Succeeded)
            yield return ShowAgain();
        else if (reply.IsOk)
            LeadHome(reply.Status == Status.E_TIME_OUT ? "GASHA_Massage_06" : CommonErrorTextLabel);
    }
}
