/*
 * Turns the attributes of an element into values keyed by the members of a class. Read matches
 * attribute names to members and parses through Value and Plain; unknown names, missing values and
 * unreadable text go to the shared Problems, and reading goes on after each of them.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>Gives the members of a class what the attributes of an element say.</summary>
sealed class FieldReader(Problems problems)
{
    /// <param name="others">Attributes that mean something else.</param>
    public Dictionary<AuthoredMember, object?> Read(AuthoredClass type, Markup element, params IEnumerable<string> others)
    {
        var values = new Dictionary<AuthoredMember, object?>();
        foreach (var written in element.Attributes)
            if (others.Contains(written.Name))
                continue;
            else if (type.Member(written.Name) is { } member)
                values[member] = Value(member, written);
            else
                problems.Add(written.Place, "field",
                    $"{element.Tag} has no field '{written.Name}'"
                    + Problems.Suggest(written.Name, type.Members.Select(static member => member.Name).Concat(others)));
        // Text that could not be parsed has left its key here with null, so such a member is not
        // told a second time as missing.
        foreach (var member in type.Members)
            if (member.IsNeeded && !values.ContainsKey(member))
                problems.Add(element.Place, "field", $"{element.Tag}.{member.Name} ({member.Type.Name}) has no value");
        return values;
    }

    /// <summary>
    /// A list member takes words parted by spaces: "3 5" gives two items, blank text an empty list.
    /// Each word keeps the name and place of the whole attribute for its problems.
    /// </summary>
    public object? Value(AuthoredMember member, MarkupValue written) => member.Item is { } item
        ? written.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => Plain(item, written with { Text = word })).ToList()
        : Plain(member.Type, written);

    object? Plain(Type type, MarkupValue written)
    {
        object? value = ValueReader.Read(type, written.Text, out string problem);
        if (value is null)
            problems.Add(written.Place, "value", $"{written.Name}: {problem}");
        return value;
    }
}
