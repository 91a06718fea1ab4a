using System.Collections;

namespace Qov;

/// <summary>Carries the player whom the profile screen shows.</summary>
public class UserDataManager : BaseSingleton<UserDataManager>
{
    public UserInfoMini? userInfoMini { get; set; }

    /// <summary>Hears, when the profile closes, whether the player followed, blocked, or took that back.</summary>
    public Action<bool>? closeDetailEvent { get; set; }

    /// <summary>Opens another player's profile over what is shown, or tells why not.</summary>
    public IEnumerator OpenProfile(string id, Action<ResponseParameterCode.Status> refuse)
    {
        var reply = Api.Ask(new UserInfoMiniRequest { id = id });
        yield return reply;
        if (reply.IsOk && !reply.Succeeded)
            refuse(reply.Status);
        else if (reply.IsOk && (userInfoMini = reply.Param.userInfoMini) is not null)
            LoadingManager.Instance.StartAddSceneLoad("UserDataUI", LoadUIController.LoadType.Blank);
    }
}
