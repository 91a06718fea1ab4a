/*
 * Times requests to a LocalServer that runs in this process, once for a new player and once for
 * one whom Collect has made rich. The private Run creates the user by requests, closes the server,
 * changes his record through a Store on the same folder, then starts a server again and logs in.
 * Ask sends each request and carries the session on to the next, so requests have to go one after
 * another. Tell prints mean times from Time, and TellCopies the memory that a reply takes.
 */
using System.Diagnostics;
using Qov.Server;

namespace Qov.Bench;

/// <summary>What a request costs: the envelope both ways, the session and the rule, beside a bare request to the same server.</summary>
static class RequestBench
{
    const int Warm = 100, Count = 300;

    public static void Run()
    {
        Run("", static _ => { });
        Run("collector: ", Collect);
    }

    /// <summary>Much of everything.</summary>
    public static void Collect(Player player)
    {
        // The player must already own a statue, a mind and an item: their ids are used for all
        // that is added, and an empty list throws here.
        var (statue, mind) = (player.statues[0].statueId, player.minds[0].mindId);
        // Counting lastUid up gives each new thing a number of its own and leaves the counter
        // right for whatever the player gets later. Levels go from 1 to 40 and begin again.
        for (int i = 0; i < 300; i++)
            player.statues.Add(new() { uid = ++player.lastUid, statueId = statue, level = 1 + i % 40 });
        for (int i = 0; i < 1000; i++)
            player.minds.Add(new() { uid = ++player.lastUid, mindId = mind, level = 1 + i % 20 });
        player.mindMax = 2000;
        int item = player.items[0].itemId;
        for (int i = 0; i < 3000; i++)
            player.items.Add(new() { itemId = item, count = 1 + i });
    }

    /// <param name="change">Makes the player what he is to be.</param>
    static void Run(string who, Action<Player> change)
    {
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (var http = new HttpClient())
        {
            var server = LocalServer.Start(new() { DataFolder = folder });
            var envelope = new RequestBase { version = Deployment.Current.serverVersion };
            // Puts the request into the one shared envelope, blocks until the reply is there, and
            // keeps the session it brings for the next request. A failed connection throws.
            T Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new()
            {
                envelope.Put(request);
                using var reply = http.PostAsync(server.Address + request.ApiName, new ByteArrayContent(envelope.ToBody())).Result;
                var answer = ResponseBase.FromBody(reply.Content.ReadAsByteArrayAsync().Result);
                envelope.session = answer.session;
                return answer.Get<T>();
            }
            // The nonce has to come first, since the signature is made from it. The uuid that
            // comes back stays in the envelope and names the player from then on.
            string nonce = Ask(new GetNonceRequest()).nonce;
            envelope.uuid = Ask(new CreateUserRequest
            {
                nonce = nonce,
                signature = Signature.OfNewUser(nonce, Deployment.Current.userCreateSecret), backupId = "b"
            }).uuId;
            // Server and store take turns with the folder: each is disposed before the next one
            // opens it, so the second server starts from the changed record.
            server.Dispose();
            using (var store = new Store(folder, Console.Error.WriteLine))
            {
                var player = store.Find(envelope.uuid)!;
                change(player);
                store.Save(player);
            }
            server = LocalServer.Start(new() { DataFolder = folder });
            // The session from before belongs to the server that was closed, so the player logs in
            // anew before anything is timed.
            Ask(new LoginRequest { backupId = "b" });

            int number = 0;
            Tell("bare request", () => http.GetByteArrayAsync(server.Address + "/information/other.html").Wait());
            Tell("player's record", () => Ask(new UserInfoRequest()));
            // The number goes up with each call, so the comment differs from the last one and
            // there is a change to save.
            Tell("a change, saved", () => Ask(new UpdateCommentRequest { comment = $"{number++}" }));
            Tell("his minds", () => Ask(new MindListRequest()));
            Tell("his things", () => Ask(new ItemListRequest()));
            Tell("his statues", () => Ask(new StatueListRequest()));
            TellCopies(() => Ask(new StatueListRequest()).statueList);
            server.Dispose();

            void Tell(string what, Action ask) => Console.WriteLine($"{who}{what,-16}{Time(ask):0.00} ms");
        }
        Directory.Delete(folder, recursive: true);

        // Server and client live in this process: each byte that a reply takes on its way, both of them counted.
        void TellCopies(Func<IReadOnlyList<StatueInfo>> ask)
        {
            // The size is that of the statues alone, each as JSON, without list or envelope. This
            // first request comes before the memory is read, so it isn't counted.
            long size = ask().Sum(static statue => (long)Json.ToBytes(statue).Length), before = GC.GetTotalAllocatedBytes(precise: true);
            for (int i = 0; i < Count; i++)
                ask();
            double all = (GC.GetTotalAllocatedBytes(precise: true) - before) / (double)Count;
            Console.WriteLine($"{who}a reply of {size / 1024} KB takes {all / 1024:0} KB on its way, {all / size:0.0} of its size");
        }
    }

    /// <summary>
    /// The mean of 300 calls, after 100 uncounted ones that let code be compiled and connections be
    /// opened.
    /// </summary>
    static double Time(Action action)
    {
        for (int i = 0; i < Warm; i++)
            action();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Count; i++)
            action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Count;
    }
}
