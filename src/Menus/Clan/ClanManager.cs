using System.Collections;

namespace Qov;

public class ClanManager : BaseSingleton<ClanManager>
{
    /// <summary>The way to the clan's screens. Nobody has a clan yet: all begin at the entrance.</summary>
    public static IEnumerator Jump()
    {
        LoadingManager.Instance.StartLoad(ScneType.ClanEntrance, LoadUIController.LoadType.Normal);
        yield break;
    }
}
