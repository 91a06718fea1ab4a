/*
 * Turns markup into animator templates in two passes. Read first gathers the sources of all files
 * by name; then Find compiles each one and, where it is like another, compiles that one first, so
 * the order of files doesn't matter. State, Tracks and Go build the pieces of a template. Mistakes
 * go to the shared problems and reading carries on, so a result may be incomplete: whoever uses it
 * has to look at the problems as well.
 */
using System.Globalization;
using Qov.Engine;

namespace Qov.Content;

/// <summary>An animator with the places of its text.</summary>
public sealed record CompiledAnimator(AnimatorTemplate Template, Place Place, Dictionary<string, Place> States);

/// <summary>Reads the text form of animators: named states, each with its tracks.</summary>
public sealed class AnimatorReader(Problems problems)
{
    /// <summary>
    /// The keys are lower case and the lookup minds case.
    /// </summary>
    static readonly Dictionary<string, AnimatorProperty> properties = Enum.GetValues<AnimatorProperty>()
        .ToDictionary(property => property.ToString().ToLowerInvariant());

    readonly Dictionary<string, Markup> sources = [];
    /// <summary>
    /// Holds null for an animator that is being compiled just now, and its result afterwards.
    /// </summary>
    readonly Dictionary<string, CompiledAnimator?> done = [];

    /// <summary>All animators of some files, by name. One that is like another may stand in any of them.</summary>
    public static Dictionary<string, CompiledAnimator> Read(IEnumerable<(string file, string text)> files, Problems problems)
    {
        var reader = new AnimatorReader(problems);
        // A text that can't be read counts as empty. Of two animators with one name the first
        // stays, and the second is only reported.
        foreach (var (file, text) in files)
            foreach (var source in Markup.Read(file, text, problems)?.Children ?? [])
                if (source.Tag != "Animator" || source.Text("name") is not { Length: > 0 } name)
                    problems.Add(source.Place, "animator", "here stand only <Animator name=\"...\">");
                else if (!reader.sources.TryAdd(name, source))
                    problems.Add(source.Place, "animator", $"there are two animators {name}; the other: {reader.sources[name].Place}");
        return reader.sources.Keys.Select(name => (name, animator: reader.Find(name))).Where(pair => pair.animator is not null)
            .ToDictionary(pair => pair.name, pair => pair.animator!);
    }

    CompiledAnimator? Find(string name)
    {
        if (done.TryGetValue(name, out var animator))
            return animator;
        if (!sources.TryGetValue(name, out var source))
            return null;
        // If A is like B and B like A, Find(A) asks for B, which asks for A again and gets this
        // null. B then reports that there is no A to be like and is finished without it, instead
        // of the two calling each other without end.
        done[name] = null; // so that two that are like each other end here
        return done[name] = Read(name, source);
    }

    CompiledAnimator Read(string name, Markup source)
    {
        Known(source, "name", "like");
        var places = new Dictionary<string, Place>();
        var states = new List<AnimatorState>();
        var go = new List<AnimatorGo>();
        foreach (var child in source.Children)
            if (child.Tag == "Go")
                go.Add(Go(child));
            else if (child.Tag == "State" && child.Text("name") is { Length: > 0 } state)
            {
                // The first place stays for a doubled name, though both states go into the list.
                if (!places.TryAdd(state, child.Place))
                    problems.Add(child.Place, "animator", $"{name} has two states {state}");
                states.Add(State(state, child));
            }
            else
                problems.Add(child.Place, "animator", "an Animator holds <State name=\"...\"> and <Go to=\"...\" when=\"...\"/>");
        var template = new AnimatorTemplate(name, [.. states]) { Go = [.. go] };
        // Resolved after the own states are read, because Like works on a finished template.
        if (source["like"] is { } like)
        {
            if (Find(like.Text) is { } other)
            {
                template = template.Like(other.Template);
                // Inherited states need a place too: the check below looks up targets among the
                // places, and reports a fault at the place of its state. TryAdd lets the
                // animator's own states keep theirs.
                foreach (var (state, place) in other.States)
                    places.TryAdd(state, place);
            }
            else
                problems.Add(like.Place, "animator",
                    $"there is no animator '{like.Text}' to be like{Problems.Suggest(like.Text, sources.Keys)}");
        }
        // Runs after the merge, so that a way may lead to an inherited state. The animator's own
        // Go are tested along with each state, so a wrong target there is reported once per state.
        // A state without Then contributes its own name, which is known and so adds no problem.
        foreach (var state in template.States)
            foreach (string target in state.Go.Concat(template.Go).Select(way => way.To).Concat(state.From ?? [])
                .Append(state.Then ?? state.Name))
                if (!places.ContainsKey(target))
                    problems.Add(places[state.Name], "animator", $"{name} has no state '{target}'{Problems.Suggest(target, places.Keys)}");
        return new CompiledAnimator(template, source.Place, places);
    }

