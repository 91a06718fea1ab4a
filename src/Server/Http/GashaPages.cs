/*
 * Writes small HTML pages about draws, anew at each call. Find takes a path of the form
 * /gasha/folder/detail.html, looks up the first gasha with that folder, and lets Detail work out
 * the chances from the weights of its prizes. Box instead reports the counts that its caller hands
 * in. Both group by rarity, the highest first, and end in Page, which puts the frame around the
 * text.
 */
using System.Text;

namespace Qov.Server;

/// <summary>Pages that tell the truth about a draw: they are written from the table that the draw uses.</summary>
public static class GashaPages
{
    /// <summary>The page at this path; null if it is none of these.</summary>
    public static string? Find(string path, World world) =>
        path.Split('/') is ["", "gasha", var folder, "detail.html"]
        && world.Gashas.FirstOrDefault(gasha => gasha.gashaDetailUrl == folder) is { } gasha ? Detail(gasha, world) : null;

    static string Detail(Gasha gasha, World world)
    {
        var prizes = world.GashaPrizes.Where(prize => prize.gashaId == gasha.gashaId).ToList();
        // The sum of the weights is what each chance is divided by; for a crate it is also the
        // number of things in it.
        int all = prizes.Sum(static prize => prize.weight), rarest = prizes.Max(prize => GashaRules.RareOf(prize.gives, world));
        var text = new StringBuilder("<h1>What are the chances?</h1>");
        if (gasha.boxFlag == 1)
            text.Append($"<p>{all} things lie in the crate. What is drawn is gone from it, until you fill it again.</p>");
        foreach (var rank in prizes.GroupBy(prize => GashaRules.RareOf(prize.gives, world)).OrderByDescending(static rank => rank.Key))
        {
            // The decimal 100m keeps the fraction that whole numbers would lose: a weight of 1
            // among 3 gives 33.33 %.
            decimal percent = 100m * rank.Sum(static prize => prize.weight) / all;
            text.Append($"<p>{Stars(rank.Key)} {percent:0.##} % &nbsp; ({rank.Count()} of {prizes.Count} kinds)</p>");
        }
        // Steps that share this detail page each add their own sentence; a leastRare of 0 promises
        // nothing and adds none.
        foreach (var step in world.Gashas.Where(step => step.gashaDetailUrl == gasha.gashaDetailUrl && step.leastRare > 0))
        {
            string draw = step.stepFlg == 1 ? $"In step {step.stepCount} the" : "The";
            // With a least of 4 and a rarest of 5 it reads "or better"; at 5 nothing higher could
            // come, so the words are left out.
            string least = Stars(step.leastRare) + (step.leastRare < rarest ? " or better" : "");
            text.Append($"<p>{draw} last of {step.MultiDraws} is {least}.</p>");
        }
        if (gasha.firstIsNew)
            text.Append("<p>Your very first is somebody whom you don't have yet.</p>");
        if (prizes.Exists(static prize => prize.after != ""))
            text.Append("<p>Some come to you in the story first. Until then another one of as many stars wakes in their place.</p>");
        if (!gasha.IsMind)
            text.Append("<p>A statue that you have already becomes part of it, and makes it stronger.</p>");
        return Page(text);
    }

    public static string Box(IEnumerable<(int Rare, int Left, int All)> prizes)
    {
        var text = new StringBuilder("<h1>What is left in the crate</h1>");
        // A rarity that is used up still has its line, as 0 of its full number.
        foreach (var rank in prizes.GroupBy(static prize => prize.Rare).OrderByDescending(static rank => rank.Key))
            text.Append($"<p>{Stars(rank.Key)} {rank.Sum(static prize => prize.Left)} of {rank.Sum(static prize => prize.All)}</p>");
        return Page(text);
    }

    static string Stars(int rare) => new('★', rare);

    static string Page(StringBuilder text) =>
        $"<!DOCTYPE html><html lang=\"en\"><head><meta charset=\"utf-8\"><title>Summon</title></head><body>{text}</body></html>";
}
