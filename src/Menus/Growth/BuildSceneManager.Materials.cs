using System.Collections;

namespace Qov;

public partial class BuildSceneManager
{
    public enum BuildMaterialMode { None, Item, Mind }

    /// <summary>Why there can be no more of a thing.</summary>
    public enum CantSelectItemReason { None, NotEnoughGold, LevelMax, NotUseMind, TooManyKinds }

    /// <summary>How many minds, or how many kinds of things, go into one growth.</summary>
    public const int MaxMaterials = 20;

    readonly SortedDictionary<int, int> useItemDic = [];

    /// <summary>The chosen minds, in the order in which they were chosen.</summary>
    public List<int> mindSelectedUIDList { get; } = [];

    /// <summary>What the player has for it.</summary>
    public List<ExpItemInfo> expItemList { get; set; } = [];

    static GrowthTax Tax => new(DataBase.BuildGoldRatio, DataBase.BuildGoldAddition);

    static ConfigInfo Prices => SystemConfigManager.Instance.SystemConfig ?? new();

    public BuildMaterialMode buildMaterialMode
    {
        get
        {
            if (useItemDic.Values.Any(static count => count > 0))
                return BuildMaterialMode.Item;
            return mindSelectedUIDList.Count > 0 ? BuildMaterialMode.Mind : BuildMaterialMode.None;
        }
    }

    IEnumerable<MindInfo> ChosenMinds => mindSelectedUIDList.Select(DataBase.GetMindInfoByUID).OfType<MindInfo>();

    IEnumerable<(ExpItemInfo item, int count)> ChosenItems =>
        from use in useItemDic
        where use.Value > 0
        let item = expItemList.Find(item => item.itemId == use.Key)
        where item is not null
        select (item, use.Value);

    public IEnumerator SetupExpItemList()
    {
        var reply = Api.Ask(new ExpItemListRequest());
        yield return reply;
        if (reply.Succeeded)
            expItemList = reply.Param.itemList;
    }

    public void ClearMaterials()
    {
        mindSelectedUIDList.Clear();
        useItemDic.Clear();
    }

    /// <summary>Somebody else is to grow: nothing is laid out for him, not even what the last one got.</summary>
    public void BeginAnew()
    {
        ClearMaterials();
        LastItems = [];
    }

    /// <summary>What was chosen and is gone, or may no longer be used up, goes back.</summary>
    public void KeepWhatIsThere()
    {
        mindSelectedUIDList.RemoveAll(static uid => DataBase.GetMindInfoByUID(uid) is not { protectedFlg: 0, useFlg: 0 });
        foreach (var (itemId, count) in useItemDic.ToList())
            useItemDic[itemId] = Math.Min(count, expItemList.Find(item => item.itemId == itemId)?.count ?? 0);
    }

    // What all that is chosen gives, and costs

    public int GetSelectedMaterialExp() =>
        ChosenMinds.Where(static mind => mind.mindType != MindType.Kakusei).Sum(mind => GrowthRules.Exp(mind, Grower))
        + ChosenItems.Where(static use => use.item.stack < 1).Sum(use => GrowthRules.Exp(use.item, use.count, Grower));

    /// <summary>How much more of the statue wakes.</summary>
    public int GetSelectedMaterialBoost() => ChosenMinds.Count(static mind => mind.mindType == MindType.Kakusei)
        + ChosenItems.Where(static use => use.item.stack > 0).Sum(static use => use.count);

    public long CalcTotalNeedCoin() =>
        ChosenMinds.Sum(mind => (long)CalcNeedCoin(mind)) + ChosenItems.Sum(use => (long)CalcNeedGold(use.item) * use.count);

    public int CalcNeedCoin(MindInfo mind) => GrowthRules.Gold(mind, Grower, Prices, Tax);

    public int CalcNeedGold(ExpItemInfo item) => GrowthRules.Gold(item, Grower, Prices, Tax);

    // Things

    public int GetUseItemCount(int itemId) => useItemDic.GetValueOrDefault(itemId);

    public int GetUseItemKindAll() => useItemDic.Values.Count(static count => count > 0);

    /// <summary>Minds that were chosen go back.</summary>
    public void SetUseItem(int itemId, int count)
    {
        mindSelectedUIDList.Clear();
        useItemDic[itemId] = count;
    }

    public List<BuildItemInfo> GetBuildMaterialItemList() =>
        [.. ChosenItems.Select(static use => new BuildItemInfo { itemId = use.item.itemId, count = use.count })];

    /// <summary>It is something for whoever grows, though perhaps not together with what is chosen.</summary>
    public bool CanUse(ExpItemInfo item) => item.stack < 1 || IsStatue && item.stack == Grower.Rare;

    /// <summary>
    /// Whether so many of a thing can be chosen. The one that fills the last level up may give more than there is room for; none after it.
    /// </summary>
    public bool CanSelectItem(int itemId, int count, out CantSelectItemReason reason)
    {
        reason = CantSelectItemReason.None;
        int more = count - GetUseItemCount(itemId);
        if (more <= 0 || expItemList.Find(item => item.itemId == itemId) is not { } item)
            return true;
        bool awakens = item.stack > 0;
        if (!CanUse(item) || ChosenItems.Any(use => use.item.stack > 0 != awakens))
            reason = CantSelectItemReason.NotUseMind;
        else if (!awakens && (IsFullyGrown || GetSelectedMaterialExp() + GrowthRules.Exp(item, more - 1, Grower) >= RoomForExp))
            reason = CantSelectItemReason.LevelMax;
        else if (GetUseItemCount(itemId) == 0 && GetUseItemKindAll() >= MaxMaterials)
            reason = CantSelectItemReason.TooManyKinds;
        else if (Gold < CalcTotalNeedCoin() + (long)CalcNeedGold(item) * more)
            reason = CantSelectItemReason.NotEnoughGold;
        return reason == CantSelectItemReason.None;
    }

