/*
 * Checks the town of a clan, where members meet over an open connection, move, chat and put up
 * objects. A Caller makes the game's ordinary requests, such as joining or donating, while a
 * Visitor holds the connection to the town; Enter makes a Visitor and logs it in with the caller's
 * Uuid. Hear waits for a record of one type, and Next takes whatever comes, with null once the
 * connection has ended. Each test has its own TestServer, and its clock is moved by hand instead
 * of waiting.
 */
using System.Net;
using System.Net.Sockets;
using Qov.Server;
using Qov.Socket;
using static Qov.SocketStatus;

namespace Qov.Tests.Server;

public sealed class TownTests : IDisposable
{
    const int nightWatch = 1, backStairs = 3;

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    Caller Member(string device, int clanId = nightWatch)
    {
        var caller = new Caller(server, device).Begin();
        Assert.Equal(2, caller.Ask(new AddClanRequest { clanId = clanId }).addStatus);
        return caller;
    }

    /// <summary>
    /// The name also serves as the device, so founders with different names are different players.
    /// With approval 1 whoever asks is taken in at once (addStatus 2); with 2 the request waits in
    /// the clan's list (addStatus 1).
    /// </summary>
    Caller Founder(string name = "Owls", int approval = 1)
    {
        var caller = new Caller(server, name).Begin();
        caller.Ask(new CreateClanRequest { clanName = name, policy = 1, activityTime = 1, approval = approval, emblem = "ce_0001.bytes" });
        caller.Ask(new DonationRequest { itemList = [new() { itemId = 20, itemNum = 500 }] });
        caller.Ask(new DonationRequest { itemList = [new() { itemId = 20, itemNum = 500 }] });
        return caller;
    }

    static Visitor Enter(Caller caller) => new Visitor(caller).Send(new Socket.LoginRequest { uu_id = caller.Uuid });

    [Fact]
    public void MembersSeeAndHearEachOther()
    {
        using var ann = Enter(Member("a"));
        // Whoever enters stands last in the member list of his own LoginNotify, so [^1] is Ann
        // herself.
        var annStands = ann.Hear<LoginNotify>().member![^1];
        string annId = annStands.user_id!;
        // Waits for her line to come back, so that it is in the chat log before Bob enters.
        ann.Send(new ChatRequest { message = "Anybody here?" }).Hear<ChatNotify>();

        using var bob = Enter(Member("b"));
        var there = bob.Hear<LoginNotify>();
        string bobId = there.member![^1].user_id!;
        Assert.InRange(MathF.Abs(there.member![^1].x - annStands.x) + MathF.Abs(there.member![^1].z - annStands.z), 1, 3); // beside her
        Assert.Contains(there.member, member => member.user_id == annId);
        Assert.Equal("Anybody here?", there.chat_log![^1].message);
        var newcomer = ann.Hear<LoginNotify>();
        // Those already in town hear only of the newcomer: one member and no chat log, but the
        // same background and as many objects as he was sent.
        Assert.Equal((bobId, 0, there.background_id, there.clan_object!.Count),
            (Assert.Single(newcomer.member!).user_id, newcomer.chat_log!.Count, newcomer.background_id, newcomer.clan_object!.Count));

        bob.Send(new CharMoveRequest { x = 1, z = 2 }, new CharActionRequest(), new ChatRequest { message = "I am!" });
        Assert.Equal(2, ann.Hear<CharMoveNotify>(notice => notice.user_id == bobId).z);
        ann.Hear<CharActionNotify>(notice => notice.user_id == bobId);
        // A var pattern matches anything, so this merely names the notice for the second half of
        // the tuple and Hear is called once.
        Assert.Equal((bobId, "I am!"), (ann.Hear<ChatNotify>() is var said ? said.user_id : "", said.message));
        Assert.Equal("I am!", bob.Hear<ChatNotify>().message); // he sees his own line only because it comes back

        // He leaves without a LogoutRequest from the test, and Ann must be told all the same. The
        // using disposes him again at the end, so Visitor has to bear a second Dispose.
        bob.Dispose();
        Assert.Equal(bobId, ann.Hear<LogoutNotify>().user_id);
    }

    [Fact]
    public void AtHomeOneSeesHowManyAreInTown()
    {
        var founder = Founder();
        var ann = Member("a", founder.Ask(new UserInfoRequest()).userInfo!.clanId);
        Assert.Equal(0, founder.Ask(new GetMenuNotifyRequest()).myTownMember);
        using var visit = Enter(ann);
        // Without this wait the count could be asked for before the server has dealt with the
        // login.
        visit.Hear<LoginNotify>();
        Assert.Equal(1, founder.Ask(new GetMenuNotifyRequest()).myTownMember);
    }

