/*
 * Trades items for clan points and plays the rise in level that follows. Load keeps the first
 * donation item the server lists and shows the level; Offer then sets the slider's limits from
 * that item and ClanInfoCache. Donating sends the slider's amount, updates the held count and the
 * cache, runs Rise, and calls Offer again, so both updates must come before that second call.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>What a member gives makes his clan grow: he sees its level rise, and can give again at once.</summary>
public partial class ClanDonationUIController : Component
{
    const int MaxDonationAmount = 500;
    const float SecondsForLevel = 0.5f;

    [Authored] BaseTextBox levelText, pointText, nextText, clanFunctionText;
    [Authored] BaseImgScript expGauseImage;
    [Authored(Plays = "Wait rankUp")] Animator rankUpAnimation;
    [Authored] BaseTextBox donationCurrentAmount, donationResultAmount, donationAmount, gainText;
    [Authored] BaseImgButtonCallbackEvent donationAmountDecrimentButton, donationAmountIncrimentButton, donationButton;
    [Authored] Slider donationAmountSlider;
    [Authored] SceneObject giving, risenToTheTop;

    DonationItemInfo? item;
    bool skips;

    static ClanManager Clan => ClanManager.Instance;

    int Amount => (int)donationAmountSlider.Value;

    protected override void OnFirstFrame()
    {
        donationAmountSlider.Changed += _ => ShowAmount();
        this.On(donationAmountDecrimentButton, () => donationAmountSlider.Value--);
        this.On(donationAmountIncrimentButton, () => donationAmountSlider.Value++);
        this.On(donationButton, Donating);
        this.Open(Load());
    }

    IEnumerator Load()
    {
        var reply = Api.Ask(new DonationItemListRequest());
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            yield break;
        item = reply.Param.donationItemList.FirstOrDefault();
        ShowLevel(Clan.ClanInfoCache?.clanPoint ?? 0);
        Offer();
    }

    /// <summary>So many of a thing may be given: no more than the clan can still use.</summary>
    public static int GetDonationItemMaxAmount(int missing, int owned, int each) =>
        Math.Min(MaxDonationAmount, Math.Min(owned, (missing + each - 1) / each));

    void Offer()
    {
        int missing = GetTotalRankUpPoint(Clan.ClanLevelMax) - (Clan.ClanInfoCache?.clanPoint ?? 0);
        risenToTheTop.Active = missing <= 0;
        giving.Active = missing > 0;
        // The need is rounded up: with 250 points missing, 100 per item and 10 owned, (250 + 99) /
        // 100 allows 3, and the last may overshoot. The pattern requires donationPoint above 0,
        // which keeps the division from failing, and Math.Max turns a negative result at the top
        // level into 0.
        int most = item is { donationPoint: > 0, itemInfo: { } owned }
            ? Math.Max(0, GetDonationItemMaxAmount(missing, owned.count, item.donationPoint)) : 0;
        // With nothing to give the slider rests at 0 in a range of 0 to 1 and the donation button
        // is off. With one item the range is 1 to 1: the slider is fixed, but the button works.
        donationAmountSlider.Least = Math.Min(1, most);
        donationAmountSlider.Most = Math.Max(1, most);
        donationAmountSlider.Value = donationAmountSlider.Least; // nobody gives more by mistake
        donationAmountSlider.Interactable = most > 1;
        donationAmountDecrimentButton.Interactable(most > 1);
        donationAmountIncrimentButton.Interactable(most > 1);
        donationButton.Interactable(most > 0);
        // The owned count can change while the slider's value stays the same, so the figures are
        // written here in any case.
        ShowAmount();
    }

    void ShowAmount()
    {
        int owned = item?.itemInfo?.count ?? 0;
        donationAmount.SetIntegerText(Amount);
        donationCurrentAmount.SetIntegerText(owned);
        donationResultAmount.SetIntegerText(owned - Amount);
        gainText.SetIntegerText(Amount * (item?.donationPoint ?? 0));
    }

    void ShowLevel(int points)
    {
        int level = GetPointToLevel(points, out int inLevel), size = GetNextRankUpExperience(level);
        levelText.SetIntegerText(level);
        pointText.SetIntegerText(inLevel);
        nextText.SetIntegerText(size);
        expGauseImage.SettingUpdate(size == 0 ? 1 : inLevel, Math.Max(1, size));
    }

    IEnumerator Donating()
    {
        if (item?.itemInfo is not { } given)
            yield break;
        var reply = Api.Ask(new DonationRequest { itemList = [new() { itemId = given.itemId, itemNum = Amount }] });
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome) || reply.Param.clanInfo is not { } clan)
            yield break;
        // The item list is fetched only in Load, so what was given is taken off the held count
        // here. A refused or failed request has already left above, with nothing deducted.
        given.count -= Amount;
        // The setter also rebuilds MemberList and raises ClanInfoRevision, which tells other
        // screens that what they show is old.
        Clan.ClanInfoCache = clan;
        Api.Ask(new UserInfoRequest()); // the purse in the header follows
        yield return Rise(reply.Param.beforeDonationPoint, clan.clanPoint);
        Offer();
        if (reply.Param.getSetItem.SelectMany(RewardLines.Of).ToList() is not { Count: > 0 } gifts)
            yield break;
        yield return Wait.Seconds(SecondsForLevel); // the new level is seen first
        yield return RewardUIController.Show(gifts, "Clan_Foundation_10");
    }

    /// <summary>The gauge runs through the levels. A touch ends it.</summary>
    IEnumerator Rise(int from, int to)
    {
        // A touch that ended the last rise would otherwise end this one before its first step.
        skips = false;
        var sound = GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SCORE_UP);
        try
        {
            int level = GetPointToLevel(from, out _), last = GetPointToLevel(to, out _);
            for (double points = from; points < to && !skips;)
            {
                // A level takes SecondsForLevel whatever its size: one of 200 points gains 40 in a
                // frame of 0.1 seconds. Math.Max keeps the count moving where there is no next
                // level, and Math.Min lands exactly on the goal, which ends the loop. As a double,
                // points keeps fractions that a short frame adds.
                points = Math.Min(to, points + Math.Max(1, GetNextRankUpExperience(level)) * Clock.Delta / SecondsForLevel);
                ShowLevel((int)points);
                // At most one level is celebrated per frame; if a step crosses several, later
                // frames catch up.
                if (GetPointToLevel((int)points, out _) > level)
                    Celebrate(++level);
                skips |= Input.Touches.Any(static touch => touch.Phase == TouchPhase.Began);
                yield return null;
            }
            // After a touch the display jumps to the final points. Levels not yet celebrated are
            // covered by a single celebration of the last one, with only that level's unlock text.
            ShowLevel(to);
            if (level < last)
                Celebrate(last);
        }
        finally
        {
            // In finally, so that the sound also stops if a step of the loop throws.
            GameSoundUtil.Stop(sound);
        }
    }

    void Celebrate(int level)
    {
        clanFunctionText.SetText(GetClanFunctionText(level));
        rankUpAnimation.SetTrigger("rankUp");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.TREE_NEXT);
    }
}
