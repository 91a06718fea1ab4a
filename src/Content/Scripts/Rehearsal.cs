/*
 * Runs a story's Lua in a sandbox where each call of the game lands in Note, which checks it
 * instead of doing it. Run repeats Play, and NextWay changes the choices in between, until no way
 * is left, a limit is reached or a problem turns up. Each Play starts the script afresh, while the
 * choices taken, the spoken lines and the collected characters, voices and pictures carry over
 * from one to the next. Those collections are complete only after Run, so read them then.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using GwSystem.GwScript;
using Lua;

namespace Qov.Content;

/// <summary>
/// Plays a story without a stage, once for each way through its choices, and tells at which line it asks for something that isn't there,
/// stops for ever, or fails.
/// </summary>
sealed partial class Rehearsal(string file, string story, string script, List<string> lines, ICollection<string> pictures, Known known,
    Problems problems)
{
    /// <summary>
    /// The ways of coming that Check accepts as the third text of "chr".
    /// </summary>
    static readonly string[] comes = ["cut", "slide_in_left", "slide_in_right", "slide_in_up", "slide_in_down"];

    /// <summary>
    /// Bounds for stories that branch or loop without end: at most 64 plays, and 5000 releases in
    /// each.
    /// </summary>
    const int MostWays = 64, MostPauses = 5000;

    /// <summary>
    /// The story's own lines: "a\nb" has 2. What follows them in the script isn't the author's
    /// text, so messages must not point there.
    /// </summary>
    readonly int length = story.Count('\n') + 1;
    readonly HashSet<int> spoken = [];

    /// <summary>How many options each choice of this way had, and which one was taken.</summary>
    readonly List<(int Options, int Taken)> way = [];

    /// <summary>
    /// Valid for one play and reset by it. choices counts those met so far, and an empty waitsFor
    /// means that nothing is being waited for.
    /// </summary>
    int choices, line;
    string waitsFor = "";
    bool isOver;

    public HashSet<(string Statue, string Model)> Characters { get; } = [];
    public HashSet<string> Voices { get; } = [];
    public HashSet<string> Pictures { get; } = [];

    [GeneratedRegex(@":(\d+):\s*(.*)", RegexOptions.Singleline)]
    private static partial Regex PlaceInMessage { get; }

    public void Run()
    {
        // Problems is shared with other checks, so only growth since here counts. The first way
        // with a problem is the last one played, or the same fault would be told again for each
        // way.
        int ways = 0, before = problems.Count;
        do
            Play();
        while (problems.Count == before && NextWay() && ++ways < MostWays);
        if (problems.Count > before)
            return;
        // Judged only after the plays, since a line may be spoken in just one branch.
        foreach (string unused in lines.Where((_, i) => !spoken.Contains(i)))
            Tell($"nobody says the line '{unused}'");
    }

    /// <summary>Takes the next option at the last choice that has one left.</summary>
    bool NextWay()
    {
        // Counts up like an odometer. Two choices of 2 options run 1-1, 1-2, 2-1, 2-2: after 1-2
        // the second is used up and removed, the first moves to 2, and the next play meets the
        // second anew. It may then have another number of options.
        while (way.Count > 0 && way[^1].Taken == way[^1].Options)
            way.RemoveAt(way.Count - 1);
        if (way.Count == 0)
            return false;
        way[^1] = way[^1] with { Taken = way[^1].Taken + 1 };
        return true;
    }

    void Play()
    {
        choices = 0;
        line = 1;
        waitsFor = "";
        // Lines past the story's end leave the number as it was, so trouble inside a helper is
        // told at the story's line that called it.
        isOver = false;
        // What a story calls stands in stage.lua, after it.
        using var lua = new LuaSandbox { LineBegins = begun => line = begun <= length ? begun : line };
        lua.AddClass("QOvLua", QOvLua.Methods.Select(pair =>
            KeyValuePair.Create<string, LuaSandbox.Method>(pair.Key, call => Note(pair.Key, pair.Value, call))));
        try
        {
            lua.Run(script, Path.GetFileName(file));
            lua.Call("main");
            for (int pauses = 0; !isOver; pauses++)
            {
                // Main has run up to its first wait. If nothing waits and "end_script" hasn't
                // come, no release could ever carry the story on.
                if (waitsFor == "" || pauses == MostPauses)
                {
                    Tell(waitsFor == ""
                        ? "the story stops here without waiting for anything, and never ends" : "the story goes on for ever");
                    return;
                }
                // Cleared before the call, because the story may begin its next wait during it.
                waitsFor = "";
                lua.Call("waitRelease");
            }
        }
        catch (Exception error)
        {
            // Takes the line from the message, if it has one, but at most the story's last: in a
            // story of 40 lines, 55 becomes 40.
            if (PlaceInMessage.Match(error.Message) is { Success: true } place)
                line = Math.Min(length, int.Parse(place.Groups[1].Value, CultureInfo.InvariantCulture));
            string why = PlaceInMessage.Match(error.Message) is { Success: true } told ? told.Groups[2].Value
                : error.Message.Replace("Lua-CSharp: ", "", StringComparison.Ordinal);
            // A message that begins like this must quote the label in single quotes, as in "there
            // is no line 'helo'"; the text between them is compared with the known labels.
            Tell(why + (why.StartsWith("there is no line", StringComparison.Ordinal) ? Problems.Suggest(why.Split('\'')[1], lines) : ""));
        }
    }

    void Tell(string text) => problems.Add(new Place(file, line), "script", text);

    /// <summary>Looks at one call of the game, in place of doing it.</summary>
    LuaValue Note(string name, LuaMethod method, LuaFunctionExecutionContext call)
    {
        var data = method.Read(call);
        // Only one wait can be open, since waitsFor holds a single name; the new one replaces the
        // old.
        if (method.Resumes && waitsFor != "")
            Tell($"{name} begins to wait while the story still waits for {waitsFor}");
        if (method.Resumes)
            waitsFor = name;
        Check(name, data);
        // Only "chosen" gives an answer: the option of the latest choice in this play, counted
        // from 1. A choice must have come before it.
        return name switch
        {
            "chosen" => way[choices - 1].Taken,
            _ => LuaValue.Nil,
        };
    }

    void Check(string name, ScriptUICommandData data)
    {
        // The first case that fits is the only one to run, so guarded cases stand before the plain
        // ones of the same name, and a fade with two faults tells just the first.
        switch (name)
        {
            case "play_text":
                Require("text", data.strParam1);
                Say(data.integerParam1);
                break;
            case "choice":
                // A third option counts only with a number above 0.
                int options = data.integerParam3 > 0 ? 3 : 2;
                foreach (int option in new[] { data.integerParam1, data.integerParam2, data.integerParam3 }.Take(options))
                    Say(option);
                // A choice already in the way keeps the option that NextWay set; a new one is
                // added and begins at option 1.
                if (++choices > way.Count)
                    way.Add((options, 1));
                break;
            case "place" or "wait_appreview_window":
                Require("text", data.strParam1);
                break;
            case "bg" or "ci" when pictures.Contains(data.strParam1):
                Pictures.Add(data.strParam1);
                break;
            case "bg" or "ci":
                Tell($"neither the story's folder nor pictures/bg has a picture '{data.strParam1}'"
                    + Problems.Suggest(data.strParam1, pictures));
                break;
            case "ef" or "chr_ef" or "moji_ef":
                Require("effect", name == "ef" ? data.strParam1 : data.strParam3);
                break;
            case "fade" when !data.strParam2.Contains("In", StringComparison.Ordinal)
                && !data.strParam2.Contains("Out", StringComparison.Ordinal):
                Tell("a fade is an In, which covers the screen, or an Out");
                break;
            // Checked only when the first number isn't 0; the name must then be the number of a
            // defined cue.
            case "play_bgm" when data.integerParam1 != 0 && !(int.TryParse(data.strParam1, out int music)
                && Enum.IsDefined((SoundCueSheet.bgm)music)):
                Tell($"there is no music '{data.strParam1}'");
                break;
            // Only names of the form "sysresi_12" are checked; other sounds pass unseen.
            case "play_se" when data.strParam1.Split('_') is ["sysresi", var cue]
                && !(int.TryParse(cue, out int sound) && Enum.IsDefined((SoundCueSheet.sysresi)sound)):
                Tell($"there is no sound '{data.strParam1}'");
                break;
            case "fade" when data.strParam1 is not ("black" or "white"):
                Tell($"there is no curtain '{data.strParam1}', only black and white");
                break;
            case "chract":
                Require("clip", $"TALK_{data.integerParam1}");
                break;
            // A wrong way of coming is reported, and the character isn't collected.
            case "chr" when !comes.Contains(data.strParam3):
                Tell($"nobody comes by '{data.strParam3}'{Problems.Suggest(data.strParam3, comes)}");
                break;
            case "chr":
                Characters.Add((data.strParam1, data.strParam2));
                break;
            case "load_chr_voice":
                Voices.Add(data.strParam1);
                break;
            case "end_script":
                isOver = true;
                break;
        }
    }

    /// <summary>
    /// Numbers are indices into lines, from 0 up to one less than their count.
    /// </summary>
    void Say(int number)
    {
        if (number >= 0 && number < lines.Count)
            spoken.Add(number);
        else
            Tell($"there is no line {number}");
    }

    void Require(string kind, string name) => known.Require(kind, name, new Place(file, line), "script", problems);
}
