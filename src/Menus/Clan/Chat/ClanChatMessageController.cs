/*
 * Fills one row of the chat with a line, in the group for the player's own lines or in that for
 * others.
 */
using Qov.Socket;

namespace Qov;

/// <summary>A line of the chat: the player's own stand on the right.</summary>
public partial class ClanChatMessageController : Component
{
    [Authored]
    public partial class MessageGroup
    {
        public SceneObject rootObject, icon;
        public BaseTextBox message, name, reciveTime;
    }

    [Authored] MessageGroup myGroup, someoneGroup;

    public void Show(ChatMessageHandler.Record line)
    {
        bool isOwn = line.from == ClanManager.Instance.userId;
        // Both groups are set each time, so a row that showed another line before never keeps the
        // wrong one.
        myGroup.rootObject.Active = isOwn;
        someoneGroup.rootObject.Active = !isOwn;
        var group = isOwn ? myGroup : someoneGroup;
        // Null for a writer who isn't in the member list: his icon is hidden and a general text
        // replaces his name.
        var writer = ClanManager.Instance.MemberList.GetValueOrDefault(line.from)?.clanUserInfo;
        group.icon.Active = writer is not null;
        if (writer is not null)
            Thumbnails.ShowStatue(group.icon, writer.statueInfo?.statueId);
        group.name.SetText(writer?.username ?? TextManager.Instance.GetString("Clan_NOT_USER"));
        group.message.SetText(line.message);
        group.reciveTime.SetText(line.messageAt);
    }
}
