/*
 * Turns the flat list of squares into a dictionary by id, links each square to its children and
 * tells how squares and lines should look. The constructor does this in order: all squares, then
 * the links, then the masks for a statue that can't evolve. The questions about state only read
 * the flags and item counts it was given, so a new answer from the server calls for a new tree.
 */
namespace Qov;

/// <summary>A statue's growth tree as the server has sent it, with what the player holds: which squares there are, how they look.</summary>
public sealed class GrowthTree
{
    /// <summary>Gold is a material like any other.</summary>
    public const int golditemId = 20;

    public const int Stones = 12, Evolution = 14;

    /// <summary>A square and what hangs on it.</summary>
    public sealed class MassInfo(SquareInfo square)
    {
        public SquareInfo squareInfo => square;
        public List<string> childSqareIdList { get; } = [];

        /// <summary>It leads to an evolution that there isn't.</summary>
        public bool isMask { get; set; }
    }

    readonly List<ItemLongInfo> itemList;

    public GrowthTree(TreeInfo tree, List<ItemLongInfo> items, bool evolves)
    {
        itemList = items;
        foreach (var square in tree.squareList)
            massInfoDictionary[square.squareId] = new(square);
        // A second pass, because a square may come before its parent in the list. One whose parent
        // isn't in the tree is linked to nothing.
        foreach (var square in tree.squareList)
            GetMassInfo(square.beforeSquareId)?.childSqareIdList.Add(square.squareId);
        if (evolves)
            return;
        foreach (var square in tree.squareList.Where(static square => square.squareEffectList?.squareEffectId == Evolution))
            Mask(square.squareId);
    }

    public Dictionary<string, MassInfo> massInfoDictionary { get; } = [];

    /// <summary>Without the one where it begins.</summary>
    public int OpenCount => Math.Max(0, massInfoDictionary.Values.Count(static mass => IsOpen(mass.squareInfo)) - 1);

    /// <summary>
    /// The start is taken off, and an empty tree gives 0 rather than -1.
    /// </summary>
    public int Count => Math.Max(0, massInfoDictionary.Count - 1);

    public MassInfo? GetMassInfo(string id) => massInfoDictionary.GetValueOrDefault(id);
    public SquareInfo? GetSquareInfo(string id) => GetMassInfo(id)?.squareInfo;

    public static bool IsOpen(SquareInfo square) => square.openFlg == TreeSquareState.Open;
    public static bool IsLocked(SquareInfo square) => square.unlockFlg == TreeSquareLockState.Lock;
    /// <summary>
    /// A square without an effect, or with effect 0, is the start.
    /// </summary>
    public static bool IsStart(SquareInfo square) => (square.squareEffectList?.squareEffectId ?? 0) == 0;

    /// <summary>
    /// An unknown id counts as not open.
    /// </summary>
    public bool IsSquareOpen(string id) => GetSquareInfo(id) is { } square && IsOpen(square);
    public bool IsOpenParent(SquareInfo square) => IsSquareOpen(square.beforeSquareId);

    /// <summary>
    /// An item that isn't in the list counts as 0 held.
    /// </summary>
    public long GetItemCount(int itemId) => itemList.Find(item => item.itemId == itemId)?.count ?? 0;
    /// <summary>
    /// Holding exactly the price is enough, and so is an empty list of needs.
    /// </summary>
    public bool IsItemEnough(IEnumerable<openMaterialInfo> needed) => needed.All(need => GetItemCount(need.itemId) >= need.count);

    public TipsTrigger TipOf(SquareInfo square)
    {
        bool isNext = IsOpenParent(square), canPay = IsItemEnough(square.openMaterialList);
        // The lock is looked at before the open flag, so a locked square doesn't show as Got. It
        // looks active only if its parent is open and both the opening and the unlocking can be
        // paid.
        if (IsLocked(square))
            return isNext && canPay && IsItemEnough(square.lockList) ? TipsTrigger.Lock_Active : TipsTrigger.Lock_Disable;
        if (IsOpen(square))
            return TipsTrigger.Got;
        // With an open parent, a price of 3 and only 2 held, this gives Disable.
        return isNext && canPay ? TipsTrigger.TipsActive : TipsTrigger.Disable;
    }

    public RootTrigger RouteOf(SquareInfo square)
    {
        if (IsOpen(square))
            return RootTrigger.RootOnWait;
        // The price doesn't count here: a square too dear to open still has an active line if its
        // parent is open.
        return IsOpenParent(square) ? RootTrigger.RootActive : RootTrigger.RootDisable;
    }

    /// <summary>
    /// Hides the square and all that hangs on it. An unknown or already masked square ends the
    /// descent, so no branch is walked twice.
    /// </summary>
    void Mask(string id)
    {
        if (GetMassInfo(id) is not { isMask: false } mass)
            return;
        mass.isMask = true;
        mass.childSqareIdList.ForEach(Mask);
    }
}

/// <summary>How a square looks.</summary>
public enum TipsTrigger { TipsActive, Disable, Got, Select_Active, Select_Lock, Lock_Active, Lock_Disable, Movie_Mastery, Movie_UnLock }

/// <summary>How the line to its parent looks.</summary>
public enum RootTrigger { RootActive, RootDisable, RootSelect, RootOn, RootOnWait, RootOnActive }
