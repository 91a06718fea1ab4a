/*
 * Fills a scroll list with the drops of the running battle. Show starts a coroutine that first
 * readies the pictures, then sets the cell loader and gives the list its length; the pictures are
 * released with the component.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>What the player has won in the running battle so far.</summary>
public partial class BattleDropList : Component
{
    [Authored] BaseScrollRectController list;
    [Authored] SceneObject? none;

    readonly Thumbnails pictures = new();

    public void Show() => Start(Load());

    protected override void OnDestroyed() => pictures.Release();

    IEnumerator Load()
    {
        yield return pictures.Prepare(GameConst.BattleMaxItemThumnailNum);
        none?.Active = UIUtil.GetDropNum() == 0;
        // Set ahead of Init, so that the list has its loader when it learns how many cells there
        // are.
        list.loadThumnail = static (cell, index) =>
        {
            if (cell.Get<ItemIconController>() is { } icon && UIUtil.GetDropInfo(index) is { } drop)
                icon.SetThumnail(drop.dataType, drop.dataId, drop.count);
        };
        list.Init(UIUtil.GetDropNum());
    }
}
