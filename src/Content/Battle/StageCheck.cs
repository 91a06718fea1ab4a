/*
 * Checks each line of an area table against the known names and adds what is missing to the shared
 * problems. Run takes the headings from the first line that isn't a remark and wraps each later
 * line in a Row, which finds cells by name and says where they stand. Check then looks at the
 * scene, the shots and the enemies, and hands over to CheckWaves if the table has an areaScene
 * column, or else to CheckTurns. Tables without an enemies column get only CheckPoint.
 */
namespace Qov.Content;

/// <summary>Looks in the server's tables of areas for what would stop a battle there: a place, a figure or a mind that isn't.</summary>
sealed class StageCheck(Known known, Problems problems)
{
    /// <summary>So many have a place of their own where turns are taken.</summary>
    const int MostInTurns = 3;

    /// <summary>
    /// Filled by the first line that isn't a remark and kept from then on, so each table needs an
    /// instance of its own.
    /// </summary>
    List<string> names = [];

    public void Run(string file, string text)
    {
        foreach (var line in Csv.Read(text).Where(static line => !line.IsRemark))
            if (names.Count == 0)
                names = line.Cells;
            else if (line.Cells.Count >= names.Count)
                Check(new Row(names, line, file));
    }

    /// <summary>One area; it knows where each of its cells stands. What few have is named behind the others: "formation=ring".</summary>
    sealed record Row(List<string> Names, Csv.Line Line, string File)
    {
        /// <summary>
        /// A name that is found nowhere gives "", so callers needn't tell a missing column from an
        /// empty cell. For "formation=ring" the first 10 characters are cut off and "ring" is left.
        /// </summary>
        public string this[string name] => Find(name) switch
        {
            < 0 => "",
            var at when at < Names.Count => Line.Cells[at],
            var at => Line.Cells[at][(name.Length + 1)..],
        };

        /// <summary>
        /// A heading wins; only the cells behind the last heading are searched for "name=".
        /// </summary>
        int Find(string name) => Names.IndexOf(name) is >= 0 and var at ? at
            : Line.Cells.FindIndex(Names.Count, cell => cell.StartsWith(name + '=', StringComparison.Ordinal));

        /// <param name="word">Something in the cell.</param>
        public Place PlaceOf(string name, string word = "")
        {
            // A problem always gets a place: without such a cell it is the line's first one, and
            // without the word in it, the start of the cell.
            int at = Math.Max(0, Find(name));
            return new Place(File, Line.Number, Line.Columns[at] + Math.Max(0, Line.Cells[at].IndexOf(word, StringComparison.Ordinal)));
        }
    }

    void Check(Row row)
    {
        if (!row.Names.Contains("enemies")) // a guest: the server's tables say the rest
        {
            CheckPoint(row);
            return;
        }
        bool isAction = row.Names.Contains("areaScene");
        // Whatever doesn't end in "Night", an empty cell too, asks for the _hiru scene.
        string light = row["dayNight"].EndsWith("Night", StringComparison.Ordinal) ? "_yoru" : "_hiru";
        known.Require("scene", row["mapId"] + light, row.PlaceOf("mapId"), "stage", problems);
        // An empty cell is allowed. A text that isn't a number and a number without data get the
        // same message.
        if (row["startCamera"] is { Length: > 0 } shots && (!int.TryParse(shots, out int set) || GameConst.GetCameraSetData(set) is null))
            problems.Add(row.PlaceOf("startCamera"), "stage", $"there is no set of shots {shots}");

        string minds = isAction ? "mind" : "turn mind";
        string[] enemies = row["enemies"].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (string enemy in enemies)
        {
            var place = row.PlaceOf("enemies", enemy);
            // "40001:5:12:boss" gives the statue 40001 and the mind 12, and wants a figure that
            // begins with "4000_". The second word isn't looked at.
            if (enemy.Split(':') is not [{ Length: > 4 } statue, _, var mind, ..])
                continue; // the table has told it already
            if (!known.Names("figure").Any(figure => figure.StartsWith(statue[..4] + "_", StringComparison.Ordinal)))
                problems.Add(place, "stage", $"the statue {statue} has no figure");
            else if (!known.Has(minds, mind))
                problems.Add(place, "stage", $"nobody thinks like '{mind}'{Hint(minds, mind)}");
        }
        // The word counts only at the very end of an enemy.
        if (row["clearAreaType"] == "KILL_BOSS" && !enemies.Any(static enemy => enemy.EndsWith(":boss", StringComparison.Ordinal)))
            problems.Add(row.PlaceOf("clearAreaType"), "stage", "a boss is to be beaten, and nobody is one: write :boss behind an enemy");
        if (enemies.Length == 0)
            problems.Add(row.PlaceOf("mapId"), "stage", "nobody is there to fight");
        if (isAction)
            CheckWaves(row, enemies.Length);
        else
            CheckTurns(row, enemies.Count(static enemy => !enemy.Contains(":waits", StringComparison.Ordinal)));
    }

