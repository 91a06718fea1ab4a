/*
 * Brings battle points back for stones or items, either from a button or because a battle costs
 * more than the player has. NeedPoints repeats RechargeBattlePointFunc until the cost is met; that
 * one lets the player choose a means, has it confirmed and leaves the payment to RecoverPoints.
 * Coroutines can't return a value, so each reports through a callback. Leaving for the shop counts
 * as not recovered.
 */
using System.Collections;
using static Qov.PvPHomeBpRecoveryDialogController;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>Battle points: what a battle takes, and how the player gets them back at once.</summary>
public abstract partial class PvPHomeData
{
    public enum kRECOVERY_TYPE { kRECOVERY_COIN, kRECOVERY_ITEM }

    /// <summary>The payment that the server is told.</summary>
    enum kRECOVERY_PAYMENT { kCHARGE_MONEY = 1, kFREE_MONEY, kITEM }

    /// <summary>Something that brings battle points back, and how much of it the player has.</summary>
    public sealed record BpRecoveryInfo(kRECOVERY_TYPE payType, int itemId, string itemName, string itemDetail, int itemNum);

    [Authored] PvPHomeBpRecoverySelectController bpRecoverySelectDialog;
    [Authored] protected PvPHomeBpRecoveryDialogController bpRecoveryDialog;
    [Authored] PvPHomeRecoveryResultDialogController bpRecoveryResultDialog;

    /// <summary>
    /// Replaced by each successful answer, on loading and after a recovery. A failed one leaves the
    /// old counts.
    /// </summary>
    List<ItemInfo> recoveryItems = [];

    /// <summary>The free ones go first, so the paid ones aren't named.</summary>
    protected static BpRecoveryInfo Stones =>
        new(kRECOVERY_TYPE.kRECOVERY_COIN, PurseItem.Stones, "ITEM_0010_NAME", "Arena_StoneHelps", Player.GetStoneNum());

    protected IEnumerator LoadRecoveryItems()
    {
        var reply = Api.Ask(new HealItemListRequest { type = GameConst.PVP_HEAL_ITEMTYPE_BP });
        yield return reply;
        if (reply.Succeeded)
            recoveryItems = reply.Param.itemList;
    }

    /// <summary>Stones first, then what is made for it.</summary>
    List<BpRecoveryInfo> Means() =>
    [
        Stones,
        .. recoveryItems.OrderByDescending(static item => item.priority)
            .Select(static item => new BpRecoveryInfo(kRECOVERY_TYPE.kRECOVERY_ITEM, item.itemId, item.name, item.comment, item.count)),
    ];

    /// <summary>Offers to bring the points back until they suffice. False when they don't.</summary>
    protected IEnumerator NeedPoints(int teamIndex, Action<bool> result)
    {
        // Starts as true, so that a player with enough points passes without a dialog.
        bool recovered = true;
        // Both sides are read anew each round, as one recovery may not suffice: with 1 point, a
        // cost of 4 and 2 points back, 3 are still too few and it asks again. Any round that ends
        // without a recovery stops the loop.
        while (recovered && !pvpIsOver && Player.GetCurrentBattlePoint() < CostOf(pvpTeamList[teamIndex]))
            yield return RechargeBattlePointFunc(teamIndex, done => recovered = done);
        result(recovered && !pvpIsOver);
    }

    /// <summary>
    /// Nobody waits for this outcome, so it is dropped.
    /// </summary>
    IEnumerator RechargeBattlePointButtonFunc(int teamIndex) =>
        pvpIsOver ? Tell("PVPHOME_00020_TEXT") : RechargeBattlePointFunc(teamIndex, static _ => { });

