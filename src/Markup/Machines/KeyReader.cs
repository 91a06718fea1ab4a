/*
 * Turns the timed elements of a clip or timeline into records and adds them to the lists of a
 * RecordValue shaped like FrameEventAssetData. Read goes through the elements once: the tag picks
 * the list, FieldReader parses the plain fields, and Read itself works out the times and stages.
 * Names that point to other things go to Known as wanted. ListOf makes a list when it is first
 * needed, so calls with the same target add up.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads what happens in clips and timelines: <c>&lt;Hit at="0.42 0.56" damage="100"/></c>. <c>at</c> is begin and end in seconds,
/// <c>stages="0 2"</c> the stages of the action in which it happens.
/// </summary>
sealed class KeyReader(Known known, Problems problems)
{
    /// <summary>What texts call each kind, and the list that the game looks for it in.</summary>
    static readonly Dictionary<string, string> lists = new()
    {
        ["Hit"] = "ATKHList", ["Backdrop"] = "BGDRList", ["Bullet"] = "BLETList", ["Shake"] = "SHKEList", ["Light"] = "CCOLList",
        ["Dither"] = "DITHList",
        ["Effect"] = "EFCTList", ["Call"] = "GEACList", ["Glow"] = "GLOWList", ["Screen"] = "IMEFList", ["Blur"] = "BLURList", ["Sound"] =
            "SUNDList",
        ["Timeline"] = "TMLNList", ["TimeSkip"] = "TSKPList",
    };

    const float FrameRate = 60;

    readonly FieldReader fields = new(problems);
    readonly AuthoredClass asset = AuthoredClass.Of(typeof(FrameEventAssetData));

    public static bool IsKey(Markup element) => lists.ContainsKey(element.Tag);

    /// <summary>Adds the keys of a clip or timeline to what is known of its figure.</summary>
    /// <param name="name">Its full name, by which the game finds them.</param>
    public void Read(IEnumerable<Markup> keys, string name, float length, RecordValue into)
    {
        bool isFirst = true;
        foreach (var key in keys)
        {
            if (!lists.TryGetValue(key.Tag, out string? list))
            {
                problems.Add(key.Place, "key", $"there is no key <{key.Tag}>{Problems.Suggest(key.Tag, lists.Keys)}");
                continue;
            }
            // The length record is added once per call, before the first key with a known tag;
            // without such a key there is none. A length of 1.5 seconds gives 90 frames.
            if (isFirst)
                Add(into, "FrameMax", typeof(TFrameInfo),
                    new() { ["animName"] = name, ["frameMax"] = (long)MathF.Round(length * FrameRate) });
            isFirst = false;
            // Each list name in the table above has to be a list member of FrameEventAssetData, or
            // this lookup fails at run time.
            var member = asset.Member(list)!;
            var record = new RecordValue(AuthoredClass.Of(member.Item!));
            foreach (var (field, value) in fields.Read(record.Class, key, "at", "stages"))
            {
                record.Values[field] = value;
                // A field that names something is told to Known with the place of its attribute.
                // Null is formatted as empty text and so asks for nothing.
                if (field.Names is { } kind && $"{value}" is { Length: > 0 } named)
                    known.Want(kind, named, key[field.Name]?.Place ?? key.Place);
            }
            if (key.Tag == "Sound" && key.Text("SoundPlayType") is { } kindOfSound && key["CueId"] is { } cue)
                known.Want("sound", $"{kindOfSound} {cue.Text}", cue.Place);
            Set(record, "animName", name);
            // With a space inside, two numbers are asked for, otherwise one. A single "0.42" is
            // then both at[0] and at[^1], so the key begins and ends at once. Where Floats gives
            // null, -1 stands in and fails the next check.
            float[] at = ValueReader.Floats(key.Text("at") ?? "", (key.Text("at") ?? "").Trim().Contains(' ') ? 2 : 1) ?? [-1];
            // The end may pass the length by a thousandth of a second, which leaves room for
            // rounding. A failed check only tells a problem; the record is still filled and added.
            if (at[0] < 0 || at[^1] < at[0] || at[^1] > length + 0.001f)
                problems.Add(key["at"]?.Place ?? key.Place, "key",
                    $"{key.Tag} needs at=\"begin\" or at=\"begin end\" in seconds, before {name} ends at {length}");
            Set(record, "beginSec", at[0]);
            Set(record, "endSec", at[^1]);
            if (key["stages"] is { } stages)
                Set(record, "conditionsFlag", Stages(stages));
            ListOf(into, member).Add(record);
        }
    }

    /// <summary>
    /// Gives the list that the record itself holds, so adding to the result changes the record.
    /// </summary>
    static List<object?> ListOf(RecordValue record, AuthoredMember member)
    {
        if (record.Values.GetValueOrDefault(member) is not List<object?> list)
            record.Values[member] = list = [];
        return list;
    }

    /// <summary>
    /// Sets one bit for each stage: "0 2" gives 1 + 4 = 5. A stage written twice changes nothing,
    /// and a wrong word is told and left out.
    /// </summary>
    long Stages(MarkupValue written)
    {
        long flag = 0;
        foreach (string word in written.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (int.TryParse(word, out int stage) && stage is >= 0 and <= 10)
                flag |= 1L << stage;
            else
                problems.Add(written.Place, "key", $"'{word}' is no stage from 0 to 10");
        return flag;
    }

    void Add(RecordValue into, string list, Type type, Dictionary<string, object> values)
    {
        var record = new RecordValue(AuthoredClass.Of(type));
        foreach (var (name, value) in values)
            Set(record, name, value);
        ListOf(into, asset.Member(list)!).Add(record);
    }

    /// <summary>
    /// The name has to be a member of the record's class. A value that is already there is
    /// replaced, so what Read sets after the fields wins over an attribute of that name.
    /// </summary>
    static void Set(RecordValue record, string name, object value) => record.Values[record.Class.Member(name)!] = value;
}
