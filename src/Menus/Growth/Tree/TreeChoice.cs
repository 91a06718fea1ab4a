namespace Qov;

/// <summary>
/// What a tap on a square means: all that has to be opened on the way to it, what that costs, what it brings, and how far the player's
/// purse reaches.
/// </summary>
public sealed class TreeChoice
{
    /// <summary>The steps from the open part of the tree to the square. A locked square takes two: its lock, then itself.</summary>
    public List<string> SquareOpenList { get; } = [];

    public List<openMaterialInfo> SquareOpenItemList { get; } = [];
    public List<squareEffectInfo> SquareEffectInfoList { get; } = [];

    /// <summary>So many of the first steps can be paid for.</summary>
    public int squareOpenCount { get; private set; }

    /// <summary>The lock of the first step can be paid for.</summary>
    public bool lockMaterialEnough { get; private set; }

    public TreeChoice(GrowthTree tree, string id)
    {
        Square = tree.GetSquareInfo(id);
        for (var square = Square; square is not null && !GrowthTree.IsOpen(square); square = tree.GetSquareInfo(square.beforeSquareId))
            for (int step = 0; step < (GrowthTree.IsLocked(square) ? 2 : 1); step++)
                SquareOpenList.Insert(0, square.squareId);
        if (SquareOpenList.Count == 2 && SquareOpenList[0] == SquareOpenList[1])
            SquareOpenList.RemoveAt(1); // only its lock for now
        AddUp(tree);
    }

    public SquareInfo? Square { get; }

    /// <summary>It is about a lock alone.</summary>
    public bool IsUnlock => SquareOpenList.Count == 1 && Square is not null && GrowthTree.IsLocked(Square);

    public bool CanPayAll => SquareOpenList.Count > 0 && squareOpenCount == SquareOpenList.Count;

    /// <summary>The squares of the steps that can be paid for, each once.</summary>
    public IEnumerable<string> Affordable => SquareOpenList.Take(squareOpenCount).Distinct();

    public int EffectOf(int effectId) => SquareEffectInfoList.Find(effect => effect.squareEffectId == effectId)?.param ?? 0;

    void AddUp(GrowthTree tree)
    {
        for (int i = 0; i < SquareOpenList.Count; i++)
        {
            var square = tree.GetSquareInfo(SquareOpenList[i])!;
            bool isSecondStep = i > 0 && SquareOpenList[i - 1] == SquareOpenList[i];
            bool isLock = GrowthTree.IsLocked(square) && !isSecondStep;
            foreach (var need in isLock ? square.lockList : square.openMaterialList)
                Add(need);
            if (!isLock && square.squareEffectList is { squareEffectId: > 0 } effect)
                Add(effect);
            if (tree.IsItemEnough(SquareOpenItemList))
            {
                squareOpenCount++;
                lockMaterialEnough |= i == 0 && isLock;
            }
            else if (isSecondStep && squareOpenCount == i && i >= 2)
                squareOpenCount--; // a lock that is paid for without its square is worth nothing on the way
        }
    }

    void Add(openMaterialInfo need)
    {
        if (SquareOpenItemList.Find(sum => sum.itemId == need.itemId) is { } sum)
            sum.count += need.count;
        else
            SquareOpenItemList.Add(need.Copy<openMaterialInfo>());
    }

    void Add(squareEffectInfo effect)
    {
        if (SquareEffectInfoList.Find(sum => sum.squareEffectId == effect.squareEffectId) is { } sum)
            sum.param += effect.param;
        else
            SquareEffectInfoList.Add(effect.Copy<squareEffectInfo>());
    }
}
