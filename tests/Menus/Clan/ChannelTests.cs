/*
 * Checks the clan's socket channel: login, chat, lost lines, errors and the handling of messages
 * that arrive. Some tests talk to the real test server of ClanTest; those that need a particular
 * answer connect to FakeServer, a listener on this machine that answers each request through a
 * function. Coroutines run on the socket manager's host, and the game is stepped until they end or
 * an error is set. The last tests need no connection and feed the record container and the message
 * compiler directly.
 */
using System.Net;
using System.Net.Sockets;
using Qov.Socket;
using Qov.Tests.Server;
using static Qov.SocketStatus;
using Level = Qov.Socket.MessageError.Level;

namespace Qov.Tests.Clans;

public class ChannelTests : ClanTest
{
    /// <summary>
    /// This and Lines are looked up at each use, so after a new login they show the current handler
    /// and not the one from before.
    /// </summary>
    static ChatMessageHandler Chat => Clan.ChatMessageHandlerInstance!;
    static ChatMessageHandler.RecordContainer Lines => Chat.GetRecordContainer(ChatMessageHandler.Type.Chat);

    [Fact]
    public void APlayerSpeaksLosesTheLineAndComesBack()
    {
        LogIn();
        Assert.True(Clan.IsLogin);
        Run(Chat.SendCoroutine("Good evening"));
        Assert.Equal("Good evening", Lines.RecordList[^1].message);
        Assert.True(Clan.IsNewChatMessage);

        Server.Restart();
        // Nothing is sent after the restart: the client has to notice by itself, within 5 seconds,
        // that the line is gone.
        Assert.True(Game.StepUntil(static () => Clan.ErrorMessageHandlerInstance!.IsError, 5));
        Assert.Equal(Level.Reconnect, Clan.ErrorMessageHandlerInstance!.ErrorMessage!.ErrorLevel);
        // The old connection is shut down and its state cleaned before the next login. The address
        // is read from the server again after its restart.
        Clan.Shutdown();
        Clan.Cleanup(true);
        HttpConst.SetURL(Server.Address);
        LogIn();
        Game.Step();
        // The line spoken before the loss is back and counts as one unconfirmed line. The
        // difference is unsigned, hence 1u.
        Assert.Equal((true, "Good evening", 1u),
            (Clan.IsLogin, Lines.RecordList[^1].message, Lines.LatestSequenceId - Lines.ConfirmedSequenceId));
    }

    /// <summary>Who asks on one line isn't answered on the next, and doesn't wait for ever either.</summary>
    [Fact]
    public void AnAnswerBelongsToItsLine()
    {
        LogIn();
        bool isAnswered = false;
        // The request is only started, not waited for, so that the reconnect falls between
        // question and answer.
        var asked = Sockets.HostComponent.Start(Clan.ChatSendCoroutine("first", (_, _) => isAnswered = true));
        Sockets.socket.Reconnect();
        // The coroutine has to end although its answer never comes; the callback must stay silent,
        // since no answer was received.
        Assert.True(Game.StepUntil(() => asked.IsDone, 1));
        Assert.False(isAnswered);
    }

    /// <summary>Whoever waits for an answer to something that can't even be packed hears so at once.</summary>
    [Fact]
    public void WhatCantBeSentEndsTheLine()
    {
        LogIn();
        // A request without a body can't be packed, so the failure arises in the client, before
        // anything reaches the server.
        ClanSocketProxy.SendRequest(new(PRTID.REQ_CHAT_SEND, null));
        Assert.True(Game.StepUntil(static () => Clan.ErrorMessageHandlerInstance!.IsError, 2));
        Assert.Equal((Level.FatalError, "ERROR_TEXT_00900031", false), (Clan.ErrorMessageHandlerInstance!.ErrorMessage!.ErrorLevel,
            Clan.ErrorMessageHandlerInstance.ErrorMessage.Message, ClanSocketProxy.IsConnecting));
    }

    [Fact]
    public void ThreeRefusalsEndALogin()
    {
        // Refuses each login with the same status. Asked then tells how often the client tried
        // before it gave up.
        using var gate = new FakeServer(static _ => new Socket.LoginResponse { status = (int)Status.E_MEMORY });
        // The line to the gate is opened before LogIn, so the login's requests go there and not to
        // the real server.
        gate.Connect();
        LogIn();
        Assert.Equal((false, 3), (Clan.IsLogin, gate.Asked));
    }

