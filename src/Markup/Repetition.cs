/*
 * Decides how often an element stands in the result and with which words. Of reads "each" in the
 * surrounding scope, makes an inner scope for each item and yields those that "if" lets through.
 * WriteOut builds on it and copies the element once for each scope, going down into the children
 * with that scope. Both run only as their results are enumerated, and problems are reported then.
 */
using System.Globalization;

namespace Qov.Content;

/// <summary>Elements with <c>each</c> and <c>if</c>.</summary>
static class Repetition
{
    /// <summary>One scope for each time that the element stands there: as often as "each" says, if "if" lets it.</summary>
    public static IEnumerable<Scope> Of(Markup element, Scope scope, Problems problems)
    {
        if (element["each"] is not { } each)
        {
            if (Holds(scope))
                yield return scope;
            yield break;
        }
        string text = scope.Fill(each, problems).Text;
        // Only bare digits are a count: "3" gives the items 0, 1 and 2, and "0" gives none. Other
        // text is a list, so "-3" is a single item and "a b" are two.
        string[] items = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int count)
            ? [.. Enumerable.Range(0, count).Select(Text)]
            : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < items.Length; i++)
        {
            var inner = new Scope(scope.Origin, scope);
            // With the scope's own origin, Fill keeps the place of the attribute that uses the
            // word instead of pointing to "each".
            inner.Set("it", new Value("it", items[i], each.Place, scope.Origin));
            inner.Set("i", new Value("i", Text(i), each.Place, scope.Origin));
            if (Holds(inner))
                yield return inner;
        }

        bool Holds(Scope inner)
        {
            if (element["if"] is not { } written)
                return true;
            string condition = inner.Fill(written, problems).Text;
            int equals = condition.IndexOf('=');
            // Without "=" any text that isn't empty holds, even "no". With it both sides are
            // compared without outer blanks, so "{i} = 0" holds for the first item only.
            return equals < 0 ? condition.Length > 0 : condition[..equals].Trim() == condition[(equals + 1)..].Trim();
        }

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The same element with everything written out, for texts that aren't scenes.</summary>
    public static IEnumerable<Markup> WriteOut(Markup element, Problems problems) => WriteOut(element, new Scope(new Origin()), problems);

    static IEnumerable<Markup> WriteOut(Markup element, Scope scope, Problems problems)
    {
        foreach (var inner in Of(element, scope, problems))
        {
            var written = new Markup(element.Tag, element.Place);
            foreach (var attribute in element.Attributes)
                if (attribute.Name is not ("each" or "if"))
                    written.Attributes.Add(attribute with { Text = inner.Fill(attribute, problems).Text });
            // Children are filled in the inner scope, so they see this round's "it" and "i", and
            // their own "each" can build on them.
            written.Children.AddRange(element.Children.SelectMany(child => WriteOut(child, inner, problems)));
            yield return written;
        }
    }
}
