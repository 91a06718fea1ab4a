namespace Qov;

/// <summary>Carries the player whom the profile screen shows.</summary>
public class UserDataManager : BaseSingleton<UserDataManager>
{
    public UserInfoMini? userInfoMini { get; set; }
}
