using System.Text.RegularExpressions;
using Qov.Socket;
using static Qov.SocketStatus;

namespace Qov.Server;

// The members whom the program plays: while a player is there, they walk about, greet and answer.
sealed partial class Town
{
    const int mostRegulars = 5;

    readonly Dictionary<string, TownSpot> takenSpots = [];
    /// <summary>Stands in the table for what they say unasked; nobody can type it as a word.</summary>
    const string unasked = "...";

    (DateTime At, Dweller From, string Text, bool IsAnswer)? next;
    DateTime nextTalk;

    /// <summary>What they have said, oldest first: none of it comes again while there is something new to say.</summary>
    readonly List<string> told = [];

    [GeneratedRegex(@"\w+|\?")]
    private static partial Regex Words { get; }

    DateTime Soon(int least, int most) => options.WallTime.AddSeconds(Random.Shared.Next(least, most));

    /// <summary>Who came because he belongs to the clan and wasn't there yet.</summary>
    List<Dweller> Gather(Clan clan)
    {
        List<Dweller> newcomers = [];
        foreach (var other in world.Others.Where(other => clan.Member(other.id) is not null).Take(mostRegulars))
        {
            if (dwellers.Exists(dweller => dweller.Id == other.id) || FreeSpot(clan) is not { } spot)
                continue;
            takenSpots[other.id] = spot;
            var shown = new LoginNotify.Member
            {
                user_id = other.id, user_name = other.username, comment = other.comment, position = clan.Member(other.id)!.position,
                vampire_flg = true, // where those live who wake at night, it is night
                statue_id = other.statueId, model_list = world.Statues[other.statueId].modelDataList, x = spot.x, z = spot.z,
            };
            newcomers.Add(new(shown, null) { Next = Soon(4, 15) });
        }
        dwellers.AddRange(newcomers);
        return newcomers;
    }

    TownSpot? FreeSpot(Clan clan)
    {
        var free = world.TownSpots.Where(spot => spot.background == clan.background && !takenSpots.ContainsValue(spot)).ToList();
        return free.Count == 0 ? null : free[Random.Shared.Next(free.Count)];
    }

    /// <summary>Once a second.</summary>
    public void Live()
    {
        if (!dwellers.Exists(static dweller => dweller.Guest is not null))
            return;
        if (next is { } said && said.At <= options.WallTime)
        {
            next = null;
            nextTalk = Soon(40, 120);
            Tell(Write(said.From.Id, said.Text));
            Tell(new CharActionNotify { status = (int)Status.E_OK, user_id = said.From.Id });
            if (!said.IsAnswer)
                Listen(said.From, said.Text);
        }
        else if (next is null && nextTalk <= options.WallTime)
            Prepare(null, [unasked]);
        foreach (var dweller in dwellers.Where(dweller => dweller.Guest is null && dweller.Next <= options.WallTime).ToList())
        {
            dweller.Next = Soon(8, 25);
            if (FreeSpot(Clan) is { } spot)
                Walk(dweller, spot);
        }
    }

    void Walk(Dweller dweller, TownSpot spot)
    {
        takenSpots[dweller.Id] = spot;
        dweller.Shown.x = spot.x;
        dweller.Shown.z = spot.z;
        Tell(new CharMoveNotify { status = (int)Status.E_OK, user_id = dweller.Id, x = spot.x, z = spot.z });
    }

    /// <summary>One of them has something to say to that, in a moment: what answers to its words, or else what always fits.</summary>
    void Listen(Dweller speaker, string text)
    {
        if (next is null)
            Prepare(speaker, [.. Words.Matches(text).Select(static word => word.Value.ToLowerInvariant())]);
    }

    /// <param name="speaker">Whom the answer is for; null for a line that answers nobody.</param>
    void Prepare(Dweller? speaker, HashSet<string> said)
    {
        var regulars = dwellers.FindAll(dweller => dweller.Guest is null && dweller != speaker);
        if (regulars.Count == 0)
            return;
        var fitting = world.TownTalks.Where(talk => talk.about.Exists(said.Contains)).ToList();
        if (fitting.Count == 0)
            fitting = [.. world.TownTalks.Where(static talk => talk.about.Count == 0)];
        if (fitting.Count == 0)
            return;
        var unheard = fitting.FindAll(talk => !told.Contains(talk.text));
        var choice = unheard.Count > 0 ? unheard[Random.Shared.Next(unheard.Count)] : fitting.MinBy(talk => told.IndexOf(talk.text))!;
        string line = choice.text;
        told.Remove(line);
        told.Add(line);
        string text = line.Replace("{name}", speaker?.Shown.user_name);
        next = (Soon(2, 5), regulars[Random.Shared.Next(regulars.Count)], text, speaker is not null);
    }
}

public sealed class TownSpot
{
    [Names("thing for a town")] public int background;
    public float x, z;
}

public sealed class TownTalk
{
    /// <summary>Words that it answers to; none for one that always fits.</summary>
    [Plain] public List<string> about = [];

    [Plain] public string text = "";
}
