/*
 * Binds one panel to one battle member at a time. Init must come first: it stores the handle, team
 * and boss flag that later calls and the button's callbacks read, and clears the marks a former
 * occupant may have left. UpdateInfo then redraws health, type, buffs and choosability from the
 * current state, while the small Update and Show methods switch single marks in between. Dispose
 * clears the handle and hides the panel, which frees it for the next Init.
 */
namespace Qov.dtbattle;

/// <summary>Somebody's panel: who he is, how he is, and whether he can be aimed at. It is free until somebody takes it.</summary>
public partial class DTBattleTeamUIController : Component
{
    /// <summary>The place of a buff's icon.</summary>
    [Authored]
    public partial class BuffDebuffIconInfo
    {
        public SceneObject rootObject = null!;
        public Image icon = null!;
        public BaseTextBox restTurnBox = null!;
        public BaseTextBox buffCount = null!;
    }

    [Authored] Animator animator;
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] SceneObject thumnail;
    [Authored] BaseTextBox? nameText;
    [Authored] BaseTextBox levelText;
    [Authored] HpBar hpBar;
    [Authored] SceneObject retireObj, targetCursorObj, reachObj, actorObj, bossLabel, buffDebuffPlus;
    [Authored] SceneObject? advantageImg, weakImg;
    [Authored] SceneObject countDown;
    [Authored] BaseTextBox countDownTimerBox;
    [Authored] List<SceneObject> typeIcons;

    /// <summary>Letters that tell equal enemies apart.</summary>
    [Authored] List<SceneObject> labelList;
    [Authored] List<BuffDebuffIconInfo> buffDebuffIconList;

    /// <summary>
    /// Set by a long press and cleared when the button goes down, so the click that ends a long
    /// press doesn't change the target as well.
    /// </summary>
    bool isLongPressed;

    /// <summary>Invalid while the panel is free.</summary>
    public ObjectHandle ManagedCharaHandle { get; private set; }
    public TeamType TeamType { get; private set; }
    public bool IsBoss { get; private set; }

    /// <summary>The red number: turns until his next big attack; below 0 nobody knows.</summary>
    public int CountDown { get; private set; }

    /// <summary>Somebody moves in.</summary>
    public void Init(TeamCharacterInfo member, Action<ObjectHandle> onLongPressedCallback)
    {
        Object.Active = true;
        ManagedCharaHandle = member.handle;
        TeamType = member.teamType;
        IsBoss = member.attribute == InTeamAttribute.Boss;
        button.LongPressedTime = GameConst.DTBattleTeamIconLongPressedTIme;
        button.downCallEvent = _ => isLongPressed = false;
        button.longPressedCallEvent = () =>
        {
            isLongPressed = true;
            // The handle is read when the press happens, not when the callback is set, so it is
            // whoever holds the panel then.
            onLongPressedCallback(ManagedCharaHandle);
        };
        button.SetOnClickEvent(() =>
        {
            if (!isLongPressed)
                BattleProxy.SendEvent(BattleProxyEventType.TargetChanged, ManagedCharaHandle);
        });
        nameText?.SetTextLabel(GameConst.GetShortNameLabel(member.statueInfo.name));
        bossLabel.Active = IsBoss;
        member.ShowLetter(labelList);
        // A negative count hides the number; this and the next calls bring the panel to a neutral
        // look before the first UpdateInfo.
        UpdateCountDown(-1);
        UpdateTarget(false);
        ShowReach(false);
        ShowActor(false);
        HideAffinity();
        Thumbnails.ShowStatue(thumnail, member.statueInfo.statueId);
    }

    public void UpdateInfo(BattleIconUIController icons, TeamCharacterInfo member, Character character)
    {
        var timing = member.TeamCharacterState.DeadTiming;
        // An enemy who is OverkillDead can still be aimed at, while one of the player's side with
        // the same timing counts as retired. The button additionally needs the member to be in
        // front; the retired mark doesn't look at that.
        bool isChoosable = timing == DTBattleDeadTiming.Alive || (timing == DTBattleDeadTiming.OverkillDead && TeamType == TeamType.Enemy);
        button.Interactable(isChoosable && member.IsFront);
        retireObj.Active = !isChoosable;
        levelText.SetIntegerText(member.statueInfo.level);
        // Icon 0 belongs to type value 1, so value 3 lights icon 2 and value 0 lights none.
        for (int i = 0; i < typeIcons.Count; i++)
            typeIcons[i].Active = (int)character.Status.StatueType == i + 1;
        hpBar.SetHp(character.Status.Hp, character.Status.MaxHp);
        ShowBuffs(icons, character.Affects);
        animator.SetTrigger(member.IsFront ? "Wait" : "Reserve");
        // Goes by the timing and not by isChoosable: an OverkillDead enemy stays choosable but
        // loses his countdown.
        if (timing != DTBattleDeadTiming.Alive)
            UpdateCountDown(-1);
    }

    void ShowBuffs(BattleIconUIController icons, CharacterAffectGroup affects)
    {
        // Counts the places filled so far, and is also the index of the next free one. With five
        // places and two buffs that have icons it ends at 2, and the last loop switches off places
        // 2 to 4.
        int used = 0;
        buffDebuffPlus.Active = false;
        foreach (var buff in affects.GetBuffList())
        {
            // A buff without an icon takes no place and can't bring up the plus sign either.
            if (!buff.IconName.Valid)
                continue;
            // Reached only by a buff with an icon that finds no place left; exactly as many buffs
            // as places leave the plus sign off.
            if (used == buffDebuffIconList.Count)
            {
                buffDebuffPlus.Active = true;
                break;
            }
            var place = buffDebuffIconList[used++];
            place.rootObject.Active = true;
            place.icon.Sprite = icons.GetBuffDebuffIcon(buff.IconName);
            place.restTurnBox.SetIntegerText(buff.StockTurns);
            place.buffCount.Object.Active = buff.Buff.ableStack;
            place.buffCount.SetIntegerText(buff.CurrentStackNum);
        }
        for (; used < buffDebuffIconList.Count; used++)
            buffDebuffIconList[used].rootObject.Active = false;
    }

    /// <summary>
    /// Moves the bar by a difference only; the next UpdateInfo sets it from the character's status
    /// again.
    /// </summary>
    public void AddHp(long change) => hpBar.AddHp(change);

    public void UpdateCountDown(int count)
    {
        // Kept even when negative, so readers of CountDown can tell hidden from 0, which is still
        // shown.
        CountDown = count;
        countDown.Active = count >= 0;
        countDownTimerBox.SetIntegerText(count);
    }

    public void UpdateTarget(bool select) => targetCursorObj.Active = select;

    /// <summary>It is his turn.</summary>
    public void ShowActor(bool isActing) => actorObj.Active = isActing;

    /// <summary>The skill under the player's finger would reach him.</summary>
    public void ShowReach(bool isReached) => reachObj.Active = isReached;

    public void UpdateAffinity(StatueTypeAffinity affinity)
    {
        // Even matches neither image, which is how HideAffinity clears both.
        advantageImg?.Active = affinity == StatueTypeAffinity.Win;
        weakImg?.Active = affinity == StatueTypeAffinity.Lose;
    }

    /// <summary>
    /// The panel's own Active counts too, because Dispose leaves the two images as they were.
    /// </summary>
    public bool ShowsAffinity => Object.Active && (advantageImg?.Active == true || weakImg?.Active == true);

    public void HideAffinity() => UpdateAffinity(StatueTypeAffinity.Even);

    /// <summary>The panel is free again.</summary>
    public void Dispose()
    {
        ManagedCharaHandle = default;
        button.SetOnClickEvent(null);
        hpBar.SetHp(0, 0);
        Object.Active = false;
    }
}
