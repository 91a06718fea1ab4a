/*
 * Runs one row of the item list: it shows an item and changes how many of it are laid out. The
 * number itself lives in BuildSceneManager. Buttons set step, OnFrame repeats it while held, and
 * both end in Take, which stores the number and calls changed. The workshop then repaints its
 * list, which brings the row back to SetItem with fresh numbers.
 */
using static Qov.BuildSceneManager;

namespace Qov;

/// <summary>A thing to grow on, with the buttons that say how many of it. Held buttons count on, slowly and then fast.</summary>
public partial class BuildItemGroupController : Component
{
    const float SlowSeconds = 0.2f, FastSeconds = 0.02f, SecondsUntilFast = 2;
    const int Most = 99;

    [Authored] BaseImgScript picture;
    [Authored] BaseTextBox itemNameText, itemGivesText, iconNumText, itemNumText, disableReasonText;
    [Authored] BaseImgButtonCallbackEvent iconButton, plusButton, minusButton, maxButton, minButton;

    ExpItemInfo item = new();
    Action? changed;
    BuildItemDetailsUIController? details;
    /// <summary>
    /// 1 while plus is held, -1 for minus, 0 when nothing is counting.
    /// </summary>
    int step;
    float held, sinceStep;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    int Count => Manager.GetUseItemCount(item.itemId);
    /// <summary>
    /// With 250 in store the limit is 99, with 7 it is 7.
    /// </summary>
    int Limit => Math.Min(Most, item.count);

    protected override void OnFirstFrame()
    {
        plusButton.downCallEvent = _ => Hold(1);
        minusButton.downCallEvent = _ => Hold(-1);
        // A finger that slides off the button stops the count just as lifting it does.
        plusButton.upCallEvent = minusButton.upCallEvent = plusButton.touchExitCallEvent = minusButton.touchExitCallEvent = _ => step = 0;
        this.On(maxButton, TakeMost);
        this.On(minButton, () => Take(0));
        iconButton.LongPressedTime = GameConst.ThumbnailLongPressedTime;
        // Item and window are read when the press happens, so handlers set once still fit after
        // the row has been given another item.
        iconButton.longPressedCallEvent = () => details?.Show(item);
        iconButton.downCallEvent = _ =>
        {
            if (details is { IsOpen: true })
                details.Show(item);
        };
    }

    /// <summary>A row that is used again begins anew: nobody holds its buttons.</summary>
    public void SetItem(ExpItemInfo info, BuildItemDetailsUIController window, Action onChange)
    {
        // Each counted step repaints the list and comes through here with the same item; clearing
        // step then would end the hold after one count.
        if (item.itemId != info.itemId)
            step = 0;
        item = info;
        details = window;
        changed = onChange;
        CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, picture.Object,
            ResourceConst.GetItemThumnailAssetName(info.itemId));
        itemNameText.SetTextLabel(info.name);
        itemGivesText.SetText(info.stack > 0 ? TextManager.Instance.GetStringFormat("Growth_ItemWakes", info.stack)
            : TextManager.Instance.GetStringFormat("Growth_ItemGives", GrowthRules.Exp(info, 1, Manager.Grower)));
        iconNumText.SetIntegerText(info.count);
        itemNumText.SetIntegerText(Count);
        bool canAdd = Manager.CanAddItem(item.itemId, out var reason) && Count < Limit;
        plusButton.Interactable(canAdd);
        // An item can be addable and still come with a reason; plus stays usable then, but the
        // jump to the most does not.
        maxButton.Interactable(canAdd && reason == CantSelectItemReason.None);
        minusButton.Interactable(Count > 0);
        minButton.Interactable(Count > 0);
        disableReasonText.SetTextLabel(reason switch
        {
            CantSelectItemReason.NotEnoughGold => "ThumbnailText_009",
            CantSelectItemReason.LevelMax => Manager.IsFullyGrown ? "ThumbnailText_003" : "ThumbnailText_010",
            CantSelectItemReason.NotUseMind => "Growth_Apart",
            CantSelectItemReason.TooManyKinds => "ThumbnailText_034",
            _ => "",
        });
        disableReasonText.Object.Active = !canAdd && Count == 0;
    }

    void Hold(int direction)
    {
        step = direction;
        held = sinceStep = 0;
        Step();
    }

    protected override void OnFrame()
    {
        if (step == 0)
            return;
        held += Clock.RealDelta;
        sinceStep += Clock.RealDelta;
        // The first two seconds count every 0.2 seconds, after that every 0.02. There is at most
        // one step a frame: at 60 frames a second the fast pace is every second frame, about 30 a
        // second.
        if (sinceStep < (held < SecondsUntilFast ? SlowSeconds : FastSeconds))
            return;
        sinceStep = 0;
        Step();
    }

    void Step()
    {
        int count = Count + step;
        // Counting up asks about the limit and the manager, counting down only stops at 0. A
        // refused step ends the hold.
        if (step > 0 ? count <= Limit && Manager.CanAddItem(item.itemId, out _) : count >= 0)
            Take(count);
        else
            step = 0;
    }

    /// <summary>As many as there is gold and use for.</summary>
    void TakeMost()
    {
        int count = Limit;
        // Tries downwards from the limit. With 5 laid out, a limit of 40 and 12 allowed, it ends
        // at 12; if nothing above 5 is allowed it stops at 5, and Take does nothing.
        while (count > Count && !Manager.CanSelectItem(item.itemId, count, out _))
            count--;
        Take(count);
    }

    void Take(int count)
    {
        if (count == Count)
            return;
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SELECT2);
        // Stored before changed is called, because the listeners work out level and price from the
        // manager.
        Manager.SetUseItem(item.itemId, count);
        changed?.Invoke();
    }
}
