/*
 * Reads attribute text into the few forms that MemberWriter can write: bool, long, float, double,
 * string and float arrays. Read picks the form by the member's type, and its tests go from the
 * special to the general, so their order matters. A null result means failure, with the reason in
 * problem. FromFloats goes the other way and builds a vector or the like from its floats.
 */
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Turns the text of an attribute into what a member of some type takes.</summary>
static class ValueReader
{
    /// <summary>True for a type whose values are written out, not looked for in the scene.</summary>
    public static bool IsPlain(Type type) => type == typeof(string) || type.IsPrimitive || type.IsEnum || IsFloats(type);

    /// <summary>A vector, colour or the like.</summary>
    public static bool IsFloats(Type type) => type.IsValueType && !type.IsPrimitive && !type.IsEnum
        && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is { Length: > 0 } fields
            && Array.TrueForAll(fields, field => field.FieldType == typeof(float));

    /// <summary>
    /// Fills the fields by position, in the order in which reflection lists them. Missing floats
    /// leave their fields zero, and surplus ones are ignored. The value stays boxed throughout, so
    /// that each SetValue changes the same copy; no constructor runs.
    /// </summary>
    public static object FromFloats(Type type, float[] floats)
    {
        object value = RuntimeHelpers.GetUninitializedObject(type);
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        for (int i = 0; i < Math.Min(floats.Length, fields.Length); i++)
            fields[i].SetValue(value, floats[i]);
        return value;
    }

    /// <summary>A truth value, long, float, double, string, or the floats of a vector. Null, with the reason, if it can't be one.</summary>
    public static object? Read(Type type, string text, out string problem)
    {
        problem = "";
        if (type == typeof(string))
            return text;
        // A text with a leading $ is kept as it is; anything else is read as the type that the Var
        // holds.
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Var<>))
            return text.StartsWith('$') ? text : Read(type.GetGenericArguments()[0], text, out problem);
        if (type == typeof(bool))
        {
            if (text is "yes" or "true")
                return true;
            if (text is "no" or "false")
                return false;
            problem = $"'{text}' is neither yes nor no";
            return null;
        }
        if (type.IsEnum)
        {
            // Several names may stand with blanks between them: "A B" becomes "A,B", which
            // Enum.TryParse combines. The exact spelling is tried first, so names that differ only
            // in case stay apart.
            string name = text.Replace(' ', ',');
            if (text.Length > 0 && Enum.TryParse(type, name, out object? value) || text.Length > 0
                && Enum.TryParse(type, name, true, out value))
                return Convert.ToInt64(value, CultureInfo.InvariantCulture);
            problem = $"{type.Name} has no '{text}'{Problems.Suggest(text, Enum.GetNames(type))}";
            return null;
        }
        if (type == typeof(float) || type == typeof(double))
        {
            // The cast to object keeps the conditional from widening the float to a double, which
            // MemberWriter would write as another kind.
            if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number))
                return type == typeof(float) ? (object)(float)number : number;
        }
        else if (type.IsPrimitive)
        {
            // A single character stands for its code, even a digit: "7" gives 55. Longer text is
            // read as a number, so "65" gives 65.
            if (type == typeof(char) && text.Length == 1)
                return (long)text[0];
            if (long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long number))
                return number;
        }
        else if (type == typeof(Color))
        {
            // Asked before IsFloats, so that a colour is never read as plain numbers.
            if (Color.TryParse(text, out var color))
                return new[] { color.R, color.G, color.B, color.A };
            problem = $"'{text}' is no colour: write #RRGGBB or #RRGGBBAA";
            return null;
        }
        else if (type == typeof(System.Numerics.Quaternion) && Floats(text, 3) is { } angles)
        {
            var turn = Space.Rotation(new System.Numerics.Vector3(angles[0], angles[1], angles[2]));
            return new[] { turn.X, turn.Y, turn.Z, turn.W };
        }
        else if (IsFloats(type))
        {
            // All fields are floats, so the size gives their number: 12 bytes for a Vector3 make
            // 3.
            int count = Marshal.SizeOf(type) / sizeof(float);
            if (Floats(text, count) is { } numbers)
                return numbers;
            problem = $"'{text}' is not {count} numbers";
            return null;
        }
        problem = $"'{text}' is no number";
        return null;
    }

    /// <summary>So many numbers with blanks between them; one alone stands for all.</summary>
    public static float[]? Floats(string text, int count)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // For a count of 3, "2" gives 2 2 2, while "1 2" and an empty text give null.
        if (words.Length != count && words.Length != 1)
            return null;
        var numbers = new float[count];
        for (int i = 0; i < count; i++)
            if (!float.TryParse(words[words.Length == 1 ? 0 : i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }
}
