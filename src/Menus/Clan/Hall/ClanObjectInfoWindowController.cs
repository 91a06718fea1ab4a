using GwSystem.GwUI;

namespace Qov;

/// <summary>A thing for the town, or a place for one; also one of the towns.</summary>
public partial class ClanObjectInfoWindowController : Component
{
    [Authored] BaseImgButtonCallbackEvent windowButton;
    [Authored] SceneObject itemIcon, alreadyLocateIcon, selectImage, controlPanel;

    /// <summary>On a list only.</summary>
    [Authored] BaseTextBox? nameText, commentText;

    /// <param name="isThere">It stands in the town.</param>
    /// <param name="touched">Nothing for one who may only look.</param>
    public void Show(int objectId, ClanObjectSlots.State state, bool isThere, Action? touched)
    {
        itemIcon.Active = objectId != ClanObjectSlots.InvalidObjectId;
        if (itemIcon.Active)
            CommonUIManager.Instance.LoadResource(ImagePoolType.ItemThumnail, itemIcon, $"it_{objectId:0000}.bytes");
        var row = ClanObjectTable.GetParameter(objectId);
        nameText?.SetTextLabel(row?.clanObjectTitle);
        commentText?.SetTextLabel(row?.clanObjectText);
        alreadyLocateIcon.Active = isThere;
        selectImage.Active = state == ClanObjectSlots.State.Selected;
        controlPanel.Active = state == ClanObjectSlots.State.Mismatch;
        this.On(windowButton, touched ?? (static () => { }));
    }
}
