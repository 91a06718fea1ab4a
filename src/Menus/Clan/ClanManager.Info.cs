using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

// What the game's server knows of the clan.
public partial class ClanManager
{
    /// <summary>True for an answer that isn't what was hoped for; the callback hears of it.</summary>
    public static bool ResponseError(Status status, Action<Status>? errorCallback)
    {
        if (status == Status.E_OK)
            return false;
        errorCallback?.Invoke(status);
        return true;
    }

    /// <summary>Whether the player has a clan, and what he is there.</summary>
    /// <param name="force">Asks although it is known.</param>
    public IEnumerator SetupUserClanInfoCoroutine(bool force, Action<Status>? errorCallback)
    {
        if (clanId != 0 && !force)
            yield break;
        var reply = Api.Ask(new UserInfoRequest());
        yield return reply;
        if (!reply.IsOk || ResponseError(reply.Status, errorCallback) || reply.Param.userInfo is not { } user)
            yield break;
        clanId = user.clanId;
        ClanPosition = user.position;
        addStatus = user.addStatus;
        backgroundId = reply.Param.backgroundId;
    }

    /// <summary>Whether somebody wants to join. Only the leader asks.</summary>
    public IEnumerator GetAddRequestCoroutine(Action<Status>? errorCallback)
    {
        if (ClanPosition != (int)ClanCommonUtility.ClanPosition.Leader)
            yield break;
        var reply = Api.Ask(new CheckAddRequest());
        yield return reply;
        if (reply.IsOk && !ResponseError(reply.Status, errorCallback))
            newApplicant = reply.Param.requestFlg;
    }

    /// <summary>The player's own clan, for all screens.</summary>
    public IEnumerator GetClanInfoCoroutine(Action<Status>? errorCallback) =>
        GetClanInfoCoroutine(clanId, clan => ClanInfoCache = clan, errorCallback);

    public static IEnumerator GetClanInfoCoroutine(int clanId, Action<ClanInfo> resultCallback, Action<Status>? errorCallback)
    {
        var reply = Api.Ask(new GetClanInfoRequest { clanId = clanId });
        yield return reply;
        if (reply.IsOk && !ResponseError(reply.Status, errorCallback) && reply.Param.clanInfo is { } clan)
            resultCallback(clan);
    }

    /// <summary>The way to the clan's screens: to the town, or to where one finds a clan.</summary>
    public IEnumerator Jump()
    {
        Setup();
        bool isRefused = false;
        yield return SetupUserClanInfoCoroutine(true, status =>
            isRefused = ClanCommonUtility.OpenRequestErrorMsg(status, ClanCommonUtility.ClanRequestScene.None));
        if (isRefused)
            yield break;
        bool isMember = addStatus == (int)ClanCommonUtility.ClanStatus.AlreadyMember;
        ClanSceneChanger.SceneChange(isMember ? ClanSceneChanger.SceneType.Home : ClanSceneChanger.SceneType.Entrance, backgroundId,
            clearHistory: true);
    }
}