    [Fact]
    public void ALineIsHeardOnce()
    {
        using var ann = Enter(Member("a"));
        ann.Hear<LoginNotify>();
        // The logout makes the server end the connection, so the loop below stops at null after
        // everything sent before it has been read.
        ann.Send(new ChatRequest { message = "Anybody?" }, new CharActionRequest(), new LogoutRequest());
        int heard = 0;
        while (ann.Next() is { } record)
            heard += record is ChatNotify { message: "Anybody?" } ? 1 : 0;
        Assert.Equal(1, heard);
    }

    [Fact]
    public void WhoComesIsGreeted()
    {
        using var ann = Enter(Member("a"));
        var own = ann.Hear<LoginNotify>().member![^1];
        server.Now = server.Now.AddSeconds(10);
        // The greeting comes from somebody other than Ann, though no other Visitor has entered.
        var greeting = ann.Hear<ChatNotify>();
        Assert.NotEqual(own.user_id, greeting.user_id);
        Assert.Contains(own.user_name!, greeting.message);
    }

    /// <summary>What each may do, and what the server answers otherwise.</summary>
    [Fact]
    public void TheTownIsChangedByThoseWhoMay()
    {
        using var member = Enter(Member("a"));
        // No LoginNotify was taken after Enter, so Hear has to pass over the records of the login
        // to reach this answer.
        Assert.Equal((int)Status.E_SET_OBJECT_CLAN_POSITION, member.Send(Place((8001, 0))).Hear<Socket.SetClanObjectResponse>().status);
        Assert.Equal((int)Status.E_SET_BACKGROUND_CLAN_POSIITON,
            member.Send(new SetClanBGRequest { background_id = 9000 }).Hear<SetClanBGResponse>().status);
        Assert.Equal((int)Status.E_CHAT_LENGTH, member.Send(new ChatRequest { message = new('a', 101) }).Hear<ChatResponse>().status);
        // Every ordered comparison with NaN is false, so a check such as x < min || x > max would
        // let it through.
        Assert.Equal((int)Status.E_PARAM, member.Send(new CharMoveRequest { x = float.NaN }).Hear<CharMoveResponse>().status);

        var founder = Founder();
        using var leader = Enter(founder);
        (Status status, (int, int)[] wish)[] wishes =
        [
            (Status.E_OK, [(8001, 0), (8011, 4)]),
            (Status.E_SET_OBJECT_POSITION, [(8011, 0)]), // large in a small place
            (Status.E_SET_OBJECT_POSITION, [(8014, 5)]), // the clan doesn't have it
            (Status.E_SET_OBJECT_POSITION, [(8001, 0), (8001, 1)]),
            (Status.E_SET_OBJECT_POSITION, [(8001, 8)]),
        ];
        foreach (var (status, wish) in wishes)
            Assert.Equal(status, (Status)leader.Send(Place(wish)).Hear<Socket.SetClanObjectResponse>().status);
        // A new login shows what the server has kept. The refused wishes have changed nothing, not
        // even the one whose first item, 8001 in place 0, was acceptable by itself.
        using var next = Enter(founder);
        Assert.Equal([(8001, 0), (8011, 4)], next.Hear<LoginNotify>().clan_object!
            .Select(static item => (item.object_id, item.slot_index)));
    }

    /// <summary>Who only belongs to a clan sees in its town what his gold has brought.</summary>
    [Fact]
    public void ALeaderWhomTheProgramPlaysPutsUpWhatIsNew()
    {
        var member = Member("a", backStairs);
        using var visitor = Enter(member);
        Assert.Empty(visitor.Hear<LoginNotify>().clan_object!);
        member.Ask(new DonationRequest { itemList = [new() { itemId = 20, itemNum = 500 }] });
        // The test sends no request to place anything: the donation alone brings these three
        // objects, and a visitor already in town is told of them.
        Assert.Equal([(8001, 0), (8002, 1), (8011, 4)], visitor.Hear<SetClanObjectNotify>().clan_object!
            .Select(static item => (item.object_id, item.slot_index)));
    }

    static Socket.SetClanObjectRequest Place(params (int Object, int Slot)[] items)
    {
        var placed = items.Select(static item =>
            new Socket.SetClanObjectRequest.ObjectInfo { object_id = item.Object, slot_index = item.Slot });
        return new() { clan_object = [.. placed] };
    }

    static string IdOf(Caller caller) => caller.Ask(new UserInfoMiniRequest()).userInfoMini!.id;

