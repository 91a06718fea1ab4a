using System.Text;

namespace Qov.Content;

/// <summary>
/// What a build tells while it goes on, a line each: to whoever began it, and in a file to those who were started meanwhile. They needn't
/// wait until all is made, and say in another file what they need first.
/// <code>
/// opening         what the logo shows is there; only whoever began the build is told
/// 120 800         so many pieces of all are made
/// title 30 90     so much of what logo and title show; once all of it is there, they can begin
/// list            it is known what players will download
/// kept NAME SUM   this can be downloaded since an earlier build
/// file NAME SUM   this can be downloaded; then what a later build wants to know of it
/// lost NAME       this can't be made
/// busy            another state of the content is made before
/// </code>
/// </summary>
public sealed class BuildNews : IDisposable
{
    public const string Opening = "opening", Title = "title", List = "list", Kept = "kept", Finished = "file", Lost = "lost";
    public const string Busy = "busy";

    const string Sealed = "sealed", Plain = "plain";
    static readonly TimeSpan round = TimeSpan.FromMilliseconds(20);

    readonly ContentOptions options;
    readonly string stamp;
    readonly Lock gate = new(), ears = new();
    readonly HashSet<string> asked = []; // of another program, which hasn't answered yet
    readonly List<string> unsent = [];
    StreamWriter? writer;
    Timer? ear;
    string heard = "";
    long place, wishesRead;

    /// <param name="stamp">Stands for the state of the content: who makes another one has nothing to tell.</param>
    public BuildNews(ContentOptions options, string stamp) => (this.options, this.stamp) = (options, stamp);

    static string NewsIn(ContentOptions options) => Path.Combine(options.Output, "news.txt");

    static string WishesIn(ContentOptions options) => Path.Combine(options.Output, "wishes.txt");

    // Who makes it

    /// <summary>What was told before is forgotten: whoever calls this has read it.</summary>
    public void Begin()
    {
        File.Delete(WishesIn(options));
        string next = NewsIn(options) + ".new";
        File.WriteAllText(next, $"{stamp} {Guid.NewGuid()}\n");
        File.Move(next, NewsIn(options), overwrite: true);
        writer = new StreamWriter(Open(NewsIn(options), FileMode.Append, FileAccess.Write)) { AutoFlush = true, NewLine = "\n" };
    }

    public void Tell(string line)
    {
        lock (gate)
            try
            {
                writer?.WriteLine(line);
            }
            catch (IOException)
            {
                writer = null; // the disk is full: who waits elsewhere has to wait for the end
            }
        Hear(line);
    }

    void Hear(string line)
    {
        options.News?.Invoke(line);
        if (line.Split(' ') is [var done, var all] && int.TryParse(done, out int made) && int.TryParse(all, out int whole))
            options.Progress?.Invoke(made, whole);
    }

    internal void TellFinished(string name, Made made) =>
        Tell(string.Join(' ', Finished, Path.GetFileName(made.File), made.Md5, made.Size, made.Key, made.IsSealed ? Sealed : Plain,
            made.File, name));

    /// <summary>From now on hands over the names of files that somebody waits for.</summary>
    public void HearWishes(Action<string> want)
    {
        foreach (string wish in asked)
            want(wish);
        Listen();
        ear = new Timer(_ => Listen(), null, round, round);

        void Listen()
        {
            if (!ears.TryEnter())
                return;
            try
            {
                while (options.Wishes?.TryDequeue(out string? wish) == true)
                    want(wish);
                foreach (string wish in ReadOn(WishesIn(options), ref wishesRead))
                    want(wish);
            }
            finally
            {
                ears.Exit();
            }
        }
    }

    /// <summary>All is made, or as much as can be.</summary>
    public void End()
    {
        Dispose();
        File.Delete(NewsIn(options));
        File.Delete(WishesIn(options));
    }

    public void Dispose()
    {
        ear?.Dispose();
        lock (gate)
            writer?.BaseStream.Dispose(); // each line is written already
    }

    /// <summary>What a build had finished that was broken off.</summary>
    internal static IEnumerable<KeyValuePair<string, Made>> ReadFinished(ContentOptions options)
    {
        long start = 0;
        foreach (string line in ReadOn(NewsIn(options), ref start))
            if (line.Split(' ') is [Finished, _, { Length: 32 } sum, var size, var key, Sealed or Plain, var file, var name]
                && long.TryParse(size, out long length))
                yield return new(name, new Made(key, file, sum, length, line.Contains($" {Sealed} ")));
    }

    // Who waits for it

    /// <summary>Passes on what another program has told since the last time, and asks it for what is wished here.</summary>
    /// <returns>Whether it told anything.</returns>
    public bool Pass()
    {
        long start = 0;
        string head = ReadOn(NewsIn(options), ref start).FirstOrDefault() ?? "";
        if (!head.StartsWith(stamp, StringComparison.Ordinal))
            return HearOther();
        if (head != heard)
        {
            heard = head;
            place = start = 0;
            unsent.AddRange(asked); // whom they were sent to is gone
        }
        while (options.Wishes?.TryDequeue(out string? wish) == true)
            if (asked.Add(wish))
                unsent.Add(wish);
        Send();
        var lines = ReadOn(NewsIn(options), ref place);
        foreach (string line in lines.Where(line => line != head))
        {
            if (line.Split(' ') is [Finished or Lost, var name, ..])
                asked.Remove(name);
            Hear(line);
        }
        return lines.Count > 0;
    }

    /// <summary>Another state of the content is being made: nothing of it is of use here, but it won't last for ever.</summary>
    bool HearOther()
    {
        if (ReadOn(NewsIn(options), ref place).Count == 0)
            return false;
        options.News?.Invoke(Busy);
        return true;
    }

    void Send()
    {
        if (unsent.Count == 0)
            return;
        try
        {
            File.AppendAllLines(WishesIn(options), unsent);
            unsent.Clear();
        }
        catch (IOException)
        {
            // Another one is just writing there: the next time will do.
        }
    }

    /// <summary>The whole lines from this place on.</summary>
    static List<string> ReadOn(string path, ref long place)
    {
        if (!File.Exists(path))
            return [];
        try
        {
            using var file = Open(path, FileMode.Open, FileAccess.Read);
            file.Position = Math.Min(place, file.Length);
            byte[] bytes = new byte[file.Length - file.Position];
            file.ReadExactly(bytes);
            int end = Array.LastIndexOf(bytes, (byte)'\n') + 1;
            place = file.Position - bytes.Length + end;
            return [.. Encoding.UTF8.GetString(bytes, 0, end).Split('\n', StringSplitOptions.RemoveEmptyEntries)];
        }
        catch (FileNotFoundException)
        {
            return []; // it has just ended
        }
    }

    static FileStream Open(string path, FileMode mode, FileAccess access) =>
        new(path, mode, access, FileShare.ReadWrite | FileShare.Delete);
}
