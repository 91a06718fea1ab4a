/*
 * Starts the game and goes home; it fails only if one of the two calls does.
 */
namespace Qov.Tests.Play;

public static class FirstStart
{
    [Play]
    public static void A_new_player_reaches_home(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
    }
}