    /// <summary>What a reply's status does: it reaches the one who asked, or it ends the line with a text.</summary>
    [Theory]
    [InlineData(Status.E_CHAT_NGWORD, 0, null, "")]
    [InlineData(Status.E_PART_MAINTENANCE, 0, Level.ForceQuit, "ERROR_TEXT_00000016")]
    [InlineData(Status.E_CONNECT_CLAN, 0, Level.FatalError, "ERROR_TEXT_00900017")]
    [InlineData(Status.E_SET_OBJECT_POSITION, 0, Level.FatalError, "ERROR_TEXT_00900030")]
    [InlineData(Status.E_OK, 1, Level.FatalError, "ERROR_TEXT_00900030")]
    public void EachStatusGoesItsWay(Status status, int result, Level? level, string message)
    {
        // The login itself is accepted; the status under test comes only with the answer to the
        // chat request.
        using var gate = new FakeServer(request => request is Socket.LoginRequest
            ? new Socket.LoginResponse { status = (int)Status.E_OK }
            : new ChatResponse { status = (int)status, result = result });
        gate.Connect();
        LogIn();
        Status? answer = null;
        var asked = Sockets.HostComponent.Start(Clan.ChatSendCoroutine("?", (_, told) => answer = told));
        // Waits for either outcome: a reply for the asker ends the coroutine, while an ended line
        // sets an error.
        Game.StepUntil(() => asked.IsDone || Clan.ErrorMessageHandlerInstance!.IsError, 1);
        var error = Clan.ErrorMessageHandlerInstance!.ErrorMessage;
        Assert.Equal((level, message), (error?.ErrorLevel, error?.Message ?? ""));
        // The asker hears the status only if no error was raised. E_OK with a result of 1 is an
        // error too, so status alone doesn't decide.
        Assert.Equal(level is null ? status : null, answer);
        // Only a fatal error costs the connection and the login. ForceQuit shows its text while
        // both still stand.
        bool isLost = level == Level.FatalError;
        Assert.Equal((!isLost, !isLost), (ClanSocketProxy.IsConnecting, Clan.IsLogin));
        Assert.Equal(isLost, ErrorManager.Instance.errorReasonType == ErrorReasonType.SocketResponseError);
    }

    [Fact]
    public void TheLatestHundredLinesAreKeptOnce()
    {
        var lines = new ChatMessageHandler.RecordContainer();
        // Of the numbers 1 to 120 the oldest 20 fall out, so the list begins with 21. Adding 120 a
        // second time is refused by its sequence id, although its text differs.
        for (uint i = 1; i <= 120; i++)
            Assert.True(lines.Add(new("a", $"{i}", "", i, 0)));
        Assert.False(lines.Add(new("a", "again", "", 120, 0)));
        Assert.Equal((100, "21", 120u, true), (lines.Count, lines.RecordList[0].message, lines.LatestSequenceId, lines.IsUnconfirmed));
        lines.Confirm();
        Assert.False(lines.IsUnconfirmed);
    }

    /// <summary>Who comes and goes between two frames has gone; of two goals both are told, of two places the last.</summary>
    [Fact]
    public void WhatANewerMessageMakesPointlessIsReplacedWhereItStands()
    {
        var compiler = new ClanMessageCompiler();
        compiler.Setup();
        foreach (string id in (string[])["a", "b"])
            compiler.Receive(new(new LoginNotify { status = 10000, member = [new() { user_id = id }] }));
        compiler.Receive(new(new LogoutNotify { status = 10000, user_id = "a" }));
        // The departure of "a" takes the place of its arrival, so "a" stays before "b" and the
        // order of the others doesn't shift.
        Assert.Equal([("a", false), ("b", true)], compiler.GetMessage(ClanMessageCompiler.Type.CharacterHandle)
            .Cast<MessageCharacterHandle>().Select(static who => (who.UserId, who.IsEntry)));

        for (int i = 0; i < 2; i++)
        {
            // CharMoveNotify tells a goal, SetClanBGNotify a place. Received are 0, 10, 1 and 11:
            // the place 11 replaces 10 where that stood, and both goals remain, which gives 0, 11,
            // 1.
            compiler.Receive(new(new CharMoveNotify { status = 10000, user_id = "a", x = i }));
            compiler.Receive(new(new SetClanBGNotify { status = 10000, member = [new() { user_id = "a", x = 10 + i }] }));
        }
        Assert.Equal([0, 11, 1], compiler.GetMessage(ClanMessageCompiler.Type.CharacterMove).Cast<MessageCharacterMove>()
            .Select(static move => (int)move.Direction.X));
    }

    /// <summary>Answers each request in one way.</summary>
    sealed class FakeServer : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free one, so tests don't collide; Connect reads the
        /// chosen port from the endpoint.
        /// </summary>
        readonly TcpListener listener = new(IPAddress.Loopback, 0);

        public FakeServer(Func<SocketRecord, SocketRecord> answer)
        {
            listener.Start();
            // Listening has begun by now, so a client can connect at once. The task runs beside
            // the test and isn't awaited.
            _ = Serve(answer);
        }

        public int Asked { get; private set; }

        public void Connect() => Run(Wait(Sockets.socket.Connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port, "k")));

        /// <summary>
        /// Run takes an enumerator, so the single operation is wrapped in one that yields it.
        /// </summary>
        static System.Collections.IEnumerator Wait(IOperation connect)
        {
            yield return connect;
        }

        /// <summary>
        /// Serves one client until it closes the line, which a read of 0 bytes shows. The key "k"
        /// must be the one that Connect passes, for reading as well as for answering.
        /// </summary>
        async Task Serve(Func<SocketRecord, SocketRecord> answer)
        {
            using var client = await listener.AcceptTcpClientAsync();
            var (frames, buffer) = (new Frames(), new byte[1024]);
            for (int count; (count = await client.GetStream().ReadAsync(buffer)) > 0;)
            {
                frames.Add(buffer.AsSpan(0, count));
                // TCP keeps no borders between messages: one read may bring half a frame or
                // several. The bytes are collected in frames, and only whole ones are taken out.
                while (frames.TryTake(out var header, out byte[] body))
                {
                    Asked++;
                    var request = ProtocolUtil.Read((PRTID)header.HeaderInfo.pid, CryptUtil.CryptBytes(body, "k"))!;
                    await client.GetStream().WriteAsync(Frames.Make(default, answer(request), "k"));
                }
            }
        }

        public void Dispose() => listener.Dispose();
    }
}
