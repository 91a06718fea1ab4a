/*
 * Turns the text of attributes into floats, vectors and points for whoever reads a figure's
 * markup. Numbers and Points both go through Parse, which splits at blanks and reads each word;
 * Number and Vector build on Numbers. An attribute that is missing counts as an empty one, while a
 * wrong word or a wrong count throws a MarkupSlip that carries the item's place.
 */
using System.Globalization;
using System.Numerics;

namespace Qov.Content;

/// <summary>Something that can't be modelled as it is written.</summary>
sealed class MarkupSlip(Place place, string text) : Exception($"{place}: {text}")
{
    public Place Place => place;
    public string Text => text;
}

/// <summary>Reads the numbers in attributes, which have blanks between them.</summary>
static class MarkupNumbers
{
    /// <summary>The first one.</summary>
    public static float Number(this Markup item, string name, float otherwise) =>
        item.Numbers(name) is [var number, ..] ? number : otherwise;

    /// <summary>
    /// A missing attribute gives an empty array, so Number falls back to its default and Vector to
    /// zero.
    /// </summary>
    public static float[] Numbers(this Markup item, string name) => Parse(item, name, item.Text(name) ?? "");

    /// <summary>One number stands for all three.</summary>
    public static Vector3 Vector(this Markup item, string name) => item.Numbers(name) switch
    {
        [] => default,
        [var all] => new Vector3(all),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => throw Slip(item, $"{name} has one number or three"),
    };

    /// <summary>"0.1 0, 0.2 0.5": points with commas between them.</summary>
    public static Vector2[] Points(this Markup item, string name)
    {
        // Empty pieces are dropped, so a comma at the end adds no point.
        string[] points = (item.Text(name) ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);
        return Array.ConvertAll(points, point => Parse(item, name, point) switch
        {
            [var x, var y] => new Vector2(x, y),
            _ => throw Slip(item, $"{name} has points of two numbers"),
        });
    }

    public static MarkupSlip Slip(this Markup item, string text) => new(item.Place, text);

    static float[] Parse(Markup item, string name, string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return Array.ConvertAll(words, Number);

        float Number(string word)
        {
            // The invariant culture keeps the dot as decimal sign on every machine, whatever its
            // language.
            if (!float.TryParse(word, CultureInfo.InvariantCulture, out float number))
                throw Slip(item, $"{name}: '{word}' is no number");
            return number;
        }
    }
}
