using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>A clip that has been read.</summary>
/// <param name="Text">All that it is made of: another one means another movement.</param>
sealed record ClipPlan(string Name, float Length, string Text, Func<Clip> Solve)
{
    public Clip Make() => Solve() with { Name = Name };
}

/// <summary>
/// Reads clips: <c>&lt;Clip name="WAIT" time="4" loops="yes" on="stand" SPINE2="0 0 0, 2 0 0 @1.5"/></c>. Each bone has degrees, spread
/// over the clip unless a key says its time. A clip on a pose adds to it; <c>WAIST.at</c> moves a bone by metres, <c>way</c> leads the
/// whole figure. One that is like another has its movement, on a pose of its own: <c>&lt;Clip name="4000/WAIT" like="WAIT" on="spear"/></c>
/// is what statue 4000 does when it waits; <c>"4000 4230/WAIT"</c> is for both, and <c>"4000/TALK_*"</c> is like all above it that begin
/// so. What several things do together is written in <see cref="Moments"/>.
/// </summary>
sealed class ClipBook(Problems problems)
{
    static readonly string[] words = ["name", "time", "loops", "on", "way", "turn", "like", Drapery.Word, Breaks, .. Footwork.Words,
        .. Handwork.Words];
    static readonly string[] bones = Enum.GetNames<CharacterBoneList.Bone>();

    /// <summary><c>breaks="0.4 1.5 0.9"</c>: from this second on the figure's pieces fall by themselves, thrown up and apart so fast.</summary>
    const string Breaks = "breaks";

    /// <summary>Raised when the same text comes out otherwise: hands, feet or cloth move in another way.</summary>
    const int Version = 1;

    readonly Dictionary<string, Markup> sources = [];

    public static ClipBook Read(IEnumerable<(string file, string text)> files, Problems problems)
    {
        var book = new ClipBook(problems);
        foreach (var (file, text) in files)
            foreach (var item in Markup.Read(file, text, problems)?.Children ?? [])
                if (item.Tag is not ("Clip" or "Pose") || item.Text("name") is not { Length: > 0 } name)
                    problems.Add(item.Place, "clip", "here stand <Clip name=\"...\"> and <Pose name=\"...\">");
                else
                    book.Add(name, item);
        return book;
    }

    /// <summary>All clips so far.</summary>
    public List<(Clip clip, Place place)> Clips =>
        [.. sources.Where(item => item.Value.Tag == "Clip").AsParallel().AsOrdered().Select(item => (Make(item.Key), item.Value.Place))];

    /// <summary>The names of those that no statue has for itself.</summary>
    public IEnumerable<string> ForEverybody =>
        sources.Where(static item => item.Value.Tag == "Clip" && !item.Key.Contains('/')).Select(static item => item.Key);

    /// <param name="name">By which others may be like it.</param>
    public void Add(string name, Markup item)
    {
        Moments.Unfold(item, problems);
        int slash = name.IndexOf('/');
        if (name.EndsWith('*'))
        {
            string start = name[(slash + 1)..^1];
            foreach (string other in ForEverybody.Where(other => other.StartsWith(start, StringComparison.Ordinal)).ToList())
            {
                var same = new Markup(item.Tag, item.Place);
                same.Attributes.AddRange(item.Attributes);
                same.Attributes.Add(new("like", other, item.Place));
                Add(name[..(slash + 1)] + other, same);
            }
            return;
        }
        foreach (string scope in slash < 0 ? [""] : name[..slash].Split(' '))
        {
            string full = scope + name[Math.Max(0, slash)..];
            if (!sources.TryAdd(full, item))
                problems.Add(item.Place, "clip", $"there are two clips {full}; the other: {sources[full].Place}");
        }
    }

    /// <summary>The same clip under one more name.</summary>
    public void Share(string name, string other) => sources.TryAdd(other, sources[name]);

    public Clip Make(string name) => Plan(name).Make();

    /// <summary>Reads and checks a clip. Hands that hold something, feet and cloth take their time: they wait until it is made.</summary>
    public ClipPlan Plan(string name) => Plan(sources[name]) with { Name = name };

    /// <summary>The nearest element that brings keys: its own, or that of the clip which it is like.</summary>
    public Markup WithKeys(string name)
    {
        var item = sources[name];
        for (int depth = 0; depth < 8 && !item.Children.Exists(KeyReader.IsKey) && item.Text("like") is { } like
            && sources.TryGetValue(like, out var other); depth++)
            item = other;
        return item;
    }

    /// <summary>What happens in a clip: in somebody's own, or else in that of all.</summary>
    /// <param name="scopes">Those in which it is looked for, in their order.</param>
    public IEnumerable<Markup> KeysOf(IEnumerable<string> scopes, string name) =>
        scopes.Select(scope => scope + name).FirstOrDefault(sources.ContainsKey) is { } found ? WithKeys(found).Children : [];

