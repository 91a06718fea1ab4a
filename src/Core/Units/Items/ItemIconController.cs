using System.Globalization;

namespace Qov;

/// <summary>
/// One thing that a player can own, as a picture with its count. The screen brings the image pools. A touch tells what it is.
/// </summary>
public partial class ItemIconController : Component, IPointerClick
{
    [Authored] SceneObject icon;
    [Authored] BaseTextBox? numText, nameText;

    /// <summary>Labels of the texts about it.</summary>
    (string Name, string Detail, string Use)? texts;

    /// <summary>The picture last asked for, and its pool: whoever loaded it lets it go by these.</summary>
    public string assetName { get; private set; } = "";

    public ImagePoolType thumanilType { get; private set; }

    public BaseTextBox? GetNumTextBox() => numText;

    public void SetItem(int itemId, int count)
    {
        texts = ($"ITEM_{itemId:0000}_NAME", $"ITEM_{itemId:0000}_DETAIL", "");
        Show(ImagePoolType.ItemThumnail, ResourceConst.GetItemThumnailAssetName(itemId), count);
    }

    public void SetStatue(string statueId, int count)
    {
        texts = ($"STATUE_NAME_{statueId}", $"STATUE_DETAIL_{statueId}", "Thing_Statue");
        Show(ImagePoolType.StatueThumnail, ResourceConst.GetStatueThumnailAssetName(statueId), count);
    }

    public void SetMind(string mindId, int count)
    {
        texts = ($"{mindId}_NAME", $"{mindId}_DETAIL", "Thing_Mind");
        Show(ImagePoolType.MindThumnail, ResourceConst.GetMindThumnailAssetName(mindId), count);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (texts is { } told)
            ThingTipController.Tell(Object, told);
    }

    /// <summary>Takes the item's id as text; what is no number shows item 0.</summary>
    public void SetItemSet(string iconId, int count) => SetItem(Number(iconId), count);

    public void SetThumnail(ServerDataType dataType, string dataId, int count)
    {
        switch (dataType)
        {
            case ServerDataType.Statue:
                SetStatue(dataId, count);
                break;
            case ServerDataType.Mind:
                SetMind(dataId, count);
                break;
            case ServerDataType.Item or ServerDataType.Stone or ServerDataType.Money or ServerDataType.FrendPoint:
                SetItem(Number(dataId), count);
                break;
        }
    }

    /// <summary>Shows the count alone; 0 hides it.</summary>
    public void SetNumText(int count)
    {
        numText?.Object.Active = count != 0;
        if (count != 0)
            numText?.SetIntegerText(count, 0);
    }

    void Show(ImagePoolType pool, string asset, int count)
    {
        assetName = asset;
        thumanilType = pool;
        nameText?.SetTextLabel(texts?.Name);
        if (count != 0)
            SetNumText(count); // a count of 0 leaves what stands there
        CommonUIManager.Instance.LoadResource(pool, icon, asset);
    }

    static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