    AnimatorState State(string name, Markup source)
    {
        // Attributes not listed here are taken as tracks of the animator itself, with an empty
        // part name. Tracks is lazy: ToList makes it run, and report, at once.
        var tracks = Tracks(source, "", "name", "time", "then", "on", "from", "loop", "call", "sound", "ease").ToList();
        var events = new List<AnimatorEvent>();
        // A call or sound on the state itself becomes its first event, ahead of those from At.
        if (source["call"] is not null || source["sound"] is not null)
            events.Add(new AnimatorEvent { Call = source.Text("call") ?? "", Sound = Sound(source) });
        var go = new List<AnimatorGo>();
        foreach (var child in source.Children)
            switch (child.Tag)
            {
                case "Part":
                    tracks.AddRange(Tracks(child, child.Text("name") ?? "", "name", "ease"));
                    break;
                case "At":
                    Known(child, "time", "call", "sound");
                    events.Add(new AnimatorEvent
                    {
                        Time = Seconds(child, "time") ?? 0, Call = child.Text("call") ?? "",
                        Sound = Sound(child)
                    });
                    break;
                case "Go":
                    go.Add(Go(child));
                    break;
                default:
                    problems.Add(child.Place, "animator", $"a State holds no <{child.Tag}>, only Part, At and Go");
                    break;
            }
        // Time, Loops, Then, On and From stay null when the text doesn't say them, which keeps
        // "not said" apart from a value. Any loop other than "yes" counts as false.
        return new AnimatorState(name)
        {
            Time = Seconds(source, "time"),
            Loops = source.Text("loop") is { } loop ? loop == "yes" : null,
            Then = source.Text("then"),
            On = Words(source, "on"),
            From = Words(source, "from"),
            Go = [.. go],
            Tracks = [.. tracks],
            Events = [.. events],
        };
    }

    /// <summary>
    /// An unknown cue is reported, but its name is still returned.
    /// </summary>
    string Sound(Markup source)
    {
        if (source["sound"] is { } written && GameSoundUtil.FindResidentCue(written.Text) is null)
            problems.Add(written.Place, "asset",
                $"there is no sound '{written.Text}'{Problems.Suggest(written.Text, Enum.GetNames<SoundCueSheet.sysresi>())}");
        return source.Text("sound") ?? "";
    }