    /// <summary>
    /// Whether one more of a thing can be laid out. The first one that is too dear can: then the player sees what he is short of.
    /// </summary>
    public bool CanAddItem(int itemId, out CantSelectItemReason reason)
    {
        int count = GetUseItemCount(itemId);
        if (CanSelectItem(itemId, count + 1, out reason))
            return true;
        bool isWanted = count > 0 || buildMaterialMode == BuildMaterialMode.None;
        return reason == CantSelectItemReason.NotEnoughGold && isWanted && CalcTotalNeedCoin() <= Gold;
    }

    // Minds

    /// <summary>Takes a mind in or out; things that were chosen go back.</summary>
    public void UpdateMaterialMind(MindInfo mind)
    {
        useItemDic.Clear();
        if (!mindSelectedUIDList.Remove(mind.minduId))
            mindSelectedUIDList.Add(mind.minduId);
    }

    /// <summary>Marks a mind that can't be used up now, and says why. What is chosen can always be taken back.</summary>
    public void MarkMaterial(MindInfo mind, ThumbnailAppendMindSelect marks)
    {
        bool awakens = mind.mindType == MindType.Kakusei;
        if (!IsStatue && mind.minduId == TargetMindInfo?.minduId)
            marks.isUseColorTrigger = marks.isSelectedText = true;
        if (awakens && !GrowthRules.Awakens(mind, Grower))
            marks.isUnSelectableText = true;
        if (mind.protectedFlg > 0)
            marks.isFavoriteText = true;
        if (mind.useFlg > 0)
            marks.isEquippedText = true;
        if (mindSelectedUIDList.Contains(mind.minduId))
            return;
        if (!awakens && (IsFullyGrown || GetSelectedMaterialExp() >= RoomForExp))
            marks.isBuildOverText = true;
        if (Gold < CalcTotalNeedCoin() + CalcNeedCoin(mind))
            marks.isLackOfMoney = true;
        bool isOtherKind = ChosenMinds.FirstOrDefault() is { } first && first.mindType == MindType.Kakusei != awakens;
        marks.isDisable = isOtherKind || marks.Message != ThumbnailGroupController.MessageType.None;
    }

    /// <summary>What each of those costs that could be used up.</summary>
    IEnumerable<int> MindPrices => DataBase.mindList
        .Where(mind => mind is { protectedFlg: 0, useFlg: 0 } && (IsStatue || mind.minduId != TargetMindInfo?.minduId))
        .Where(mind => mind.mindType == MindType.Kakusei ? GrowthRules.Awakens(mind, Grower) : !IsFullyGrown)
        .Select(CalcNeedCoin);

    /// <summary>0 when there is none.</summary>
    public int LeastMindPrice => MindPrices.DefaultIfEmpty().Min();

    /// <summary>Somebody might miss one of them. Nobody misses those that are only there to be used up.</summary>
    public bool IsRareMindChosen =>
        ChosenMinds.Any(static mind => mind is { rare: >= 3, mindType: not (MindType.Boost or MindType.Kakusei) });

    // Once more

    /// <summary>What the last growth took of each thing, and whether it took minds instead.</summary>
    public List<BuildItemInfo> LastItems { get; private set; } = [];
    public bool LastWasMinds { get; private set; }

    /// <summary>There is more of its kind, with a use here and gold for it.</summary>
    public bool CanGoOn => LastWasMinds
        ? MindPrices.Any(static price => price <= Gold)
        : expItemList.Exists(item => item.count > 0 && CanSelectItem(item.itemId, 1, out _));

    /// <summary>What it looked like.</summary>
    public List<(ImagePoolType Pool, string Name)> LastPictures { get; private set; } = [];

    public void Remember()
    {
        var things = ChosenItems.Select(static use => (ImagePoolType.ItemThumnail,
            ResourceConst.GetItemThumnailAssetName(use.item.itemId)));
        var minds = ChosenMinds.Select(static mind => (ImagePoolType.MindThumnail, ResourceConst.GetMindThumnailAssetName(mind.mindId)));
        LastPictures = [.. things, .. minds];
        LastItems = GetBuildMaterialItemList();
        LastWasMinds = buildMaterialMode == BuildMaterialMode.Mind;
    }

    /// <summary>What a growth has left, and how well it went.</summary>
    public void TakeIn(BuildRank rank, List<MindInfo> minds, List<ExpItemInfo> items)
    {
        successRank = rank;
        expItemList = items;
        DataBase.SetMindList(minds);
        DataBase.ClearItemListCache();
    }

    /// <summary>Lays out the same again, as far as it is there and has a use.</summary>
    public void ChooseAgain(List<BuildItemInfo> items)
    {
        ClearMaterials();
        foreach (var use in items)
        {
            int count = Math.Min(use.count, expItemList.Find(item => item.itemId == use.itemId)?.count ?? 0);
            while (count > 0 && !CanSelectItem(use.itemId, count, out _))
                count--;
            if (count > 0)
                SetUseItem(use.itemId, count);
        }
    }
}
