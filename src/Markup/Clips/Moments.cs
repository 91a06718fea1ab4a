/*
 * Turns the At children of a clip into ordinary attributes, one row of timed keys for each name.
 * Unfold gathers the names that get a value in some moment and lets Take go through the moments as
 * they are written. Take sends values, holds and rests through Key into the rows, which become
 * text at the end. A hold repeats what stands last in its row, so moments have to be written in
 * the order of time.
 */
using System.Globalization;

namespace Qov.Content;

/// <summary>
/// A clip written moment by moment: <c>&lt;At time="0.3" WAIST="8 0 0" HEAD="-6 0 0 @+0.02"/&gt;</c> says where everything is after
/// 0.3 s, the head a little later. What isn't told of the beginning is at rest. <c>hold="HEAD"</c> keeps something as it is until then,
/// <c>rest="WAIST"</c> brings it back; "all" means everything that moves in the clip and isn't named here. <c>time="end"</c> is the clip's.
/// </summary>
static class Moments
{
    public const string Tag = "At", End = "end";

    const string Time = "time", Hold = "hold", Rest = "rest", All = "all", AtRest = "0 0 0";

    /// <summary>Puts what the moments say into the clip's own values, a row of keys for each thing that moves.</summary>
    public static void Unfold(Markup clip, Problems problems)
    {
        var moments = clip.Children.FindAll(static child => child.Tag == Tag);
        if (moments.Count == 0)
            return;
        clip.Children.RemoveAll(static child => child.Tag == Tag);
        // Gathered before a moment is taken, so that "all" in the first one also covers what is
        // told only later.
        var moving = moments.SelectMany(static moment => moment.Attributes).Where(static value => value.Name is not (Time or Hold or Rest))
            .Select(static value => value.Name).Distinct().ToList();
        var rows = moving.ToDictionary(static name => name, static _ => new List<(float Time, string Text)>());
        foreach (var moment in moments)
            Take(moment);
        foreach (var (name, keys) in rows)
        {
            if (clip[name] is { } twice)
                problems.Add(twice.Place, "clip", $"{name} stands in the clip and in its moments");
            if (keys is not [(0, _), ..])
                keys.Insert(0, (0, RestOf(name)));
            string row = string.Join(", ", keys.Select(static key => float.IsInfinity(key.Time) ? key.Text
                : string.Create(CultureInfo.InvariantCulture, $"{key.Text} @{key.Time:0.####}")));
            clip.Attributes.Add(new(name, row, moments[0].Place));
        }

        void Take(Markup moment)
        {
            // Stays infinite for the end, which so comes after all numbers; text that can't be
            // read leaves 0.
            float time = float.PositiveInfinity;
            string text = moment.Text(Time) ?? "";
            if (text != End && !float.TryParse(text, CultureInfo.InvariantCulture, out time))
                problems.Add(moment.Place, "clip", $"a moment has a time, in seconds or \"{End}\"; not '{text}'");
            if (text == End && clip.Text("loops") == "yes")
                problems.Add(moment.Place, "clip", "a clip that loops has no end");
            var said = moment.Attributes.Where(static value => value.Name is not (Time or Hold or Rest)).ToList();
            foreach (var value in said)
            {
                string[] sides = value.Text.Split('@');
                float later = 0;
                if (sides.Length > 1 && !float.TryParse(sides[1], CultureInfo.InvariantCulture, out later))
                    problems.Add(value.Place, "clip", $"'{sides[1]}' is no number of seconds");
                Key(value.Name, time + later, sides[0].Trim(), value.Place);
            }
            // The old value is written again at this time, so that the next change starts from
            // here and not from the key before.
            foreach (string name in Named(Hold))
                Key(name, time, rows[name] is [.., var last] ? last.Text : RestOf(name), moment.Place);
            foreach (string name in Named(Rest))
                Key(name, time, RestOf(name), moment.Place);

            IEnumerable<string> Named(string word)
            {
                if (moment[word] is not { } value)
                    return [];
                string[] names = value.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                string other = moment.Text(word == Hold ? Rest : Hold) ?? "";
                // What this moment names otherwise is left out, or it would get two keys at one
                // time.
                if (names is [All])
                    return moving.Where(name => !said.Exists(one => one.Name == name) && !other.Split(' ').Contains(name));
                foreach (string name in names.Except(moving))
                    problems.Add(value.Place, "clip", $"nothing moves '{name}' in this clip{Problems.Suggest(name, moving)}");
                // Unknown names are dropped, as they have no row and looking for it would throw.
                return names.Intersect(moving);
            }
        }

        void Key(string name, float time, string text, Place place)
        {
            // Equal times count as a slip too, even two at the end. The key is added all the same.
            if (rows[name] is [.., var last] && last.Time >= time)
                problems.Add(place, "clip", $"{name} is there already; moments stand in their order");
            rows[name].Add((time, text));
        }
    }

    /// <summary>
    /// Hands and weapons rest where the pose has them, which zeros couldn't say.
    /// </summary>
    static string RestOf(string name) => Handwork.Words.Contains(name) ? Handwork.Rest : AtRest;
}
