/*
 * Plays the login gifts as one long coroutine. Play reads the granted bonuses from the login
 * response that is already there, stages the looping ones with PlayDay and then the others with
 * PlaySingle. The waits of For and ForTap depend on runType: Skip ends them, and the coroutine
 * sets it back to Run where the next tap is to count anew. Gifts in the waiting list are held back
 * from the header until Give takes them out; OnDestroyed releases what is left. The back key stays
 * locked while the stage runs, and stepping back in the history ends it.
 */
using System.Collections;

namespace Qov;

/// <summary>
/// Stages what today's login brought: first the daily stamps, then single gifts. The server has granted it all already.
/// A tap or the back key goes on, whatever is being waited for.
/// </summary>
public partial class LoginBonusUIController : Component
{
    /// <summary>
    /// Only Run makes a wait hold. Skip stays in force through all following waits until the
    /// coroutine sets Run again, so one tap can pass several animations.
    /// </summary>
    enum State { None, Run, Skip }

    const int Days = 7, PoolSize = 20;

    /// <summary>A day of the panel: its gift and its stamp.</summary>
    [Authored]
    public partial class DayAnimators
    {
        [Authored(Plays = "Got>GotEnd Next>NextEnd Normal")] public Animator item;
        [Authored(Plays = "Wait In>Struck>End Blank")] public Animator stamp;
    }

    [Authored]
    public partial class DailyPanel
    {
        public BaseTextBox title;
        [Authored(Plays = "In>Wait Out>End")] public Animator panelAnimator;

        /// <summary>Shakes when the stamp falls on it.</summary>
        [Authored(Plays = "Struck")] public Animator panelTable;
        [Authored(Plays = "In")] public Animator tapAnimator;
        public BaseImgButtonCallbackEvent skipButton;
        public List<ItemIconController> iconList;
        public List<DayAnimators> dayList;
    }

    [Authored]
    public partial class SinglePanel
    {
        public BaseTextBox title, detail;
        [Authored(Plays = "In>Wait Out>End")] public Animator panelAnimator;
        [Authored(Plays = "In")] public Animator tapAnimator;
        public BaseImgButtonCallbackEvent skipButton;

        /// <summary>Copied under its parent for each gift.</summary>
        public SceneObject iconBase;
    }

    [Authored] DailyPanel daily;
    [Authored] SinglePanel single;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Gifts whose lines are still held in PurseNumber. An entry must leave the list when its hold
    /// is released, or OnDestroyed would release it a second time.
    /// </summary>
    readonly List<GetLoginBonus> waiting = [];
    State runType;

