/*
 * Adds a skill to a statue by editing the content files in place: a clip and a state machine go
 * into its action file, a second machine into its turn file, and copied lines into the tables, the
 * server's list and the texts. Write first settles the refusals and the new number, then calls
 * PutBefore for the XML files and Repeat for the line files. The number ties them together: the
 * machines are named after it and the copied lines carry it.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// Gives a statue one more skill, in both battles, with all that belongs to it: move, blow, action sets, lines in the tables, texts. It
/// works at once; whoever makes it goes on from there.
/// </summary>
static partial class NewSkill
{
    /// <summary>The skill whose numbers the new one begins with: the statue's special one.</summary>
    const int Pattern = 3;

    /// <summary>From this number on they are skills with which a statue only assists.</summary>
    const int Assists = 80;

    /// <returns>What was changed, and how one sees it; null, with the reason, if it can't be made.</returns>
    public static List<string>? Write(string content, int statue, string move, out string problem)
    {
        string? model = Directory.GetFiles(Path.Combine(content, "actions"), $"{statue}_*.xml")
            .FirstOrDefault(static file => !file.EndsWith("_turn.xml", StringComparison.Ordinal));
        problem = "";
        if (model is null)
            problem = $"no figure has the number {statue}: content/actions has no {statue}_…xml";
        else if (!MoveName().IsMatch(move))
            problem = $"'{move}' is no name for a move: write it like MOON_FALL";
        if (model is null || problem != "")
            return null;
        string sets = File.ReadAllText(model);
        if (sets.Contains($"name=\"{move}\""))
            problem = $"{Path.GetFileName(model)} has a {move} already";
        // This is the last refusal; nothing has been written so far, so a null result leaves the
        // content as it was.
        if (problem != "")
            return null;

        string skills = Path.Combine(content, "server", "skills.csv");
        // The next number after the highest ordinary one: with 1, 2, 3 and 81 in the list, 81 is
        // passed over and the new skill is 4. It must be read before Repeat adds lines to the same
        // file.
        int number = SkillsOf(statue).Matches(File.ReadAllText(skills)).Select(static found => int.Parse(found.Groups[1].Value))
            .Where(static number => number < Assists).Max() + 1;
        // The new clip stands on the same pose as the IDLE clip, or on fight if no such clip names
        // one.
        string pose = IdlePose().Match(sets) is { Success: true } idle ? idle.Groups[1].Value : "fight";
        string turn = Path.Combine(content, "actions", $"{statue}_turn.xml");
        // PutBefore needs a closing tag to write before, so a missing turn file begins as an empty
        // set.
        if (!File.Exists(turn))
            File.WriteAllText(turn, $"<Actions of=\"{Path.GetFileNameWithoutExtension(model)}\" battle=\"turn\">\n</Actions>\n");
        PutBefore(model, "</Actions>", Clip(move, pose) + Machine(number, move, """
            <State name="Act" entry="0 1"><DoFaceToTargetCharacter/> <DoActionApplyRootMotion animationName="{move}" transitionSec="0.08"/>
                  <FsmEventAnimationEnd set="IDLE"/></State>
            """));
        PutBefore(turn, "</Actions>", Machine(number, move, """
            <State name="Act" entry="0 3"><DoFaceToTargetCharacter/> <DoActionApplyRootMotion animationName="{move}" transitionSec="0.1"/>
                  <FsmEventAnimationEnd go="Done"/></State>
                <State name="Done"><DoAction animationName="IDLE" loop="yes" transitionSec="0.15"/> <DoSetDtCurrentActionSetDone/></State>
            """));

        // Lowering comes first because ToTitleCase leaves words in capitals alone: MOON_FALL
        // becomes moon fall, then Moon Fall.
        string title = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(move.Replace('_', ' ').ToLowerInvariant());
        string[] tables = [.. new[] { "skill_data_table.csv", "dtbattle_skill_data_table.csv" }
            .Select(name => Path.Combine(content, "tables", name))];
        string texts = Path.Combine(content, "texts", "jp", "skills.txt");
        foreach (string file in tables.Append(skills))
            Repeat(file, statue, number, static line => line);
        // Only the part before the equals sign is kept from the copied line; behind it comes the
        // new title for a name, and a placeholder for the rest.
        Repeat(texts, statue, number, line => line.Split('=')[0] + (line.Contains("_NAME") ? $"= {title}" : "= What it does."));
        return
        [
            $"{title} is the skill {number} of {statue} and works. Give it a move, a blow and numbers of its own:",
            $"  {model}   {move}: docs/battles.md, \"A clip with weight\"",
            .. tables.Select(table => $"  {table}   _{statue}_{number:00}: how strong it is, how long it rests"),
            $"  {texts}   its name, and what it does",
            $"  dotnet run --project src/Content -- moves out.png {statue}/{move}",
            $"  dotnet run --project src/Desktop -- --bench {statue} --moment \"SKILL_{number:00} 9\"   plays it: save a file, look again",
        ];
    }

    static string Clip(string move, string pose) => $"""

          <Clip name="{move}" like="SLAM" on="{pose}">
            <Sound at="0.02" SoundPlayType="ActionSE" CueId="6"/> <Sound at="0.28" SoundPlayType="ActionSE" CueId="7"/>
            <Effect at="0.02" effectId="seal_gold"/> <Effect at="0.3" effectId="quake" position="0 0 1.2"/>
            <Hit at="0.31" positionBone="NULL" positionOffset="0 0.5 1.2" shapeScale="5 2 5" damage="100" reactionType="DamageBig"
              hitStopType="Large" hitEffectType="ExplosionL"/>
            <Shake at="0.3" shakeLevel="3"/>
          </Clip>

        """;

    static string Machine(int number, string move, string states) => $"""
          <Machine name="SKILL_{number:00}">
            {states.Replace("{move}", move)}
          </Machine>

        """;

    static void PutBefore(string file, string mark, string text)
    {
        // The last mark is the one that closes the file, so the text lands behind all that is
        // there. A file without the mark makes Insert throw before anything is written to it.
        string all = File.ReadAllText(file);
        File.WriteAllText(file, all.Insert(all.LastIndexOf(mark, StringComparison.Ordinal), text));
    }

    /// <summary>
    /// Says of the new skill what the file says of the pattern, each line behind the last one of its kind. Others who have borrowed the
    /// pattern don't get the new one.
    /// </summary>
    static void Repeat(string file, int statue, int number, Func<string, string> change)
    {
        var lines = File.ReadAllLines(file).ToList();
        string pattern = $"_{statue}_{Pattern:00}";
        var own = new Regex($"^[A-Z_]*{statue}_");
        foreach (string line in lines.FindAll(line => line.Contains(pattern) && own.IsMatch(line)))
        {
            // For a line that begins with X_12_03 the kind is X_12_: the two digits are cut off.
            // The copy goes behind the last line of that kind, which exists because the line
            // itself is one. FindAll has made a list of its own, so inserting here doesn't disturb
            // the loop.
            string kind = line[..(line.IndexOf(pattern, StringComparison.Ordinal) + pattern.Length - 2)];
            lines.Insert(lines.FindLastIndex(other => other.StartsWith(kind, StringComparison.Ordinal)) + 1,
                change(line.Replace(pattern, $"_{statue}_{number:00}")));
        }
        File.WriteAllLines(file, lines);
    }

    static Regex SkillsOf(int statue) => new($"_{statue}_([0-9]+),");

    [GeneratedRegex("^[A-Z][A-Z0-9_]+$")]
    private static partial Regex MoveName();

    [GeneratedRegex("<Clip name=\"IDLE\"[^>]* on=\"([^\"]+)\"")]
    private static partial Regex IdlePose();
}
