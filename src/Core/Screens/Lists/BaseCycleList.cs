using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>
/// Banners in an endless ring: one is shown, its neighbours wait beside it. It moves by a flick or by itself. The motion is the
/// items' animators'; a trigger's first digit is the place that it leads from or to: 2 the middle, 3 the right, 1 the left, 0 none.
/// </summary>
public partial class BaseCycleList : Component
{
    /// <summary>A slow drag of this share of the width turns the ring; a shorter one lets it go back.</summary>
    const float turnsFrom = 0.2f;

    const float backSpeed = 20;

    [Authored] public SceneObject itemBase;
    [Authored(Optional = true)] public SceneObject? itemPageBase;
    [Authored] public SceneObject itemParent;
    [Authored(Optional = true)] public SceneObject? itemPageParent;
    [Authored(Optional = true)] public FlickChecker? touchArea;
    [Authored(Optional = true)] public ButtonTouchEvent? toucheAreaButton;

    /// <summary>Moves by itself.</summary>
    [Authored] public bool autoCycle = false;

    [Authored] public float intervalTimeSec = 5;

    readonly LinkedList<ItemInfo> itemList = [];
    readonly Timer autoCycleTimer = new(TimeMode.SystemTime);
    Vector2 flickVelocity;
    bool onClickFlag, isPlay, isHeld;

    /// <summary>How far the finger has pulled the items from their places.</summary>
    float pull;

    /// <summary>Of exactly two items, the second is shown: they go to and fro instead of round.</summary>
    bool showsSecondOfTwo;

    event Action? clickCallEventList;
    event Action<int>? updatePageCallEventList;

    sealed record ItemInfo(SceneObject itemObj, Animator? itemAnimator, Animator? pageAnimator);

    /// <summary>The shown item, in the order in which they were made.</summary>
    public int CurrentShowIdx { get; set; }

    /// <summary>Makes one more item, to be filled by the caller.</summary>
    public SceneObject CreateItem()
    {
        itemBase.Active = false;
        var item = itemBase.Copy(itemParent);
        item.Active = true;
        SceneObject? page = null;
        if (itemPageBase is not null)
        {
            itemPageBase.Active = false;
            page = itemPageBase.Copy(itemPageParent ?? itemPageBase.Parent);
            page.Active = true;
        }
        var info = new ItemInfo(item, item.Get<Animator>(), page?.Get<Animator>());
        int place = itemList.Count;
        itemList.AddLast(info);
        info.itemAnimator?.SetTrigger(place < 2 ? $"{place + 2}_wait" : "1_wait");
        return item;
    }

    public void SetOnClickEvent(Action handler) => clickCallEventList += handler;

    /// <summary>Gets the index that is shown now.</summary>
    public void SetOnUpdatePageEvent(Action<int> handler) => updatePageCallEventList += handler;

    public void PlayStart()
    {
        Init();
        isPlay = true;
    }

    public void Init()
    {
        touchArea?.onFlick = OnFlick;
        toucheAreaButton?.clickCallEvent = e => onClickFlag = e is not { IsDragging: true };
        showsSecondOfTwo = false;
        Light(itemList.First);
        AutoCycleTimeReset();
    }

    public void AutoCycleTimeReset() => autoCycleTimer.SetTimer(intervalTimeSec);

    void OnFlick(Vector2 velocity)
    {
        flickVelocity += velocity with { Y = 0 };
        flickVelocity = touchArea?.LimitFlickVelocity(flickVelocity) ?? flickVelocity;
    }

    protected override void OnFrame()
    {
        if (!isPlay || FollowFinger())
            return;
        if (flickVelocity != Vector2.Zero)
        {
            if (flickVelocity.X < 0)
                Next();
            else
                Prev();
            flickVelocity = Vector2.Zero;
            AutoCycleTimeReset();
            onClickFlag = false;
        }
        else if (onClickFlag)
        {
            clickCallEventList?.Invoke();
            onClickFlag = false;
        }
        else if (autoCycle && !autoCycleTimer.IsRunning())
            Next();
    }

    /// <summary>The items follow the finger; let go, they turn or glide back.</summary>
    bool FollowFinger()
    {
        bool wasHeld = isHeld;
        isHeld = touchArea is { isFlick: true };
        if (isHeld)
            pull = itemList.Count < 2 ? 0 : touchArea!.Way.X / Canvas.PointsPerUnit;
        else if (wasHeld && flickVelocity == Vector2.Zero && MathF.Abs(pull) > Object.NeedArea().Size.X * turnsFrom)
            flickVelocity = new Vector2(pull, 0);
        else if (pull != 0)
            pull = MathF.Abs(pull) < 1 ? 0 : pull * MathF.Exp(-Clock.RealDelta * backSpeed);
        itemParent.LocalPosition = itemParent.LocalPosition with { X = pull };
        return isHeld;
    }

    public void Next() => Move(forward: true);

    public void Prev() => Move(forward: false);

    void Move(bool forward)
    {
        int count = itemList.Count;
        if (count < 2)
        {
            AutoCycleTimeReset();
            return;
        }
        if (itemList.First!.Value.itemAnimator is { IsActive: true, NormalizedTime: < 1 })
            return; // still on its way
        if (count == 2)
            forward = !showsSecondOfTwo;

        int place = 0;
        foreach (var item in itemList)
            item.itemAnimator?.SetTrigger(forward ? NextTrigger(place++, count) : PrevTrigger(place++, count));
        if (count == 2)
            showsSecondOfTwo = forward;
        else if (forward)
        {
            var head = itemList.First;
            itemList.RemoveFirst();
            itemList.AddLast(head);
        }
        else
        {
            var tail = itemList.Last!;
            itemList.RemoveLast();
            itemList.AddFirst(tail);
        }
        Light(showsSecondOfTwo ? itemList.Last : itemList.First);
        AutoCycleTimeReset();
        CurrentShowIdx = (CurrentShowIdx + (forward ? 1 : count - 1)) % count;
        updatePageCallEventList?.Invoke(CurrentShowIdx);
    }

    static string NextTrigger(int place, int count)
    {
        if (place < 3)
            return $"{place + 2}_left";
        return place == count - 1 ? "1_left" : "0_wait";
    }

    static string PrevTrigger(int place, int count)
    {
        if (count == 2)
            return $"{place + 1}_right";
        if (place < 2)
            return $"{place + 2}_right";
        return (count - place) switch { 1 => "1_right", 2 => "0_right", _ => "0_wait" };
    }

    /// <summary>Lights the dot of one item and no other.</summary>
    void Light(LinkedListNode<ItemInfo>? shown)
    {
        foreach (var item in itemList)
            item.pageAnimator?.SetTrigger(item == shown?.Value ? "On" : "Off");
    }
}
