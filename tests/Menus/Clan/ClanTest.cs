/*
 * Prepares a clan test: each one gets its own server, a registered player who has joined clan 1,
 * and a client that acts as this player. The constructor points the client to the server before
 * anything is asked, and Dispose takes this back in reverse. Run and LogIn drive the client's
 * coroutines for the derived tests.
 */
using System.Collections;
using Qov.Tests.Screens;
using Qov.Tests.Server;

namespace Qov.Tests.Clans;

/// <summary>A test in which the game's client belongs to a clan of a real server.</summary>
public abstract class ClanTest : ScreenTest
{
    protected TestServer Server { get; } = new();
    protected Caller Self { get; }

    protected static ClanManager Clan => ClanManager.Instance;
    protected static Socket.SocketManager Sockets => Socket.SocketManager.Instance;

    protected ClanTest()
    {
        HttpConst.SetURL(Server.Address);
        Clock.SetDate(Server.Now);
        Self = new Caller(Server).Begin();
        Self.Ask(new AddClanRequest { clanId = 1 });
        UsePlayer(Self);
    }

    /// <summary>
    /// Makes the client appear as this caller: uuid and session for its requests, uuid and user id
    /// in its save data. The user id is asked from the server.
    /// </summary>
    protected static void UsePlayer(Caller caller)
    {
        (RequestResponseManager.Instance.uuid, RequestResponseManager.Instance.session) = (caller.Uuid, caller.Session);
        SaveDataManager.Instance.SaveUUID(caller.Uuid);
        SaveDataManager.Instance.SaveUserId(caller.Ask(new UserInfoMiniRequest()).userInfoMini!.id);
    }

    public override void Dispose()
    {
        // The client leaves the clan channel while the server still runs; only then do address and
        // server go.
        Clan.Cleanup(true);
        HttpConst.InitServerURL();
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Runs the steps to their end.</summary>
    protected static void Run(IEnumerator steps, double seconds = 30)
    {
        // A coroutine moves only while the game is stepped. One that hasn't ended within the given
        // seconds fails the test.
        var routine = Sockets.HostComponent.Start(steps);
        Assert.True(Game.StepUntil(() => routine.IsDone, seconds));
    }

    /// <summary>
    /// Asserts only that the login has ended, not that it succeeded, so a test of refusals can use
    /// it too. Callers look at Clan.IsLogin.
    /// </summary>
    protected static void LogIn()
    {
        Clan.Setup();
        Run(Clan.LoginCoroutine(null, null));
    }
}
