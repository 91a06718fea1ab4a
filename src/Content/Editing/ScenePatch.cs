/*
 * Carries changed values of a recompiled scene into the running one without loading it again. The
 * public Apply first has HaveSameShape compare both compiled trees; only then may the private
 * overloads walk old and new by the same index, while living objects are looked up by title. Just
 * values that differ between the two texts are set, so what code has changed at run time otherwise
 * stays.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>Brings the changes of a scene's text to its living objects.</summary>
static class ScenePatch
{
    static readonly AuthoredClass areas = AuthoredClass.Of(typeof(Area));

    /// <summary>False if objects, components or references have changed: then the scene must be loaded again.</summary>
    public static bool Apply(CompiledScene old, CompiledScene now, Scene living)
    {
        if (!HaveSameShape(old.Roots, now.Roots))
            return false;
        Apply(old.Roots, now.Roots, living.Roots);
        return true;
    }

    static bool HaveSameShape(List<Node> old, List<Node> now) => old.Count == now.Count && old.Zip(now).All(static pair =>
        pair.First.Title == pair.Second.Title
        && pair.First.Parts.Count == pair.Second.Parts.Count
        && pair.First.Parts.Zip(pair.Second.Parts).All(static parts => parts.First.Class == parts.Second.Class
            && parts.First.Finds.SequenceEqual(parts.Second.Finds)
            && parts.First.Entries.Count == parts.Second.Entries.Count)
        && HaveSameShape(pair.First.Children, pair.Second.Children));

    static void Apply(List<Node> old, List<Node> now, IReadOnlyList<SceneObject> living)
    {
        int next = 0;
        for (int i = 0; i < now.Count; i++)
        {
            // Code may have put others between them, or taken some away.
            int at = next;
            while (at < living.Count && living[at].Name != now[i].Title)
                at++;
            // An object that is gone is passed over with its children; next stays put, so the ones
            // after it are still looked for from the same place.
            if (at == living.Count)
                continue;
            next = at + 1;
            Apply(old[i], now[i], living[at]);
            Apply(old[i].Children, now[i].Children, living[at].Children);
        }
    }

    static void Apply(Node old, Node now, SceneObject living)
    {
        if (old.IsHidden != now.IsHidden)
            living.Active = !now.IsHidden;
        if (old.Area is { } oldArea && now.Area is { } area)
            foreach (var member in areas.Members)
                if (!Equals(member.ValueIn(oldArea), member.ValueIn(area)))
                    member.SetIn(living.NeedArea(), member.ValueIn(area));
        for (int i = 0; i < now.Parts.Count; i++)
        {
            var type = now.Parts[i].Class.Type;
            if (living.Components.FirstOrDefault(component => component.GetType() == type) is not { } component)
                continue;
            // Values of other kinds are left alone. A string for a member that isn't a string is
            // the name of an asset, which has to be looked up first.
            foreach (var (member, value) in now.Parts[i].Values)
                if (value is bool or long or float or double or string or float[]
                    && !IsSame(old.Parts[i].Values.GetValueOrDefault(member), value))
                    member.SetIn(component, value is string name && member.Type != typeof(string)
                        ? Scenes.FindAsset(member.Type, name) : value);
        }
    }

    /// <summary>
    /// Equals compares arrays by reference, so two with the same numbers would count as changed.
    /// </summary>
    static bool IsSame(object? a, object? b) => a is float[] x && b is float[] y ? x.AsSpan().SequenceEqual(y) : Equals(a, b);
}
