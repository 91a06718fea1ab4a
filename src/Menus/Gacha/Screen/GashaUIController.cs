/*
 * Fetches the open gachas, shows either the top list or a single gacha, and presents its statues
 * and minds in turn. OnFirstFrame wires the buttons and opens with StartLoad, which fills the
 * picture pools, asks for the list, and then goes to Show or ShowTop as Wanted decides. Show
 * stores the choice in gasha, fills the page and starts Appeal, a routine that keeps setting unit
 * and turning. The unit button reads the first when pressed, and OnFrame rotates the second. Show
 * and ShowTop both stop the running Appeal, so two of them never compete for the display.
 */
using System.Collections;
using System.Numerics;
using static Qov.GashaListResponse;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>The gacha screen: one gacha with those who wait in it, and the buttons to draw.</summary>
public partial class GashaUIController : Component
{
    /// <summary>Degrees a second, and where a statue begins: so it looks at the player while he reads its name.</summary>
    const float Turning = 15, TurnedAtFirst = -40;

    /// <summary>
    /// StartLoad fills these and OnDestroyed gives them back; both walk this one list, so a pool
    /// added here is covered at both ends.
    /// </summary>
    static readonly ImagePoolType[] pools = [ImagePoolType.ItemThumnail, ImagePoolType.StatueThumnail, ImagePoolType.MindThumnail];

    [Authored] SceneObject GashaUi;
    [Authored] GashaTopUIController top;
    [Authored] MindFrame mindFrame;
    [Authored] BaseImgButtonCallbackEvent infoButton, termsButton, boxButton, boxResetButton;
    [Authored] BaseTextBox gashaNameText, endText, appealText;
    [Authored] SceneObject boxGroup, purse;

    /// <summary>What the player has of that which he pays with here, as far as the header doesn't tell.</summary>
    [Authored] List<GashaPurseUI> purseList;

    /// <summary>Tells all about the one who is shown.</summary>
    [Authored] BaseImgButtonCallbackEvent unitButton;
    [Authored] BaseTextBox unitNameText;
    [Authored] RarityPartUI unitStars;

    /// <summary>Seconds that each of those who wait is shown.</summary>
    [Authored] float appealInvervalTime = 9;

    [Authored] List<GashaPlayButtonUI> playButtonList;

    /// <summary>
    /// Matches playButtonList by index, but may be shorter; slots past its end are hidden, so their
    /// index is never pressed.
    /// </summary>
    readonly List<GashaPlayButton> buttons = [];
    GashaListResponse list = new();
    GashaInfo? gasha;
    /// <summary>
    /// Set by Appeal at each change; null until the first one is shown.
    /// </summary>
    GashaDataInfo? unit;
    Routine? appeal;
    /// <summary>
    /// The statue that OnFrame rotates; null while a mind or the top list is shown.
    /// </summary>
    SceneObject? turning;

    static GashaSceneManager Manager => GashaSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;
    static UserInfo Player => RequestResponseManager.Instance.responseCacheManager.userInfo ?? new();

