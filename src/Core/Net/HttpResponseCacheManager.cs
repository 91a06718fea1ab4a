using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>The newest of the records that many replies bring and every screen may read.</summary>
public sealed class HttpResponseCacheManager
{
    public UserInfo? userInfo { get; set; }
    public UserInfoMini? userInfoMini { get; set; }
    public List<TeamInfo>? teamInfoList { get; set; }
    public List<SupportUserResponse.SupportUserInfoFrame>? supportMemberList { get; set; }

    /// <summary>Takes what a successful reply brings; what is missing in it stays as it was.</summary>
    public void CacheResponse(ResponseParamBase reply)
    {
        if (reply.status != Status.E_OK)
            return;
        UpdateUserInfo(reply.CurrentPlayer);
        switch (reply)
        {
            case UserInfoResponse player: MaintenanceManager.SetMaintenanceStatus(player.halt); break;
            case GetMaintenanceInfoResponse maintenance: MaintenanceManager.SetMaintenanceStatus(maintenance.halt); break;
            case LoginResponse login: UpdateUserInfoMini(login.userInfoMini); break;
            case TeamInfoResponse teams: teamInfoList = teams.teamList ?? teamInfoList; break;
            case SupportUserResponse support: supportMemberList = support.supportUserList ?? supportMemberList; break;
        }
    }

    /// <summary>Stores the player, whose points recover from here on, and tells the screens.</summary>
    public void UpdateUserInfo(UserInfo? player)
    {
        if (player is not { IsValid: true })
            return;
        userInfo = player;
        player.InitUpdate();
        CommonUIManager.Instance.PushEvent(UIEventType.UpdateUserInfo);
    }

    public void UpdateUserInfoMini(UserInfoMini? player)
    {
        if (player is { Valid: true })
            userInfoMini = player;
    }

    public void Clear()
    {
        ClearUserInfo();
        ClearUserInfoMini();
        ClearTeamInfoList();
        ClearSupportMemberList();
    }

    public void ClearUserInfo() => userInfo = null;
    public void ClearUserInfoMini() => userInfoMini = null;
    public void ClearTeamInfoList() => teamInfoList = null;
    public void ClearSupportMemberList() => supportMemberList = null;
}