    ClipPlan Plan(Markup item)
    {
        item = Like(item, 0);
        float length = float.TryParse(item.Text("time"), CultureInfo.InvariantCulture, out float time) && time > 0 ? time : 1;
        bool loops = item.Text("loops") == "yes";
        var pose = new Dictionary<string, Vector3>();
        Pose(item, pose, 0);
        var tracks = new Dictionary<string, ClipTrack>();
        foreach (var (name, value) in pose)
        {
            if (Footwork.Stands.Contains(name) || Handwork.Words.Contains(name))
                continue;
            string bone = name.Split('.')[0];
            var track = tracks.GetValueOrDefault(bone) ?? new ClipTrack(bone, [], []);
            tracks[bone] = name == bone ? track with { Turns = [new(0, value)] } : track with { Moves = [new(0, value)] };
        }
        foreach (var value in item.Attributes.Where(value => !words.Contains(value.Name)))
        {
            string bone = value.Name.Split('.')[0];
            var keys = Keys(value, length, loops);
            var rest = pose.GetValueOrDefault(value.Name);
            for (int i = 0; i < keys.Length; i++)
                keys[i] = keys[i] with { Value = keys[i].Value + rest };
            var track = tracks.GetValueOrDefault(bone) ?? new ClipTrack(bone, [], []);
            tracks[bone] = value.Name == bone ? track with { Turns = keys } : track with { Moves = keys };
            if (!bones.Contains(bone))
                problems.Add(value.Place, "clip", $"there is no bone '{bone}'{Problems.Suggest(bone, bones)}");
        }
        var clip = new Clip(item.Text("name")!, length, loops, [.. tracks.Values])
        {
            Way = item["way"] is { } way ? Keys(way, length, loops: false) : [],
            Turn = item["turn"] is { } turn ? Keys(turn, length, loops: false) : [],
        };
        bool walks = Footwork.Words.Any(word => item[word] is not null), holds = Handwork.Words.Any(word => item[word] is not null);
        var ways = item.Attributes.Where(static value => Footwork.Ways.Contains(value.Name) || Handwork.Words.Contains(value.Name))
            .ToDictionary(static value => value.Name, value => Keys(value, length, loops));
        ClipKey[] breaks = item[Breaks] is { } apart ? Keys(apart, 1, loops: false) : [];
        ClipKey[] wind = item[Drapery.Word] is { } speed ? Keys(speed, 1, loops: false) : [];
        string text = string.Join('\n', [$"{Version}", .. item.Attributes.Select(static value => $"{value.Name}={value.Text}"),
            .. pose.Select(static value => $"{value.Key} {value.Value}")]);
        return new ClipPlan(clip.Name, length, text, () =>
        {
            var made = clip;
            if (walks)
                made = Footwork.Solve(made, pose, ways.GetValueOrDefault);
            if (holds)
                made = Handwork.Solve(made, pose, ways.GetValueOrDefault);
            if (breaks.Length > 0)
                made = made with { Tracks = [.. made.Tracks, new(Engine.Clip.Breaks, [], breaks)] };
            return wind is [var key, ..] ? Drapery.Hang(made, key.Value) : made;
        });
    }

    /// <summary>With all that the other has and this one doesn't say itself.</summary>
    Markup Like(Markup item, int depth)
    {
        if (item["like"] is not { } like)
            return item;
        if (depth > 8 || !sources.TryGetValue(like.Text, out var other) || other.Tag != "Clip")
        {
            problems.Add(like.Place, "clip", $"there is no clip '{like.Text}'{Problems.Suggest(like.Text, sources.Keys)}");
            return item;
        }
        var both = new Markup(item.Tag, item.Place);
        both.Attributes.AddRange(item.Attributes);
        both.Attributes.AddRange(Like(other, depth + 1).Attributes.Where(value => item[value.Name] is null));
        return both;
    }

    void Pose(Markup item, Dictionary<string, Vector3> into, int depth)
    {
        if (item["on"] is not { } on)
            return;
        if (depth > 8 || !sources.TryGetValue(on.Text, out var pose) || pose.Tag != "Pose")
        {
            problems.Add(on.Place, "clip", $"there is no pose '{on.Text}'{Problems.Suggest(on.Text, sources.Keys)}");
            return;
        }
        Pose(pose, into, depth + 1);
        foreach (var value in pose.Attributes.Where(value => !words.Contains(value.Name) || Handwork.Words.Contains(value.Name)))
            if (Keys(value, 1, loops: false) is [var key, ..])
                into[value.Name] = key.Value;
    }

    ClipKey[] Keys(MarkupValue value, float length, bool loops) => Keys(value, length, loops, problems);

    /// <summary>Three numbers each, spread evenly over the time or at <c>@seconds</c>.</summary>
    public static ClipKey[] Keys(MarkupValue value, float length, bool loops, Problems problems)
    {
        string[] texts = value.Text.Split(',');
        var keys = new ClipKey[texts.Length];
        for (int i = 0; i < texts.Length; i++)
        {
            string[] sides = texts[i].Split('@');
            float time = length * i / Math.Max(1, loops ? texts.Length : texts.Length - 1);
            string[] words = sides[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            float[] numbers = Array.ConvertAll(words, static word =>
                float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : float.NaN);
            bool hasTime = sides.Length == 1 || float.TryParse(sides[1], CultureInfo.InvariantCulture, out time);
            if (hasTime && words is [Handwork.Rest] && Handwork.Words.Contains(value.Name))
                keys[i] = new ClipKey(time, new Vector3(float.NaN));
            else if (numbers.Length != 3 || numbers.Any(float.IsNaN) || !hasTime)
                problems.Add(value.Place, "clip", $"'{texts[i].Trim()}' is not three numbers, with @seconds if you like");
            else
                keys[i] = new ClipKey(time, new Vector3(numbers[0], numbers[1], numbers[2]));
        }
        return keys;
    }
}