    protected override void OnFirstFrame()
    {
        GashaUi.Active = false;
        top.Chosen = Show;
        this.On(unitButton, () =>
        {
            // Read at the moment of the press, so it opens whoever Appeal is showing then.
            if (unit?.statueInfo is { } statue)
                UnitInfoUIController.Show(statue);
            else if (unit?.mindInfo is { } mind)
                UnitInfoUIController.Show(mind);
        });
        this.On(infoButton, () => OpenPage($"{PlatformConst.GashaBaseURL}{gasha?.gashaDetailUrl}/detail.html"));
        this.On(termsButton, static () => OpenPage(PlatformConst.CommercialURL));
        this.On(boxButton, ShowBox);
        this.On(boxResetButton, () => Ask("BOX_GASHA_Massage_03", ResetBox));
        for (int i = 0; i < playButtonList.Count; i++)
        {
            // A lambda captures the loop variable itself, which would equal playButtonList.Count
            // by the time of a press; the copy keeps each button's own index.
            int index = i;
            this.On(playButtonList[i].button, () => Press(buttons[index]));
        }
        SetUpWindows();
        this.Open(StartLoad());
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in pools)
            Common.DestroyPool(pool, forceDestroy: false);
    }

    IEnumerator StartLoad()
    {
        foreach (var pool in pools)
            yield return Common.InitPool(pool, 10);
        yield return Refresh();
        // Has to follow Refresh, because the picture names come from the list it fetched.
        yield return Manager.LoadPictures(list.gashaList.Select(static item => item.gashaWindow));
        Manager.gashaController?.ShowBehind(ViewType.DetailView);
        if (Wanted() is { } wanted)
            Show(wanted);
        else
            ShowTop();
        // The scene is announced only once no statue is loading any more.
        yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.SceneShow, "FooterUI");
    }

    /// <summary>What is open now, with this player's prices and what he has to pay with.</summary>
    IEnumerator Refresh()
    {
        var reply = Api.Ask(new GashaListRequest());
        yield return reply;
        // A failed reply leaves the previous list in place, here and in the manager.
        if (!reply.Succeeded)
            yield break;
        Manager.gashaListAll = list = reply.Param;
    }

    /// <summary>The one that another screen asked for, or the one that was open before the draw.</summary>
    GashaInfo? Wanted()
    {
        if (Player.statueNum < 2)
            return list.gashaList.FirstOrDefault(); // a first visit has no choice to make
        // The wishes are copied, then cleared, so each is followed only once; the local function
        // below still needs steps after the reset.
        var (id, steps, category) = (Manager.gashaGroupId, Manager.gashaStepGroupId, Manager.gashaCategoryId);
        Manager.gashaGroupId = Manager.gashaStepGroupId = -1;
        Manager.gashaCategoryId = GashaCategory.None;
        // An id of zero or more outranks the category. If gacha 12 was step one of group 3 and has
        // left the list, the first search finds nothing and the second takes the item with stepFlg
        // 1 and stepGroup 3. Null leads to the top list.
        if (id >= 0)
            return list.gashaList.Find(item => item.gashaId == id) ?? list.gashaList.Find(IsNextStep);
        return category switch
        {
            GashaCategory.Statue => list.gashaList.Find(static item => item.IsStatue),
            GashaCategory.Mind => list.gashaList.Find(static item => item.IsMind),
            GashaCategory.Event => list.gashaList.Find(static item => item.gashaType is GashaType.EventStatue or GashaType.EventMind),
            _ => null,
        };

        // Each step of a gacha is one of its own, and leaves when it was drawn.
        bool IsNextStep(GashaInfo item) => item.stepFlg == 1 && (item.stepGroup == steps || item.gashaId == steps);
    }

    // Which one

    void ShowTop()
    {
        // Stopped first, or the routine would go on to put its next statue over the top list.
        appeal?.Stop();
        gasha = null;
        turning = null;
        GashaUi.Active = false;
        mindFrame.Hide();
        Manager.Show(null, ViewType.None);
        top.SetGasyaTop(list.gashaList, list.frenzyTextId);
    }

    void Show(GashaInfo chosen)
    {
        top.GasyaTopActiveFalse();
        // Only the way from the top list into a gacha adds a step; changing from one gacha to
        // another adds none, so a single step back leads to the top. ShowTop clears gasha, which
        // arms this again.
        if (gasha is null)
            HistoryManager.Instance.AddHistoryData(new StepBack(ShowTop));
        gasha = chosen;
        GashaUi.Active = true;
        Manager.gashaNameLabel = chosen.gashaName;
        // The stage reads this later to choose the music for the draw.
        Manager.gashaType = chosen.IsMind ? GashaRewardType.Mind : GashaRewardType.Statue;
        Manager.gashaController?.ShowBehind(ViewType.DetailView);
        gashaNameText.SetTextLabel(chosen.gashaName);
        var end = TimeManager.GetDateTime(chosen.end);
        endText.Object.Active = GashaGroupUIController.HasEnd(end);
        endText.SetText(GashaGroupUIController.GetTimeLeft(end - RequestResponseManager.Instance.serverTime));
        appealText.SetText(AppealOf(chosen));
        SetBoxGasha(chosen);
        // Comes after gasha is set, because Kind reads it, and before ShowPurse, which looks
        // through the buttons made here.
        SetUpPlayButtons(chosen);
        ShowPurse(chosen);
        appeal?.Stop();
        appeal = Start(Appeal(chosen.gashaAppealInfo));
    }

    static string AppealOf(GashaInfo chosen)
    {
        string label = chosen.appealTextId;
        if (label == "")
            label = chosen.gashaName.Replace("_NAME", "_DETAIL", StringComparison.Ordinal);
        // Where the label was derived from the name, "X_NAME" has become "X_DETAIL"; a name
        // without "_NAME" is looked up unchanged.
        string text = TextManager.Instance.GetString(label);
        if (chosen.boxFlag == 1)
            text += "\n" + TextManager.Instance.GetStringFormat("GASHA_BoxLeft", chosen.boxRemain);
        return text;
    }

    string Kind => gasha is { IsMind: true } ? "Mind" : "Statue";

    void SetUpPlayButtons(GashaInfo chosen)
    {
        buttons.Clear();
        buttons.AddRange(GashaPlayButton.Of(chosen, list.itemList));
        // The first button that is enabled and lacks nothing is marked as the main one: with lacks
        // of 3, 0 and 0, all enabled, that is index 1. If none qualifies it is -1, which matches
        // no slot.
        int main = buttons.FindIndex(button => button.isEnabled && button.Lack(list.itemList) == 0);
        for (int i = 0; i < playButtonList.Count; i++)
        {
            playButtonList[i].rootObject.Active = i < buttons.Count;
            if (i < buttons.Count)
                playButtonList[i].Show(buttons[i], Kind, buttons[i].MarkFor(chosen, list.itemList), i == main,
                    buttons[i].Lack(list.itemList) == 0);
        }
    }

    /// <summary>Points and the like, or his stones, where those from the shop count for more.</summary>
    void ShowPurse(GashaInfo chosen)
    {
        int[] held = chosen.payType == PayType.Item ? [chosen.itemId] : [];
        // A button paid with paid stones replaces the item chosen above, so both kinds of stones
        // are shown instead.
        if (buttons.Exists(static button => button.itemId == PurseItem.PaidStones))
            held = [PurseItem.Stones, PurseItem.PaidStones];
        purse.Active = held.Length > 0;
        // Slots without anything to show are given -1 in place of an item id.
        for (int i = 0; i < purseList.Count; i++)
            purseList[i].Show(i < held.Length ? held[i] : -1, list.itemList);
    }

    void SetBoxGasha(GashaInfo chosen)
    {
        boxGroup.Active = chosen.boxFlag == 1;
        // 1 shows the reset button ready to press, 2 shows it but refuses the press, and any other
        // value hides it.
        boxResetButton.SetActive(chosen.boxResetEnable is 1 or 2);
        boxResetButton.Interactable(chosen.boxResetEnable == 1);
    }

    // Those who wait in it, one after another

    IEnumerator Appeal(List<GashaAppealInfoData> waiting)
    {
        // Runs round until it is stopped: three entries give 0, 1, 2, 0. An empty list ends it
        // before the remainder would divide by zero.
        for (int i = 0; waiting.Count > 0; i = (i + 1) % waiting.Count)
        {
            unit = waiting[i].dataInfo;
            var (statue, mind) = (unit?.statueInfo, unit?.mindInfo);
            unitNameText.SetTextLabel(statue?.name ?? mind?.name);
            unitStars.Show(statue?.rare ?? mind?.rare ?? 0);
            mindFrame.Hide();
            // For a mind the statue is null, and the frame is filled just below instead.
            Manager.Show(statue, ViewType.DetailView);
            if (mind is not null)
                yield return mindFrame.Show(mind);
            // The statue's object is fetched only after loading has ended; until then turning
            // still holds the one before.
            yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
            turning = statue is null ? null : StatueAndPedestalObjectManager.Instance.GetSelectStatueObject(statue.statueId);
            turning?.LocalAngles = new Vector3(0, TurnedAtFirst, 0);
            // With nobody to change to, the routine ends here; the statue keeps turning, since
            // OnFrame does that.
            if (waiting.Count == 1)
                yield break;
            yield return Wait.Seconds(appealInvervalTime);
        }
    }

    protected override void OnFrame()
    {
        // The object may have been destroyed since Appeal stored it. Scaled by the frame time, the
        // turn is 15 degrees a second at any frame rate: from -40 it reaches 95 after nine
        // seconds.
        if (turning.Exists())
            turning.LocalAngles += new Vector3(0, Turning * Clock.Delta, 0);
    }

    /// <summary>The back key, and every button that means the same, leads out of a window, then a gacha, then the vault.</summary>
    sealed class StepBack(Action back) : HistoryData(HistoryType.Window, LoadUIController.LoadType.Blank)
    {
        public override void RunBack() => back();
        public override string ToString() => "Gacha";
    }

    /// <summary>
    /// Callers pass only the part after the common web address, which is put in front here.
    /// </summary>
    static void OpenPage(string path) => WebViewUIController.StartWebView(HttpConst.S3WebURL + path, show: true, null);
}
