/*
 * Holds a growth tree as a flat list of squares, joined by beforeSquareId, which names another
 * square's squareId. TreeListResponse and TreeSquareResponse carry it.
 */
namespace Qov;

/// <summary>A statue's growth tree.</summary>
public partial class TreeInfo : Record
{
    public string treeId = "";
    public List<SquareInfo> squareList = [];
}

public partial class SquareInfo : Record
{
    public string squareId = "";
    public int posX, posY;
    public TreeSquareState openFlg;

    /// <summary>One effect, whatever its name says.</summary>
    public squareEffectInfo? squareEffectList;

    /// <summary>The square that must be open first.</summary>
    public string beforeSquareId = "";

    public int iconLevel;
    public List<openMaterialInfo> openMaterialList = [], lockList = [];
    public TreeSquareLockState unlockFlg;
}

public partial class squareEffectInfo : Record { public int squareEffectId, param; }

public partial class openMaterialInfo : Record
{
    public int itemId;
    public string name = "";
    public int icon, bg, flame, count;
}

/// <summary>
/// The number travels, not the name, so the order is part of the wire format; a missing key reads
/// as Close, 0.
/// </summary>
public enum TreeSquareState { Close, Open }
public enum TreeSquareLockState { Lock, Unlock }
