using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads content/cameras: shots that are played at great moments. A step says where the camera stands then: <c>rotate</c> is its pitch from
/// above and its turn around the figure, 0 before its face; what a step doesn't say is as in the one before.
/// </summary>
sealed class CameraBook(Known known, Problems problems)
{
    const int MostSteps = 5;

    /// <summary>The kind of name for clips that film special skills: everybody's, and those of one alone, by his number.</summary>
    public const string Scene = "scene of a special skill";

    readonly FieldReader fields = new(problems);
    readonly AuthoredClass shot = AuthoredClass.Of(typeof(ScriptCameraParamSet)), step = AuthoredClass.Of(typeof(ScriptCameraParamSetData)),
        node = AuthoredClass.Of(typeof(ScriptCameraParamNode));
    readonly List<object?> shots = [], nodes = [];
    readonly List<(string File, string Name, byte[] Bytes)> clips = [];
    string file = "";

    public void Read(IEnumerable<(string file, string text)> files)
    {
        foreach (var (path, text) in files)
            if (Markup.Read(path, text, problems) is { } root)
            {
                file = path;
                foreach (var child in root.Children.SelectMany(child => Repetition.WriteOut(child, problems)))
                    if (child.Tag == "Shot" && int.TryParse(child.Text("id"), out int id))
                        Shot(id, child);
                    else if (child.Tag == "CameraClip" && child.Text("name") is { Length: > 0 } name)
                    {
                        known.Want(Scene, name, child.Place);
                        Clip(name, child);
                    }
                    else
                        problems.Add(child.Place, "element", "here stand <Shot id=\"a number\"> and <CameraClip name=\"...\">");
            }
    }

    void Shot(int id, Markup source)
    {
        if (known.Has("shot", $"{id}"))
            problems.Add(source.Place, "shot", $"there are two shots {id}");
        known.Add("shot", $"{id}");
        if (source.Children.Count is 0 or > MostSteps)
            problems.Add(source.Place, "shot", $"shot {id} has {source.Children.Count} steps: 1 to {MostSteps} are played");
        var steps = new List<object?>();
        var before = new Dictionary<string, object?>();
        var sum = new Dictionary<string, object?>();
        foreach (var child in source.Children)
        {
            string name = $"{id}_{steps.Count}";
            steps.Add(Record(step, fields.Read(step, child, node.Members.Select(static member => member.Name)), ("cameraNode", name)));
            if (step.Members.Where(static member => member.Name.StartsWith("targetID", StringComparison.Ordinal))
                .Any(member => int.TryParse(child.Text(member.Name), out int slot) && slot is < 0 or >= ScriptCamera.TargetEntryNumMax))
                problems.Add(child.Place, "shot", $"a shot has {ScriptCamera.TargetEntryNumMax} targets, counted from 0");
            foreach (var (member, value) in fields.Read(node, child, step.Members.Select(static member => member.Name)))
                before[member.Name] = value;
            var pose = new Dictionary<string, object?>(before);
            if (pose.TryGetValue("lookatOffset", out object? point))
                pose.TryAdd("baseOffset", point); // it circles what it looks at
            nodes.Add(Difference(name, pose, sum));
        }
        shots.Add(Record(shot, fields.Read(shot, source, "id"), ("cameraID", (long)id), ("dataList", steps)));
    }

    /// <summary>The client adds up what each node differs by.</summary>
    RecordValue Difference(string name, Dictionary<string, object?> pose, Dictionary<string, object?> sum)
    {
        var record = Record(node, [], ("id", name));
        foreach (var (field, value) in pose)
        {
            object? wanted = field == "rotate" && value is float[] seen ? (float[])[-seen[0], .. seen[1..]] : value;
            record.Values[node.Member(field)!] = (wanted, sum.GetValueOrDefault(field)) switch
            {
                (float[] now, float[] last) => now.Zip(last, static (to, from) => to - from).ToArray(),
                (float now, float last) => now - last,
                _ => wanted,
            };
            sum[field] = wanted;
        }
        return record;
    }

    static RecordValue Record(AuthoredClass type, Dictionary<AuthoredMember, object?> read,
        params ReadOnlySpan<(string Name, object? Value)> more)
    {
        var record = new RecordValue(type);
        foreach (var (member, value) in read)
            record.Values[member] = value;
        foreach (var (name, value) in more)
            record.Values[type.Member(name)!] = value;
        return record;
    }

    /// <summary><c>at</c> and <c>look</c> are metres, seen from the figure; <c>fov</c> may be a single number for each key.</summary>
    void Clip(string name, Markup source)
    {
        float length = ValueReader.Floats(source.Text("time") ?? "", 1) is [var time] ? time : 0;
        if (length <= 0)
            problems.Add(source.Place, "clip", $"the camera clip {name} needs its time in seconds");
        var tracks = new List<ClipTrack>();
        foreach (string word in (ReadOnlySpan<string>)[CameraClipPlayer.At, CameraClipPlayer.Look, CameraClipPlayer.Fov])
            if (source[word] is { } written)
            {
                var keys = word == CameraClipPlayer.Fov ? written with { Text = Widened(written.Text) } : written;
                tracks.Add(new ClipTrack(word, [], Cut(ClipBook.Keys(keys, length, loops: false, problems))));
            }
            else
                problems.Add(source.Place, "clip", $"the camera clip {name} doesn't say '{word}'");
        clips.Add((file, name, ClipFile.Write(new Clip(name, length, Loops: false, [.. tracks]))));
    }

    /// <summary>Keys that follow each other at once are a cut: the way between them may lead through the figure.</summary>
    static ClipKey[] Cut(ClipKey[] keys)
    {
        const float AtOnce = 0.1f, Moment = 0.0001f;
        var found = new List<ClipKey>();
        bool wasCut = false;
        for (int i = 0; i < keys.Length; i++)
        {
            var (time, value) = keys[i];
            found.Add(keys[i]);
            if (wasCut) // it rests for a moment on either side, so that neither curve feels the leap
                found.Add(new(time + Moment, value));
            wasCut = i + 1 < keys.Length && keys[i + 1].Time - time < AtOnce;
            if (!wasCut)
                continue;
            found[^1] = new(keys[i + 1].Time - 2 * Moment, value);
            found.Add(new(keys[i + 1].Time - Moment, value));
        }
        return [.. found];
    }

    static string Widened(string numbers) => string.Join(',', numbers.Split(',').Select(static key =>
        key.Trim().Split('@') is [var number, var time] ? $"{number.Trim()} 0 0 @{time}" : $"{key} 0 0"));

    /// <summary>What goes to the client: each asset with the path by which archives.txt finds its place.</summary>
    public IEnumerable<(string File, string Path, string Kind, byte[] Bytes)> Assets()
    {
        if (shots.Count == 0)
            yield break;
        yield return Asset("cameras/shots", typeof(ScriptCameraParamSetAsset), shots);
        yield return Asset("cameras/nodes", typeof(ScriptCameraParamNodeAsset), nodes);
        foreach (var (source, name, bytes) in clips)
            yield return (source, $"cameras/clips/{name}", "clip", bytes);
    }

    (string File, string Path, string Kind, byte[] Bytes) Asset(string path, Type type, List<object?> list)
    {
        var record = Record(AuthoredClass.Of(type), [], ("listData", list));
        return (file, path, type.Name, MemberWriter.Write(record, AuthoredFile.Mark));
    }
}
