/*
 * Keeps the texts and marks over the town in step with ClanManager. InitPanels comes first, then
 * UpdatePanels once a frame while the town runs. Plain values are written each time; the clan's
 * data and the last chat line are drawn again when they differ from what clanInfoRevision and
 * shownLine remember.
 */
using System.Collections;
using Qov.Socket;
using static Qov.ClanCommonUtility;

namespace Qov;

// What lies over the town: the clan in short, its chat, and the ways to its windows.
public partial class ClanUIController
{
    [Authored] BaseTextBox clanName, clanPolicyText, clanLevelText, clanMembernum, clanMemberCapacityNum;
    [Authored] BaseTextBox lastLineText, eventName, eventPoint;
    [Authored] SceneObject clanEmblem, newApplicant, chatNewMessage, lastLine, eventPanel;
    [Authored] BaseImgButtonCallbackEvent chatButton, foundationButton;

    int clanInfoRevision = -1;
    /// <summary>
    /// Sequence id of the line shown last; 0 until there was one.
    /// </summary>
    uint shownLine;

    static ChatMessageHandler.RecordContainer? Lines => Clan.ChatMessageHandlerInstance?.GetRecordContainer(ChatMessageHandler.Type.Chat);

    void InitPanels()
    {
        this.On(chatButton, static () => LoadingManager.Instance.StartAddSceneLoad(
            SaveDataManager.Instance.LoadChatAgreeFlag() ? "ClanChat" : "ClanCheckPolicyUI", LoadUIController.LoadType.Blank));
        lastLine.Active = eventPanel.Active = false;
    }

    void UpdatePanels()
    {
        // The revision isn't noted while the cache is null, so the data is drawn as soon as it is
        // there.
        if (clanInfoRevision != Clan.ClanInfoRevision && Clan.ClanInfoCache is { } clan)
        {
            clanInfoRevision = Clan.ClanInfoRevision;
            Fill(clan);
            Start(UpdateNotice());
        }
        clanMembernum.SetIntegerText(Clan.MemberList.Count); // with those whom he has met since
        clanLevelText.SetIntegerText(Clan.ClanLevel);
        foundationButton.Interactable(Clan.ClanLevel < Clan.ClanLevelMax);
        chatNewMessage.Active = Clan.IsNewChatMessage;
        newApplicant.Active = Clan.unapprovedMemberFlg == 1; // the clan's desk changes it, too
        // An empty record list has to report the id shown already, 0 at the start, or [^1] throws.
        if (Lines is { } lines && lines.LatestSequenceId != shownLine)
            ShowLine(lines.RecordList[^1]);
    }

    void Fill(ClanInfo clan)
    {
        clanName.SetText(clan.clanName);
        clanPolicyText.SetTextLabel(GetPolicyTextID(clan.policy));
        clanMemberCapacityNum.SetIntegerText(clan.clanMemberMax);
        LoadClanEmblem(clan.emblem, clanEmblem);
        // Without eventInfo the panel is hidden and the method ends, which is why the ! below
        // holds.
        eventPanel.Active = clan.eventInfo is { eventCampaignName: not "" };
        if (!eventPanel.Active)
            return;
        eventName.SetTextLabel(clan.eventInfo!.eventCampaignName);
        eventPoint.SetLongText(clan.eventInfo.clanEventPoint);
    }

    /// <summary>What was said last stands at the edge, and above whoever said it just now.</summary>
    void ShowLine(ChatMessageHandler.Record line)
    {
        // Has to be read before shownLine is overwritten: the first line finds 0 there, so it
        // appears at the edge but nobody says it.
        bool isNews = shownLine != 0 && Lines!.IsUnconfirmed;
        shownLine = line.sequenceId;
        lastLine.Active = true;
        string name =
            Clan.MemberList.GetValueOrDefault(line.from)?.clanUserInfo?.username ?? TextManager.Instance.GetString("Clan_NOT_USER");
        lastLineText.SetText($"{name}: {line.message}");
        if (isNews)
            Characters.Say(line.from, line.message);
    }

    /// <summary>Whether somebody waits to be let in.</summary>
    IEnumerator UpdateNotice()
    {
        var reply = Api.Ask(new GetMenuNotifyRequest());
        yield return reply;
        // A failed request leaves the former flag; UpdatePanels shows the new one in a later
        // frame.
        if (reply.IsOk)
            Clan.unapprovedMemberFlg = reply.Param.unapprovedMemberFlg;
    }
}
