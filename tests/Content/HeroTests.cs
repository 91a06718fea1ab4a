/*
 * Holds the game's tables, texts, figures and actions against each other, starting from the rows
 * of server/statues. Want collects what is absent instead of stopping, so one run names all the
 * gaps it finds. Rows reads a table afresh at each call and hands out its cells by position, so
 * the test depends on the order of the columns.
 */
using System.Text.RegularExpressions;
using Qov.Content;

namespace Qov.Tests.Content;

public class HeroTests
{
    /// <summary>A hero stands in many tables. Where one is forgotten, the game fails only once somebody has drawn him.</summary>
    [Fact]
    public void EachHeroHasAllThatHeNeeds()
    {
        var options = new ContentOptions();
        var source = new ContentSource(options, new Problems());
        // Pieces and TextOf are asked further down, so the source has to be read before the loop.
        source.Read();
        var missing = new List<string>();
        foreach (string[] hero in Rows("server/statues"))
        {
            // The first four characters are shared by the forms of one hero: 4001_02 would give
            // 4001. Tables that keep one entry for all forms are asked by this number.
            string id = hero[0], number = id[..4];
            foreach (string table in (string[])["server/forms", "tables/statue_level_table", "tables/statue_setting_table",
                "tables/assist_ability_condition_table"])
                Want(Rows(table).Exists(row => row[0] == id), $"{id} in {table}");
            // Asked with _01 whatever form the row is, so a second form needs no row of its own
            // here.
            foreach (string table in (string[])["server/skills", "server/abilities"]) // whoever has evolved keeps his own
                Want(Rows(table).Exists(row => row[0] == number + "_01"), $"{number}_01 in {table}");
            // The second column may name several models, parted by spaces; each needs a table row
            // as well as a figure.
            foreach (string model in hero[1].Split(' '))
            {
                Want(Rows("tables/model_table").Exists(row => row[0] == model), $"{model} in tables/model_table");
                Want(source.Pieces.Exists(piece => piece.Kind == "figure" && piece.ShortName == model), $"the figure {model}");
            }
            // Name and detail belong to the single form, the comment and the three lines to the
            // number. An empty text counts as missing.
            foreach (string label in (string[])[$"STATUE_NAME_{id}", $"STATUE_DETAIL_{id}", $"Battle_Comment_{number}",
                $"STATUE_LINE_{number}_1", $"STATUE_LINE_{number}_2", $"STATUE_LINE_{number}_3"])
                Want(source.TextOf(label) is { Length: > 0 }, $"the text {label}");
        }
        var bullets = Rows("tables/bullet_parameter");
        // An action names its models in the first of="..." of its text. Each of them needs a row
        // for each bullet thrown there: two models and three bullets ask for six rows, with @ and
        // the model in the first column and the bullet in the second.
        foreach (string text in Directory.GetFiles(Path.Combine(options.Source, "actions"), "4*.xml").Select(File.ReadAllText))
            foreach (string model in Regex.Match(text, "of=\"([^\"]*)").Groups[1].Value.Split(' '))
                foreach (Match thrown in Regex.Matches(text, "<Bullet [^>]*bulletId=\"(\\d+)"))
                    Want(bullets.Exists(row => row[0] == "@" + model && row[1] == thrown.Groups[1].Value), $"{model}'s {thrown.Value}");
        // A skill may stand in either table, so both are joined before the search.
        string[][] skills = [.. Rows("tables/dtbattle_skill_data_table"), .. Rows("tables/skill_data_table")];
        foreach (string[] skill in Rows("server/skills").Where(row => !skills.Any(known => known[0] == row[1])))
            missing.Add($"{skill[0]}'s skill {skill[1]}");
        Assert.Empty(missing);

        void Want(bool isThere, string what)
        {
            if (!isThere)
                missing.Add(what);
        }

        // Empty lines and those with # go before Skip(1), so that notes above the column names
        // don't get the names taken for data. Cells are parted at each comma, with no regard to
        // quotes.
        List<string[]> Rows(string table) =>
            [.. File.ReadLines(Path.Combine(options.Source, table + ".csv")).Where(static line => line is not "" && line[0] != '#').Skip(1)
                .Select(static line => line.Split(','))];
    }
}