    /// <summary>
    /// Yields one track for each attribute that names a property; &lt;c&gt;others&lt;/c&gt; lists
    /// those that the caller reads itself.
    /// </summary>
    IEnumerable<AnimatorTrack> Tracks(Markup source, string part, params string[] others)
    {
        var ease = AnimatorEase.Out;
        // Dashes and case don't matter. Out holds only where no ease is written: a failed parse is
        // reported and leaves the enum's zero value.
        if (source["ease"] is { } written && !Enum.TryParse(written.Text.Replace("-", ""), true, out ease))
            problems.Add(written.Place, "value",
                $"there is no ease '{written.Text}': {string.Join(", ", Enum.GetNames<AnimatorEase>()).ToLowerInvariant()}");
        foreach (var attribute in source.Attributes)
        {
            if (others.Contains(attribute.Name))
                continue;
            if (!properties.TryGetValue(attribute.Name, out var property))
            {
                problems.Add(attribute.Place, "field",
                    $"an animator moves no '{attribute.Name}'{Problems.Suggest(attribute.Name, properties.Keys.Concat(others))}");
                continue;
            }
            var values = new List<float>();
            bool isSwitched = property is AnimatorProperty.Shown or AnimatorProperty.Active or AnimatorProperty.Touch;
            string[] words = attribute.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A colour adds four numbers, so two colours make eight values. Switched properties
            // take yes and no as 1 and 0, but plain numbers too. A word that can't be read is
            // reported and left out of the values.
            foreach (string word in words is ["keep"] ? [] : words) // a track without values leaves things as they are
                if (property == AnimatorProperty.Tint && Color.TryParse(word, out var color))
                    values.AddRange([color.R, color.G, color.B, color.A]);
                else if (isSwitched && word is "yes" or "no")
                    values.Add(word == "yes" ? 1 : 0);
                else if (property != AnimatorProperty.Tint && float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture,
                    out float number))
                    values.Add(number);
                else
                    problems.Add(attribute.Place, "value",
                        $"{attribute.Name}: '{word}' is no {(property == AnimatorProperty.Tint ? "colour" : "number")}");
            // A single "yes" becomes 1, 1, so the track starts at its goal.
            if (isSwitched && values.Count == 1)
                values.Add(values[0]); // at once: half shown is nothing
            yield return new AnimatorTrack(property, [.. values]) { Part = part, Ease = ease };
        }
    }

    /// <summary><c>to="Lit" when="level=2"</c>; a bool is 0 or 1, and alone it means 1.</summary>
    AnimatorGo Go(Markup source)
    {
        Known(source, "to", "when");
        string when = source.Text("when") ?? "";
        // The first sign splits the text: "level!=2" gives the name "level", the test NotEqual
        // and, once the signs are trimmed, "2". Without a sign the whole text is the name and the
        // value is 1, so "ready" means ready=1.
        int sign = when.AsSpan().IndexOfAny("=!<>");
        string name = sign < 0 ? when : when[..sign].Trim(), rest = sign < 0 ? "1" : when[sign..].TrimStart('=', '!', '<', '>').Trim();
        // int.MinValue marks a value that can't be read, and is reported below.
        int value = rest switch
        {
            "yes" => 1,
            "no" => 0,
            _ => int.TryParse(rest, out int number) ? number : int.MinValue,
        };
        if (name.Length == 0 || value == int.MinValue || source["to"] is null)
            problems.Add(source.Place, "animator", "write <Go to=\"State\" when=\"level=2\"/>");
        var test = sign < 0 ? AnimatorTest.Equal : when[sign] switch
        {
            '!' => AnimatorTest.NotEqual,
            '<' => AnimatorTest.Less,
            '>' => AnimatorTest.Greater,
            _ => AnimatorTest.Equal
        };
        return new AnimatorGo(source.Text("to") ?? "", name, test, value);
    }

    /// <summary>
    /// Null when the attribute is absent, an empty array when it holds no words.
    /// </summary>
    static string[]? Words(Markup source, string name) => source.Text(name)?.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Null both for an absent time and for a wrong one, but only the wrong one is reported.
    /// Negative times are refused.
    /// </summary>
    float? Seconds(Markup source, string name)
    {
        if (source[name] is not { } written)
            return null;
        if (float.TryParse(written.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds) && seconds >= 0)
            return seconds;
        problems.Add(written.Place, "value", $"{name}: '{written.Text}' is no time in seconds");
        return null;
    }

    /// <summary>
    /// Only reports attributes outside the list; they stay in the source.
    /// </summary>
    void Known(Markup source, params string[] names)
    {
        foreach (var attribute in source.Attributes)
            if (!names.Contains(attribute.Name))
                problems.Add(attribute.Place, "field",
                    $"<{source.Tag}> has no '{attribute.Name}'{Problems.Suggest(attribute.Name, names)}");
    }
}
