/*
 * Lets a player look at the places of the town and, with authority, rearrange them. Open makes a
 * new ClanObjectSlots from the manager's list, so changes that were not sent are dropped at the
 * next opening. Each touch runs through Touch, which changes the slots and then redraws list and
 * plan together, because one selection can alter the state of all the others. The server learns of
 * it only when Apply sends slots.Objects.
 */
using System.Collections;
using static Qov.SocketStatus;

namespace Qov;

/// <summary>Where the clan's things stand in its town: a plan of the places, and all that the clan has.</summary>
public partial class ClanObjectUIController : Component
{
    [Authored] List<ClanObjectInfoWindowController> slotList;
    [Authored] BaseScrollRectController clanObjectListScrollRect;
    [Authored] BaseImgButtonCallbackEvent removeButton, applyButton;
    [Authored] SceneObject noticeObject;

    List<int> clanObjectIdList = [];
    /// <summary>
    /// Empty until Open replaces it, so the callbacks have something to read from the start.
    /// </summary>
    ClanObjectSlots slots = new([]);
    bool authorityFlag;

    protected override void OnCreate()
    {
        clanObjectListScrollRect.loadThumnail = (row, index) =>
        {
            int id = clanObjectIdList[index];
            Action? touched = authorityFlag ? () => Touch(() => slots.TouchObject(id)) : null;
            row.Get<ClanObjectInfoWindowController>()?.Show(id, slots.StateOfObject(id), slots.Objects.Contains(id), touched);
        };
        // The lambda reads slots at the press. Handing over slots.Remove itself would bind it to
        // the object from before Open.
        this.On(removeButton, () => Touch(slots.Remove));
        this.On(applyButton, Apply);
    }

    /// <param name="authority">The player may change it.</param>
    public IEnumerator Open(bool authority)
    {
        authorityFlag = authority;
        noticeObject.Active = !authority; // in place of the buttons
        removeButton.SetActive(authority);
        applyButton.SetActive(authority);
        slots = new(ClanManager.Instance.clanObjectSetInfoList);
        var reply = Api.Ask(new ClanObjectListRequest());
        yield return reply;
        if (!reply.IsOk || ClanCommonUtility.OpenRequestErrorMsg(reply.Status, ClanCommonUtility.ClanRequestScene.ClanHome))
            yield break;
        clanObjectIdList = reply.Param.clanObjectIdList;
        // The rows ask both the id list and slots, so both are set by now.
        clanObjectListScrollRect.Init(clanObjectIdList.Count);
        Show();
    }

    void Touch(Action change)
    {
        change();
        clanObjectListScrollRect.RePaint();
        Show();
    }

    void Show()
    {
        for (int i = 0; i < slotList.Count; i++)
        {
            // A copy for the lambda, which runs after the loop has moved on. The index also
            // reaches into slots.Objects, so slotList may hold eight entries at most.
            int slot = i;
            slotList[i].Show(slots.Objects[i], slots.StateOf(i), false, authorityFlag ? () => Touch(() => slots.TouchSlot(slot)) : null);
        }
        // Needs a chosen place with something on it; an empty place, or a thing chosen from the
        // list, leaves nothing to remove.
        removeButton.Interactable(slots.SelectedSlot is { } chosen && slots.Objects[chosen] != ClanObjectSlots.InvalidObjectId);
        applyButton.Interactable(authorityFlag);
    }

    /// <summary>The town itself changes when the server tells everybody.</summary>
    IEnumerator Apply()
    {
        // Stays null if no status is reported, which then counts as a failure and gets the general
        // message.
        Status? answer = null;
        yield return ClanManager.Instance.SetClanObjectCoroutine(slots.Objects, (_, status) => answer = status);
        if (answer == Status.E_OK)
            HistoryManager.Instance.ExecBack();
        else
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single,
                answer == Status.E_SET_OBJECT_CLAN_POSITION ? "ERROR_TEXT_00900018" : "ERROR_TEXT_00900030", "ClanOkText_01");
    }
}