    IEnumerator RechargeBattlePointFunc(int teamIndex, Action<bool> result)
    {
        // Said first, so that each early exit below counts as a failure; only RecoverPoints turns
        // it into true.
        result(false);
        if (Player.GetCurrentBattlePoint() >= GameConst.battlePointFull)
        {
            yield return Tell("PVPHOME_00014_TEXT");
            yield break;
        }
        // Held for the whole dialog, because Chosen is a place in this very list. A place outside
        // it ends the recovery.
        var means = Means();
        bpRecoverySelectDialog.initDialog(means);
        yield return bpRecoverySelectDialog.Closed;
        if (bpRecoverySelectDialog.WantsShop)
            GoToShop(forItems: true);
        if (means.ElementAtOrDefault(bpRecoverySelectDialog.Chosen) is not { } chosen || pvpIsOver)
            yield break;

        // With a team the warning names what its battle costs; a negative index means no team, and
        // it names the full amount.
        string warning = teamIndex >= 0
            ? TextManager.Instance.GetStringFormat("PVPHOME_00012_TEXT", CostOf(pvpTeamList[teamIndex]))
            : TextManager.Instance.GetStringFormat("PVPHOME_00015_TEXT", GameConst.battlePointFull);
        bool isAccepted = false;
        yield return Confirm(chosen, kRecoveryType.kRECOVERY_BP, warning, yes => isAccepted = yes);
        if (isAccepted)
            yield return RecoverPoints(chosen, result);
    }

    /// <summary>Asks whether this may be spent. Whoever has none of it can go to the shop.</summary>
    protected IEnumerator Confirm(BpRecoveryInfo means, kRecoveryType kind, string warning, Action<bool> result)
    {
        bpRecoveryDialog.initDialog(means, kind, warning);
        yield return bpRecoveryDialog.Closed;
        // Accepting with none left leads to the shop, for items or stones as chosen. The result is
        // then false, so nothing is spent.
        if (bpRecoveryDialog.IsAccepted && means.itemNum == 0)
            GoToShop(means.payType == kRECOVERY_TYPE.kRECOVERY_ITEM);
        result(bpRecoveryDialog.IsAccepted && means.itemNum > 0 && !pvpIsOver);
    }

    IEnumerator RecoverPoints(BpRecoveryInfo chosen, Action<bool> result)
    {
        bool isItem = chosen.payType == kRECOVERY_TYPE.kRECOVERY_ITEM;
        // A single free stone is enough to name the payment free; only with none is it the paid
        // kind. An item overrides both.
        var payment = Player.stoneNumFree < 1 ? kRECOVERY_PAYMENT.kCHARGE_MONEY : kRECOVERY_PAYMENT.kFREE_MONEY;
        if (isItem)
            payment = kRECOVERY_PAYMENT.kITEM;
        // Read before the request, for the result dialog to show before and after.
        int before = Player.GetCurrentBattlePoint();
        var reply = Api.Ask(new RecoveryBattlePointRequest { payType = (int)payment, itemId = isItem ? chosen.itemId : 0 });
        yield return reply;
        // An event that has closed locks the screen; other refusals are only explained. Neither
        // reports success.
        if (reply.Status == Status.E_EVENT_NOT_OPEN)
            PvPForceEndLock();
        else if (reply.IsOk && !reply.Succeeded)
            yield return pvpHomeCommErrorDisp(reply.Status);
        if (!reply.Succeeded)
            yield break;
        recoveryItems = reply.Param.itemList;
        UpdateBPStatus();
        // Comes before the result dialog, since the points are already back however long that
        // stays open.
        result(true);
        // Counted from a fresh list, after the reply has replaced the items. What is no longer in
        // it counts as 0.
        int left = Means().Find(means => means.itemId == chosen.itemId)?.itemNum ?? 0;
        bpRecoveryResultDialog.initDialog(before, Player.GetCurrentBattlePoint(), chosen, left);
        yield return bpRecoveryResultDialog.Closed;
    }

    /// <param name="forItems">It opens on what is made for the arena.</param>
    protected void GoToShop(bool forItems)
    {
        // Leaving for the shop uses the same flag as a battle, so that PollAgain gives up here
        // too. Both home screens clear pvpRecoveryMode again when they load.
        isStartBattle = true;
        Arena.pvpRecoveryMode = forItems;
        LoadingManager.Instance.StartLoad(ScneType.Shop1, LoadUIController.LoadType.Normal);
    }
}
