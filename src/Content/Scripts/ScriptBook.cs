/*
 * Turns the folder of a story into the pieces that the game loads: a text asset for each language,
 * the finished script and the pictures it shows. Read first gathers pictures and label tables,
 * then checks the texts, then has a Rehearsal play the assembled script. The rehearsal must come
 * before the last pieces, because it tells which characters, voices and pictures the story asks
 * for. Pieces grows with each call of Read.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// The stories: each is a folder of content/scripts with its script (story.lua), its lines in each language (lines_jp.txt) and its own
/// pictures; others come from pictures/bg. What all stories begin with is added from stage.lua.
/// </summary>
sealed partial class ScriptBook(string palette, IReadOnlyDictionary<string, (string File, string Text)> backgrounds, Known known,
    Problems problems)
{
    const string sourceName = "story.lua";

    /// <summary>At this word of a line the speaker does something.</summary>
    [GeneratedRegex(@"\{(\d+)\}")]
    private static partial Regex Gesture { get; }

    public List<Piece> Pieces { get; } = [];

    /// <param name="stage">What every story is given, in Lua.</param>
    /// <param name="files">All files of the folder, with the paths that messages give.</param>
    public void Read(string pack, string stage, IReadOnlyList<(string File, string Text)> files)
    {
        string type = GameScriptManager.TypeOf(pack).ToString();
        // Made known before the check below, so the name exists even when the folder is then
        // turned away.
        known.Add("story", pack);
        if (files.FirstOrDefault(file => Path.GetFileName(file.File) == sourceName) is not { File: { } source, Text: { } story })
        {
            // Needs at least one file in the folder, to have a place for the message.
            problems.Add(new Place(files[0].File), "script", $"the folder of a story needs a {sourceName}");
            return;
        }
        // A copy, so that a story's own picture can replace a background of the same name without
        // changing it for other stories.
        var pictures = new Dictionary<string, (string File, string Text)>(backgrounds);
        foreach (var file in files.Where(static file => file.File.EndsWith(".svg", StringComparison.Ordinal)))
            pictures[Path.GetFileNameWithoutExtension(file.File)] = file;
        var languages = files.Where(static file => file.File.EndsWith(".txt", StringComparison.Ordinal))
            .ToDictionary(static file => file.File, file => LabelTable.Read(file.File, file.Text, problems));
        // The first table sets the labels and their order. A label's index is its number in the
        // script, so a table in another order would show the wrong text.
        var lines = languages.Values.FirstOrDefault()?.ConvertAll(static line => line.Label) ?? [];
        foreach (var (file, table) in languages)
        {
            // The language is what follows the last underscore: "lines_jp" gives "jp".
            string language = Path.GetFileNameWithoutExtension(file).Split('_')[^1],
                name = $"{pack}_script_text_{language.ToUpperInvariant()}";
            if (!table.ConvertAll(static line => line.Label).SequenceEqual(lines))
                problems.Add(new Place(file), "script", $"its labels are not those of {languages.Keys.First()}, in the same order");
            Add(file, name, $"assets/resources/{language}/script/{type}/{pack}/{name}.asset",
                new QOVLuaText { text = table.ConvertAll(static line => line.Text) });
        }

        foreach (var (file, table) in languages)
            foreach (var (_, text, line) in table)
            {
                // "{3}" in a text needs the clip TALK_3.
                foreach (Match gesture in Gesture.Matches(text))
                    known.Require("clip", $"TALK_{gesture.Groups[1].Value}", new Place(file, line), "script", problems);
                if (Blanks.Slip(text, label => known.Has("text", label)) is { } slip)
                    problems.Add(new Place(file, line), "text", slip);
            }
        // Labels "hello" and "bye" become ["hello"] = 0, ["bye"] = 1.
        string numbers = string.Join(", ", lines.Select(static (label, i) =>
            string.Create(CultureInfo.InvariantCulture, $"[\"{label}\"] = {i}")));
        // The story must stay first: only then are the line numbers of the script also those of
        // its file, on which Rehearsal relies.
        string script = $"{story}\n{stage}\nlines = {{ {numbers} }}\n";
        var rehearsal = new Rehearsal(source, story, script, lines, pictures.Keys, known, problems);
        rehearsal.Run();
        // The client looks for these words to know whom to load before the story begins.
        script += string.Concat(rehearsal.Characters.Select(static pair => $"-- qov:chr(\"{pair.Statue}\",\"{pair.Model}\"\n"));
        // These are Lua comments added after the rehearsal, so they change neither what it played
        // nor its line numbers.
        script += string.Concat(rehearsal.Voices.Select(static statue => $"-- qov:load_chr_voice(\"{statue}\"\n"));
        Add(source, pack, ResourceConst.GetScriptAssetPath(pack, type), new QOVLuaCommand { command = script });
        // Only pictures that the rehearsal saw in use are packed. The key is formed from all that
        // the drawing depends on here: the maker's version, the palette and the SVG.
        foreach (var (name, (file, svg)) in pictures.Where(picture => rehearsal.Pictures.Contains(picture.Key)))
            Pieces.Add(new Piece(file, ArchiveMap.FullName(pack), $"{ResourceConst.ScriptImageAssetPath}{type}/{pack}/{name}.png",
                "sprite", $"{pack}/{name}", Piece.KeyOf("picture", $"{PictureMaker.Version}", palette, svg), () =>
                PictureMaker.Make(svg, palette)));
    }

    void Add<T>(string source, string archive, string asset, T record) where T : Record =>
        Pieces.Add(Piece.Ready(source, ArchiveMap.FullName(archive.ToLowerInvariant()), asset, typeof(T).Name, "", Json.ToBytes(record)
            .ToArray()));
}
