/*
 * Keeps in memory who is in one clan's town and where he stands, while chat, read marks and the
 * place he left from go into the clan's record through Change. A guest has to pass Enter before
 * Hear can take his requests, and Leave ends his stay. Hear turns a request into a reply for him
 * and perhaps a notice, which Tell spreads to the others. Follow brings the town into line with a
 * clan record that has changed.
 */
using Qov.Socket;
using static Qov.SocketStatus;

namespace Qov.Server;

/// <summary>A clan's town: who is there, where he stands, and who hears what he says and does.</summary>
sealed partial class Town(int clanId, ServerOptions options, World world, Store store)
{
    /// <summary>
    /// A message of exactly 100 letters still passes, and blanks at its ends count.
    /// </summary>
    const int mostChatLetters = 100, mostLines = 100;

    /// <summary>After it they greet who comes.</summary>
    static readonly TimeSpan silence = TimeSpan.FromMinutes(5);

    /// <summary>Nobody walks further from the middle.</summary>
    const float edge = 100;

    /// <summary>
    /// Guests and the members whom the program plays share this list. It must not change while it
    /// is being walked through, so calls into one town must not overlap.
    /// </summary>
    readonly List<Dweller> dwellers = [];
    /// <summary>
    /// The clan's level as of the last Enter or the last RankUpNotify; Follow compares with it to
    /// tell a new level once.
    /// </summary>
    int level;

    /// <summary>Somebody who is in the town now.</summary>
    /// <param name="Guest">Nothing for one whom the program plays.</param>
    sealed record Dweller(LoginNotify.Member Shown, Guest? Guest)
    {
        public string Id => Shown.user_id!;

        /// <summary>When one whom the program plays does something again.</summary>
        public DateTime Next { get; set; }
    }

    /// <summary>
    /// Looked up anew at each use, and the clan must exist. Change makes its own lookup and copes
    /// with a missing one.
    /// </summary>
    Clan Clan => store.FindClan(world, clanId)!;

    public bool Has(Guest guest) => Find(guest) is not null;

    Dweller? Find(Guest guest) => dwellers.Find(dweller => dweller.Guest == guest);

    void Tell(SocketRecord notice, Guest? except = null)
    {
        foreach (var dweller in dwellers)
            if (dweller.Guest != except)
                dweller.Guest?.Send(notice);
    }

    /// <summary>The newcomer hears who is there and what was said; the others hear of him. An older line of his is cut.</summary>
    public void Enter(Guest guest, Clan clan)
    {
        var player = guest.Player!;
        // The old entry goes before its line is closed, so a later Leave for that line finds
        // nobody and can't remove the new entry. If the same line enters twice, it stays open.
        if (dwellers.Find(dweller => dweller.Id == player.id) is { } before)
        {
            dwellers.Remove(before);
            if (before.Guest != guest)
                before.Guest?.Dispose();
        }
        level = world.LevelOf(clan);
        // Has to come before the greeting and the list of members below: both need the members
        // whom the program plays to be there already.
        Gather(clan);
        var member = clan.Member(player.id)!;
        var (x, z) = FindRoom(member.x, member.z);
        // The first statue of the main team, or else the first that he owns; he must own at least
        // one.
        string statueId = (player.statues.Find(statue => statue.uid == player.MainTeam.statues[0]) ?? player.statues[0]).statueId;
        var self = new Dweller(new()
        {
            user_id = player.id, user_name = player.name, comment = player.comment, position = member.position,
            statue_id = statueId, model_list = world.Statues[statueId].modelDataList, x = x, z = z,
        }, guest);
        dwellers.Add(self);
        // The town is greeted in his name only if the chat is empty or its last line is older than
        // five minutes. The "hello" merely picks an answer and is not written to the chat.
        if (clan.chat.LastOrDefault()?.at is not { } last || options.WallTime - last > silence)
            Listen(self, "hello");
        guest.Send(new Socket.LoginResponse { status = (int)Status.E_OK },
            Arrival(clan, [.. dwellers.Select(static dweller => dweller.Shown)], member));
        Tell(Arrival(clan, [self.Shown], null), except: guest);
        // Only after his arrival message is built, which still needs the old leader to show him
        // the change.
        if (member.knownLeader != clan.Leader.id)
            Change(changed => changed.Member(player.id)!.knownLeader = changed.Leader.id);
    }