    /// <summary>By hand minds have numbers.</summary>
    string Hint(string minds, string mind) => minds == "mind"
        && known.Names("mind's number").FirstOrDefault(name => name.StartsWith(mind + " ", StringComparison.Ordinal)) is { } named
            ? $": write its number, {named[(mind.Length + 1)..]}" : Problems.Suggest(mind, known.Names(minds));

    /// <summary>Where turns are taken a map has points to fight at.</summary>
    void CheckPoint(Row row)
    {
        string map = row["mapId"];
        // A map without such points passes, whatever mapPoint says. With 4 points, "1" to "4"
        // pass, while "0", "5" and an empty cell are told.
        int points = known.Names("place").Count(place => place.StartsWith($"{map}/PosPivot/", StringComparison.Ordinal));
        if (points > 0 && (!int.TryParse(row["mapPoint"], out int point) || point < 1 || point > points))
            problems.Add(row.PlaceOf("mapPoint"), "stage", $"{map} has the points 1 to {points}, no '{row["mapPoint"]}'");
    }

    /// <summary>
    /// The number comes without those that wait: five enemies of whom two have ":waits" count as 3
    /// and pass.
    /// </summary>
    void CheckTurns(Row row, int enemies)
    {
        CheckPoint(row);
        if (enemies > MostInTurns)
            problems.Add(row.PlaceOf("enemies"), "stage", $"{enemies} enemies: only {MostInTurns} have room where turns are taken");
    }

    /// <summary>Each wave needs a point for everybody in it, and its zone if one calls it.</summary>
    void CheckWaves(Row row, int enemies)
    {
        if (row["areaScene"] is var area && !area.StartsWith(row["mapId"], StringComparison.Ordinal))
            problems.Add(row.PlaceOf("areaScene"), "stage", $"{area} belongs to another map than {row["mapId"]}");
        Need("PlayerStart/03", row.PlaceOf("areaScene"));
        Need("PlayerResult/03", row.PlaceOf("areaScene"));
        int number = 0;
        // Without waves everybody comes in the first: 4 enemies need WAVE_01/04.
        if (row["waves"] == "")
            Need($"WAVE_01/{enemies:00}", row.PlaceOf("enemies"));
        foreach (string wave in row["waves"].Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var place = row.PlaceOf("waves", wave);
            string[] words = wave.Split(':');
            // Words that don't begin with a number take neither a wave's number nor any enemies.
            if (!int.TryParse(words[0], out int size))
                continue;
            // What is left over is judged after the loop. With 5 enemies, "2 3:zone" needs
            // WAVE_01/02, WAVE_02/03 and TRIGGER_02 and leaves 0; "2 2" leaves 1, and "3 3" leaves
            // -1.
            enemies -= size;
            number++;
            Need($"WAVE_{number:00}/{size:00}", place);
            if (words.Contains("zone"))
                Need($"TRIGGER_{number:00}", place);
        }
        // Without any counted wave nothing was taken off, so the number left would say nothing.
        if (enemies != 0 && number > 0)
            problems.Add(row.PlaceOf("waves"), "stage",
                enemies > 0 ? $"{enemies} of the enemies come in no wave" : $"the waves want {-enemies} more than there are enemies");

        void Need(string point, Place place)
        {
            // Silent while the area's scene itself is unknown, or each of its points would be told
            // as missing.
            if (known.Has("scene", row["areaScene"]) && !known.Has("place", $"{row["areaScene"]}/{point}"))
                problems.Add(place, "stage", $"{row["areaScene"]} has no {point}");
        }
    }
}