    /// <summary>
    /// The buttons work before Play has finished loading, but a tap in that time is lost, since
    /// Play sets Run only after the screen is open.
    /// </summary>
    protected override void OnFirstFrame()
    {
        this.On(daily.skipButton, Skip);
        this.On(single.skipButton, Skip);
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBackKey);
        Start(Play());
    }

    /// <summary>
    /// Undoes what a screen closed halfway leaves behind: the key lock, and the holds of gifts that
    /// were never staged.
    /// </summary>
    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBackKey);
        HistoryManager.ReleaseBackKey(nameof(LoginBonusUIController));
        thumbnails.Release();
        waiting.ForEach(static day => PurseNumber.Hold(Lines(day), -1));
    }

    void Skip() => runType = State.Skip;

    /// <summary>
    /// The back key counts as a tap only outside of loading, and only for a history event that does
    /// not itself go back.
    /// </summary>
    void OnBackKey(CommonUIManager.EventParameter parameter)
    {
        if (!LoadingManager.Instance.IsLoading && parameter is HistoryManager.HistoryManagerEvent { doHistoryBack: false })
            Skip();
    }

    /// <summary>Until the animator stands in the state, or the player taps. A trigger needs a frame to be heard.</summary>
    Wait For(Animator animator, string state) => Wait.Until(() => runType != State.Run || animator.Is(state));

    Wait ForTap() => Wait.ForPlayer(() => runType != State.Run);

    /// <summary>
    /// The order matters: the gifts are held first and the user's data is asked for afterwards, so
    /// the fresh numbers do not show them in the header before their turn.
    /// </summary>
    IEnumerator Play()
    {
        yield return this.Open(thumbnails.Prepare(PoolSize));

        HistoryManager.LockBackKey(nameof(LoginBonusUIController));
        runType = State.Run;
        // A missing response gives an empty list; the stage then runs through without a panel and
        // steps back. Bonuses without login info are dropped here, which is why the later code may
        // use it with an exclamation mark.
        var granted = (RequestResponseManager.Instance.GetResponse<GetLoginBonusResponse>()?.loginBonusInfo ?? [])
            .Where(static bonus => bonus.getLoginBonusInfo is not null).ToList();
        waiting.AddRange(granted.Select(static bonus => bonus.getLoginBonusInfo!));
        waiting.ForEach(static day => PurseNumber.Hold(Lines(day)));
        yield return Api.Ask(new UserInfoRequest());

        var loops = granted.Where(static bonus => bonus is { type: LoginBonusType.LoginBonus, loopFlg: BoolType.True }).ToList();
        foreach (var bonus in loops)
            yield return PlayDay(bonus, bonus.getLoginBonusInfo!);
        // A tap left over from the last day would otherwise cut the closing animation short.
        runType = State.Run;
        if (loops.Count > 0)
        {
            daily.panelAnimator.SetTrigger("Out");
            yield return For(daily.panelAnimator, "End");
        }

        // Bonuses of another type are not staged at all; their holds last until OnDestroyed.
        foreach (var bonus in granted.Where(static bonus =>
            bonus is { type: LoginBonusType.LoginTotalBonus } or { type: LoginBonusType.LoginBonus, loopFlg: BoolType.False }))
            yield return PlaySingle(bonus, bonus.getLoginBonusInfo!);

        HistoryManager.ReleaseBackKey(nameof(LoginBonusUIController));
        HistoryManager.Instance.ExecBack();
    }

    /// <summary>
    /// Days count from 1, the list from 0: day 1 is entry 0. Day 0 or a day beyond the list gives
    /// null, which the callers have to handle.
    /// </summary>
    DayAnimators? Day(int day) => day >= 1 && day <= daily.dayList.Count ? daily.dayList[day - 1] : null;

    static List<RewardItemSet> Lines(GetLoginBonus day) => day.dataList.ConvertAll(RewardLines.Of);

    /// <summary>The server has given them already, but only now the header counts them.</summary>
    IEnumerator Give(LoginBonusInfo bonus, GetLoginBonus granted, SceneObject from)
    {
        // The hold goes just before the reward is shown. Remove answers false for a gift that has
        // left the list already, so a hold is never released twice here.
        if (waiting.Remove(granted))
            PurseNumber.Hold(Lines(granted), -1);
        yield return RewardUIController.Take(Lines(granted), from, bonus.name);
    }

    IEnumerator PlayDay(LoginBonusInfo bonus, GetLoginBonus granted)
    {
        int today = granted.day;
        daily.title.SetTextLabel(bonus.name);
        // Zip ends with the shorter list, so surplus icons keep what they showed and surplus days
        // are left out.
        foreach (var (icon, day) in daily.iconList.Zip(bonus.loginBonusList))
            ShowDay(icon, day);
        // The days before today get their stamps without the fall: with today = 3 these are days 1
        // and 2, with today = 1 none.
        for (int day = 1; day < today; day++)
            Change(Day(day)?.stamp, "Blank", "Wait");
        daily.panelAnimator.SetTrigger("In");
        yield return For(daily.panelAnimator, "Wait");

        // A day that the panel has no place for gets no stamp, but its gift is still handed over,
        // from the panel itself.
        if (Day(today) is not { } now)
        {
            yield return Give(bonus, granted, daily.panelAnimator.Object);
            yield break;
        }
        Change(now.stamp, "Blank", "In");
        yield return For(now.stamp, "Struck");
        daily.panelTable.SetTrigger("Struck");
        yield return For(now.stamp, "End");
        // A tap during the stamp has passed the waits up to here; from now on a new one is needed.
        runType = State.Run;
        Change(now.item, "Blank", "Got");
        yield return Give(bonus, granted, daily.iconList.ElementAtOrDefault(today - 1)?.Object ?? now.item.Object);
        yield return For(now.item, "GotEnd");
        runType = State.Run;

        // After the last day the panel begins again: 6 gives 7, but 7 gives 8, which is more than
        // Days and so becomes 1. Day 1 then gets no "Next" animation.
        int tomorrow = today + 1 > Days ? 1 : today + 1;
        if (Day(tomorrow) is not { } next)
            yield break;
        if (tomorrow != 1)
        {
            Change(next.item, "Normal", "Next");
            yield return For(next.item, "NextEnd");
        }
        daily.tapAnimator.SetTrigger("In");
        yield return ForTap();

        // The next looping bonus uses the same panel, so stamps and items go back to their blank
        // and normal states, each with its earlier trigger cleared.
        for (int day = 1; day < today; day++)
            Change(Day(day)?.stamp, "Wait", "Blank");
        Change(now.stamp, "In", "Blank");
        Change(now.item, "Got", "Normal");
        Change(next.item, "Next", "Normal");
        runType = State.Run;
    }

    /// <summary>
    /// After a skipped wait the old trigger may still be pending and would fire later on top of the
    /// new one, so it is cleared first. Without an animator nothing happens.
    /// </summary>
    static void Change(Animator? animator, string old, string trigger)
    {
        animator?.ResetTrigger(old);
        animator?.SetTrigger(trigger);
    }

    /// <summary>
    /// The day's own icon comes first, then its first gift. With neither, the icon stays as it is.
    /// </summary>
    static void ShowDay(ItemIconController icon, LoginBonus day)
    {
        if (day.icon != "")
            icon.SetItemSet(day.icon, day.num);
        else if (day.dataList.FirstOrDefault() is { } gift)
            icon.SetThumnail(gift.dataType, gift.dataId, gift.count);
    }

    IEnumerator PlaySingle(LoginBonusInfo bonus, GetLoginBonus granted)
    {
        single.title.SetTextLabel(bonus.name);
        single.detail.SetTextLabel(bonus.detail);
        var icons = new List<SceneObject>();
        // Gifts are ordered by id without regard to case; those with equal ids keep the server's
        // order.
        foreach (var gift in granted.dataList.OrderBy(static gift => gift.dataId, StringComparer.OrdinalIgnoreCase))
        {
            var icon = single.iconBase.Copy(single.iconBase.Parent);
            icon.Active = true;
            icon.Get<ItemIconController>()?.SetThumnail(gift.dataType, gift.dataId, gift.count);
            icons.Add(icon);
        }
        single.panelAnimator.SetTrigger("In");
        yield return For(single.panelAnimator, "Wait");
        // A tap that cut the opening short must not also close the panel, so the player is asked
        // for a new one.
        runType = State.Run;
        single.tapAnimator.SetTrigger("In");
        yield return ForTap();
        runType = State.Run;
        yield return Give(bonus, granted, single.iconBase.Parent!);
        single.panelAnimator.SetTrigger("Out");
        yield return For(single.panelAnimator, "End");
        // The copies go only after the panel has closed; left in place, they would stand among the
        // icons of the next bonus.
        icons.ForEach(static icon => icon.Destroy());
        runType = State.Run;
    }
}