    /// <summary>Here, or beside whoever stands here already.</summary>
    (float X, float Z) FindRoom(float x, float z)
    {
        const int Around = 6;
        const float Apart = 1.4f;
        // Tries the spot itself, then three rings of six spots, 60 degrees apart. The division is
        // in whole numbers: step 0 gives distance 0, steps 1 to 6 give 1.4, 7 to 12 give 2.8, and
        // 13 to 18 give 4.2.
        for (int step = 0; step <= Around * 3; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / Around);
            float away = (step + Around - 1) / Around * Apart, toX = x + cos * away, toZ = z + sin * away;
            // Distance is the sum of both axes, and below 1.26 counts as taken. A spot 1.4 away
            // never sums to less than 1.4, so the margin keeps rounding from ruling out a
            // neighbour.
            if (!dwellers.Exists(other => MathF.Abs(other.Shown.x - toX) + MathF.Abs(other.Shown.z - toZ) < Apart * 0.9f))
                return (toX, toZ);
        }
        // All 19 spots are taken, so he shares the first.
        return (x, z);
    }

    /// <param name="reader">He gets the chat too, and hears if somebody else leads the clan now.</param>
    static LoginNotify Arrival(Clan clan, List<LoginNotify.Member> members, ClanMember? reader) => new()
    {
        status = (int)Status.E_OK,
        member = members,
        leader_user_id = clan.Leader.id,
        last_leader_user_id = reader is { knownLeader: not "" } ? reader.knownLeader : clan.Leader.id,
        clan_object = clan.placed
            .ConvertAll(static item => new LoginNotify.ClanObject { object_id = item.objectId, slot_index = item.slot }),
        background_id = clan.background,
        chat_log = reader is null ? [] : clan.chat.ConvertAll(static line => new LoginNotify.chatLog
        {
            user_id = line.from, message = line.text, message_at = ServerDate.Text(line.at), seq_id = line.number,
        }),
        last_seq_id = reader?.read ?? 0,
    };

    public void Leave(Guest guest)
    {
        if (Find(guest) is not { } dweller)
            return;
        Remove(dweller);
        Change(clan =>
        {
            // He may have left the clan meanwhile; then there is nowhere to keep his place.
            // Otherwise Enter starts from it next time.
            if (clan.Member(dweller.Id) is { } member)
            {
                member.x = dweller.Shown.x;
                member.z = dweller.Shown.z;
            }
        });
    }

    void Remove(Dweller dweller)
    {
        // Off the list first, so that the notice reaches only those who stay.
        dwellers.Remove(dweller);
        Tell(new LogoutNotify { status = (int)Status.E_OK, user_id = dweller.Id });
    }

    public void Hear(Guest guest, SocketRecord request)
    {
        // The guest must be in the town; Has tells whether he is.
        var dweller = Find(guest)!;
        (CommonResponse reply, SocketRecord? notice) = request switch
        {
            ChatRequest chat => Say(dweller, chat.message ?? ""),
            CharMoveRequest move => Move(dweller, move),
            CharActionRequest => (new CharActionResponse(), new CharActionNotify { status = (int)Status.E_OK, user_id = dweller.Id }),
            ChatAlreadyReadRequest mark => (Read(dweller, mark.seq_id), null),
            Socket.SetClanObjectRequest wish => SetObjects(dweller, wish),
            SetClanBGRequest wish => SetBackground(dweller, wish.background_id),
            LogoutRequest => (new LogoutResponse(), null),
            _ => (new HeartBeatResponse { maintenance_message = "" }, null),
        };
        // A handler that sets no status has succeeded.
        if (reply.status == 0)
            reply.status = (int)Status.E_OK;
        if (notice is null || reply.status != (int)Status.E_OK)
        {
            guest.Send(reply);
            return;
        }
        guest.Send(reply, notice);
        Tell(notice, except: guest);
        // A missing message was refused as empty by Say, so there is text here.
        if (request is ChatRequest said)
            Listen(dweller, said.message!);
    }

    void Change(Action<Clan> change) => store.Transaction(() =>
    {
        // Looked up inside the transaction, so the change applies to the record as it is now.
        // Without a clan nothing is changed or saved.
        if (store.FindClan(world, clanId) is not { } clan)
            return false;
        change(clan);
        store.Save(clan);
        return true;
    });

    (CommonResponse, SocketRecord?) Say(Dweller dweller, string text) => text.Trim() == "" || text.Length > mostChatLetters
        ? (new ChatResponse { status = (int)Status.E_CHAT_LENGTH }, null)
        : (new ChatResponse(), Write(dweller.Id, text));

    ChatNotify Write(string from, string text)
    {
        var line = new ChatLine { from = from, text = text, at = options.WallTime };
        Change(clan =>
        {
            // Numbers go on rising when old lines are dropped: the 101st line pushes out the first
            // but keeps its own number.
            line.number = ++clan.lastLine;
            clan.chat.Add(line);
            if (clan.chat.Count > mostLines)
                clan.chat.RemoveAt(0);
        });
        string at = ServerDate.Text(line.at);
        return new() { status = (int)Status.E_OK, user_id = from, message = text, message_at = at, seq_id = line.number };
    }

    ChatAlreadyReadResponse Read(Dweller dweller, uint line)
    {
        Change(clan =>
        {
            // The mark never moves back nor past the last line: with 30 read and 40 written, a
            // request for 50 gives 40 and one for 20 leaves 30.
            if (clan.Member(dweller.Id) is { } member)
                member.read = Math.Max(member.read, Math.Min(line, clan.lastLine));
        });
        return new();
    }

    static (CommonResponse, SocketRecord?) Move(Dweller dweller, CharMoveRequest move)
    {
        bool isInTown = Math.Abs(move.x) <= edge && Math.Abs(move.y) <= edge && Math.Abs(move.z) <= edge; // what is no number isn't
        if (!isInTown)
            return (new CharMoveResponse { status = (int)Status.E_PARAM }, null);
        // Only in memory; the clan's record gets x and z when he leaves.
        dweller.Shown.x = move.x;
        dweller.Shown.y = move.y;
        dweller.Shown.z = move.z;
        return (new CharMoveResponse(),
            new CharMoveNotify { status = (int)Status.E_OK, user_id = dweller.Id, x = move.x, y = move.y, z = move.z });
    }

    /// <summary>The clan's record has changed: who belongs to it no longer goes, who is new comes, and a new level is told.</summary>
    public void Follow(Clan clan)
    {
        // Copied with ToList because Remove changes the list. It also has to run first: the next
        // loop relies on everybody left being a member.
        foreach (var dweller in dwellers.Where(dweller => clan.Member(dweller.Id) is null).ToList())
        {
            Remove(dweller);
            dweller.Guest?.Dispose();
        }
        foreach (var dweller in dwellers.Where(dweller => dweller.Shown.position != clan.Member(dweller.Id)!.position))
        {
            dweller.Shown.position = clan.Member(dweller.Id)!.position;
            Tell(new PositionChangeNotify { position = [new() { user_id = dweller.Id, position = dweller.Shown.position }] });
        }
        // With no guest there is nobody to tell, and the next Enter gathers the members and reads
        // the level itself.
        if (!dwellers.Exists(static dweller => dweller.Guest is not null))
            return;
        foreach (var newcomer in Gather(clan))
            Tell(Arrival(clan, [newcomer.Shown], null));
        if (level == world.LevelOf(clan))
            return;
        // The new level is stored as it is told, so the next Follow at the same level stops above.
        Tell(new RankUpNotify { clanLevel = level = world.LevelOf(clan) });
        Tell(Standing(clan)); // a leader whom the program plays has put up what is new
    }
}