    /// <summary>The deputy comes after the leader. Whoever was away hears of it once.</summary>
    [Fact]
    public void ANewLeaderIsTold()
    {
        // This has to come before the clan is founded and the deputy named. Replace leaves the
        // text alone if it finds nothing, so if that row of the table changes, a failure further
        // down has its cause here.
        server.ChangeTables(static (name, text) => name == "clan_table.csv" ? text.Replace("4,6000,", "4,1000,") : text); // deputies
        var founder = Founder();
        int clan = founder.Ask(new UserInfoRequest()).userInfo!.clanId;
        var (ann, bob) = (Member("a", clan), Member("b", clan));
        Assert.Equal(Status.E_OK, (Status)founder.Ask(new SetSubMasterRequest { id = IdOf(bob) }).status);
        Assert.Null(Change());
        founder.Ask(new LeaveClanRequest());
        Assert.Equal(IdOf(bob), Change());
        Assert.Null(Change());

        // Returns the leader's id if it isn't the one Ann was last told of, otherwise null. Each
        // call is a new visit, and the visit uses up the news: the first one after the founder has
        // left gives Bob, the next one null.
        string? Change()
        {
            using var visit = Enter(ann);
            var there = visit.Hear<LoginNotify>();
            return there.leader_user_id == there.last_leader_user_id ? null : there.leader_user_id;
        }
    }

    [Fact]
    public void WhoAsksAnotherClanNoLongerWaitsForTheFirst()
    {
        var (owls, bats, bob) = (Founder("owls", approval: 2), Founder("bats", approval: 2), new Caller(server, "b").Begin());
        foreach (var founder in (Caller[])[owls, bats])
            Assert.Equal(1, bob.Ask(new AddClanRequest { clanId = founder.Ask(new UserInfoRequest()).userInfo!.clanId }).addStatus);
        // Asking the second clan has withdrawn the request to the first.
        Assert.Equal((0, 1), (owls.Ask(new AddListClanRequest()).requestList.Count, bats.Ask(new AddListClanRequest()).requestList.Count));
        bats.Ask(new LeaveClanRequest()); // the last one puts the lights out
        Founder("moths", approval: 2); // under the same number
        // Bob's request was meant for the clan that is gone. It must not make him a member of the
        // new one that has taken over its number.
        Assert.Equal(0, bob.Ask(new UserInfoRequest()).userInfo!.clanId);
    }

    [Fact]
    public async Task WhoDoesNotReadIsThrownOut()
    {
        var stop = TestContext.Current.CancellationToken;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var deaf = new TcpClient();
        // Connect succeeds before anything is accepted, because the listening socket already
        // queues the connection. This client never reads, so what is sent to it piles up.
        deaf.Connect((IPEndPoint)listener.LocalEndpoint);
        using var guest = new Guest(await listener.AcceptTcpClientAsync(stop), "k");
        var hearing = guest.Listen().GetAsyncEnumerator(stop);
        // Listening begins before the sending, so that this task completes as soon as the guest
        // gives up on the connection.
        var heard = hearing.MoveNextAsync().AsTask();
        var line = new ChatNotify { message = new('a', 50_000) };
        // A thousand lines of 50,000 letters make 50 million characters, far more than the
        // socket's buffers should hold. The loop ends early once the connection has been dropped.
        for (int i = 0; i < 1000 && !heard.IsCompleted; i++)
            guest.Send(line);
        // False means that Listen ended without yielding a record. If it doesn't end within five
        // seconds, WaitAsync throws and the test fails.
        Assert.False(await heard.WaitAsync(TimeSpan.FromSeconds(5), stop));
    }

    [Fact]
    public void NobodyIsHeardBeforeHeHasShownHisSecret()
    {
        var member = Member("a");
        using var silent = new Visitor(member).Send(new ChatRequest { message = "It's me" });
        // Null at once: the chat line isn't even answered with a refusal.
        Assert.Null(silent.Next());
        using var stranger = new Visitor(member).Send(new Socket.LoginRequest { uu_id = "guessed" });
        Assert.Equal((int)Status.E_MEMBER_INFO, stranger.Hear<Socket.LoginResponse>().status);
        Assert.Null(stranger.Next());
        using var noisy = new Visitor(member);
        // The header announces 1 << 30 = 1,073,741,824 bytes and only one follows. The server must
        // hang up instead of waiting for the rest.
        noisy.Send(Header.CreateHeader(new() { size = 1 << 30, pid = 1000 }));
        noisy.Send([0]);
        Assert.Null(noisy.Next());

        using var mute = new Visitor(member);
        member.Ask(new UserInfoRequest()); // by now the line is open
        // This one has sent nothing at all. Eleven seconds on the server's clock are enough for it
        // to be cut off, but they only count if the connection was there before the clock moved.
        server.Now = server.Now.AddSeconds(11);
        Assert.Null(mute.Next());

        using var expelled = Enter(member);
        expelled.Hear<LoginNotify>();
        member.Ask(new LeaveClanRequest());
        // Reads past whatever notices still arrive. The loop ends only if leaving the clan also
        // closes the connection to its town.
        while (expelled.Next() is not null)
            ;
    }
}
