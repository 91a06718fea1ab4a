/*
 * Lists the town backgrounds the server offers and lets a member with authority pick another. Open
 * fetches the ids into clanBgIdList, from which the scroll rows are filled. A row's callback
 * starts Choose, which waits for a yes and then sends the id over the clan's socket.
 */
using System.Collections;
using static Qov.SocketStatus;

namespace Qov;

/// <summary>The parts of the city in which the clan can live.</summary>
public partial class ClanBGUIController : Component
{
    [Authored] BaseScrollRectController clanBGListScrollRect;
    [Authored] SceneObject noticeObject;

    List<int> clanBgIdList = [];

    public IEnumerator Open(bool authority)
    {
        noticeObject.Active = !authority;
        var reply = Api.Ask(new ClanBgListRequest());
        yield return reply;
        if (!reply.IsOk || ClanCommonUtility.OpenRequestErrorMsg(reply.Status, ClanCommonUtility.ClanRequestScene.ClanHome))
            yield break;
        clanBgIdList = reply.Param.clanBgIdList;
        clanBGListScrollRect.loadThumnail = (row, index) =>
        {
            int id = clanBgIdList[index];
            bool isCurrent = id == ClanManager.Instance.backgroundId;
            // The background in use gets null instead of a callback, as does every row without
            // authority, so Choose can't start from there.
            row.Get<ClanObjectInfoWindowController>()?.Show(id, ClanObjectSlots.State.Non, isCurrent,
                authority && !isCurrent ? () => this.Do(Choose(id)) : null);
        };
        clanBGListScrollRect.Init(clanBgIdList.Count);
    }

    /// <summary>The town itself changes when the server tells everybody.</summary>
    static IEnumerator Choose(int id)
    {
        // Null means that no button was pressed yet, so a no ends the wait too.
        bool? wants = null;
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "Clan_Background_Set", "Client_Mes_yes", "Client_Mes_no",
            yes => wants = yes);
        yield return Wait.ForPlayer(() => wants is not null);
        if (wants != true)
            yield break;
        // Stays null if the line ends or the server is silent, since the callback isn't called
        // then; that ends in the general error text below.
        Status? answer = null;
        yield return ClanManager.Instance.SetClanBackgroundCoroutine(id, (_, status) => answer = status);
        if (answer == Status.E_OK)
            HistoryManager.Instance.ExecBack();
        else
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single,
                answer == Status.E_SET_BACKGROUND_CLAN_POSIITON ? "ERROR_TEXT_00900018" : "ERROR_TEXT_00900030", "ClanOkText_01");
    }
}
