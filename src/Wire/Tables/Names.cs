using System.Reflection;

namespace Qov;

/// <summary>
/// Says what a field names, as <c>[Names("stage")]</c>: the check of the content tells what nothing is called. It asks for this mark, or
/// for <see cref="PlainAttribute"/>, wherever a table's column holds words or ids.
/// </summary>
/// <param name="pattern">The whole name, if the cell is only a part of it: "banners/*_large".</param>
[AttributeUsage(AttributeTargets.Field)]
public class NamesAttribute(string kind, string pattern = "*") : Attribute
{
    public const string Text = "text", Date = "date";

    public string Kind => kind;

    /// <param name="word">Behind an @ stands the name of a number.</param>
    public string NameOf(string word) => pattern.Replace("*", word.TrimStart('@'), StringComparison.Ordinal);

    /// <summary>0 and -1 stand for nothing.</summary>
    public static NamesAttribute? Of(FieldInfo field, string word) =>
        word is "0" or "-1" ? null : field.GetCustomAttribute<NamesAttribute>();

    /// <summary>For whoever has added a column and not said what it names; null for all others.</summary>
    public static string? Reminder(FieldInfo field)
    {
        bool isName = field.FieldType == typeof(string) || field.FieldType == typeof(List<string>)
            || field.Name.EndsWith("Id", StringComparison.Ordinal) && !field.FieldType.IsEnum;
        return isName && !field.IsDefined(typeof(NamesAttribute)) && !field.IsDefined(typeof(PlainAttribute))
            ? $"what does {field.DeclaringType?.Name}.{field.Name} name? Mark it [Names(\"stage\")], or [Plain] if nothing" : null;
    }
}

/// <summary>A row of one of the game's own tables is called so: others may name it.</summary>
public sealed class CalledAttribute(string kind) : NamesAttribute(kind)
{
    /// <summary>Several rows may have one name.</summary>
    public bool Often { get; set; }
}

/// <summary>Words or numbers that stand for themselves: no check looks for what they name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PlainAttribute : Attribute;
