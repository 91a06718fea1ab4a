/*
 * Shows HP as a bar, with a trail that shrinks to it later. SetHp sets the bar at once and either
 * moves the trail along or starts its delay; OnFrame then lets the trail catch up. AddHp and
 * IsFriend go through SetHp too, so value, colour and text stay in step.
 */
namespace Qov;

/// <summary>Somebody's HP. What he has just lost stays visible for a moment.</summary>
public partial class HpBar : Component
{
    const float TrailSeconds = 0.45f, TrailDelay = 0.35f;

    [Authored] Image bar, trail;
    [Authored] BaseTextBox? hpText;

    /// <summary>Above half, above three tenths, below.</summary>
    [Authored] Color maxHpBarColor = Color.White, halfHpBarColor = Color.White, noneHpBarColor = Color.White;

    /// <summary>For a friend's bar among those of enemies.</summary>
    [Authored] Color friendHpBarColor = Color.Clear;

    float delay;

    public bool IsFriend
    {
        get;
        set
        {
            field = value;
            SetHp(Hp, MaxHp);
        }
    }

    public long Hp { get; private set; }
    public long MaxHp { get; private set; }

    /// <param name="maxHp">Unknown: the bar is empty.</param>
    public void SetHp(long hp, long maxHp)
    {
        bool isNew = maxHp != MaxHp;
        MaxHp = maxHp;
        // A maximum below 0 counts as 0, since Clamp throws if its upper bound lies under the
        // lower one.
        Hp = Math.Clamp(hp, 0, Math.Max(maxHp, 0));
        float share = maxHp > 0 ? (float)Hp / maxHp : 0;
        bar.FillAmount = share;
        bar.Color = share switch
        {
            _ when IsFriend && friendHpBarColor != Color.Clear => friendHpBarColor,
            > 0.5f => maxHpBarColor,
            > 0.3f => halfHpBarColor,
            _ => noneHpBarColor,
        };
        hpText?.SetLongText(Hp);
        // A new maximum or healing takes the trail along at once. Otherwise the delay starts
        // again, so quick hits in a row shrink as one.
        if (isNew || trail.FillAmount < share)
            trail.FillAmount = share;
        else
            delay = TrailDelay;
    }

    public void AddHp(long change) => SetHp(Hp + change, MaxHp);

    protected override void OnFrame()
    {
        if (trail.FillAmount <= bar.FillAmount)
            return;
        delay -= Clock.RealDelta;
        // A whole bar takes 0.45 seconds of real time, so a loss of half is gone about 0.23
        // seconds after the delay. Max keeps the trail from falling below the bar.
        if (delay <= 0)
            trail.FillAmount = Math.Max(bar.FillAmount, trail.FillAmount - Clock.RealDelta / TrailSeconds);
    }
}
