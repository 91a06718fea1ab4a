/*
 * Asks Sight, at most ten times per second of the caller's time, whether scenery covers the
 * picture or stands before those who should be seen. Look and LookAtFeet hand their findings to
 * Add, which joins repeated ones into one Trouble. Tell prints these at the end, with the counts.
 */
using System.Numerics;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Looks along a battle's camera as long as it runs, and tells what scenery it has met there.</summary>
sealed class SightWatch
{
    const double SecondsBetween = 0.1, Gap = 0.5;

    /// <summary>So much of the picture may be covered.</summary>
    const float Much = 0.06f;

    sealed record Trouble(string What, double Begin, double End, float Worst, Vector3 Where);

    readonly List<Trouble> troubles = [];
    double next;
    int looks, met;

    /// <param name="shown">Whom one should see now, and where.</param>
    public void Look(double second, IEnumerable<(string Name, Vector3 Place)> shown)
    {
        if (second < next || Camera.Main is not { } camera)
            return;
        next = second + SecondsBetween;
        looks++;
        // Several findings in one look raise met several times, so the last line of this method
        // cuts it back: from 4, three findings give 7, which becomes 5.
        int before = met;
        var view = camera.View;
        if (Sight.Foreground(view, view.Outlook.Point) is { Share: > Much } covered)
            Add("covers the picture", second, covered.Share, covered.Where);
        foreach (var (name, place) in shown)
            if (Sight.First(view, place) is { } hit)
                Add($"hides {name}", second, 1, hit);
        met = Math.Min(met, before + 1);
    }

    /// <param name="who">Fights by hand: his feet are here.</param>
    public void LookAtFeet(double second, string who, Vector3 feet)
    {
        const float Half = 0.12f;
        // Tests one metre above the feet, against the map's walls only.
        if (Shapes.Overlap(feet + Vector3.UnitY, Half, 1u << (int)CollisionLayer.MapWall, wall) > 0)
            Add($"is around {who}", second, 1, feet);
    }

    /// <summary>
    /// One slot is enough, since only a count above zero matters.
    /// </summary>
    readonly Shape[] wall = new Shape[1];

    void Add(string what, double second, float share, Vector3 where)
    {
        met++;
        // With an End of 2.0, the same words at 2.4 lengthen that trouble; at 2.5 they begin a new
        // one.
        int last = troubles.FindLastIndex(trouble => trouble.What == what && second - trouble.End < Gap);
        if (last < 0)
            troubles.Add(new(what, second, second, share, where));
        else if (troubles[last] is var known)
            troubles[last] = share > known.Worst ? known with { End = second, Worst = share, Where = where } : known with { End = second };
    }

    public void Tell(TextWriter told)
    {
        // One interval is added, so that a trouble met in a single look lasts 0.1 s and not 0.
        foreach (var (what, begin, end, worst, where) in troubles)
            told.WriteLine($"{begin,6:0.0}  for {end - begin + SecondsBetween:0.0} s scenery {what}, {worst:0%}, from {where:0.0}");
        told.WriteLine($"scenery is in the way in {met} of {looks} looks");
    }
}
