using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Qov;

/// <summary>
/// Looks through what a player types before it goes to the server: signs that other devices may not be able to show are replaced, and texts
/// of forbidden shapes are refused. Forbidden words are the server's business.
/// </summary>
public partial class NgWordManager : BaseSingleton<NgWordManager>
{
    const string replaceEmoji = "※";

    /// <summary>Everything up to U+FFFF that may stay, as first and last character.</summary>
    const string kept = """
        0009-000A 000D 0020-007E 00A0-02AF 0300-0310 0391-03A1 03A3-03A9 03B1-03C1 03C3-03C9 03D0-03D1 03DB 0401 0410-044F 0451 045B 1EBC-1EBD
        200A 2010-2016 2018-201A 201C-201E 2020-2022 2025-2026 202F-2030 2032-2033 2039-203C 203E 2044 2049 2070-208E 20AC 2100-2138 2153-2182
        2190-2199 21C4-21C6 21CC 21D0 21D2 21D4 21E6-21E9 2200-22FF 2312 2460-2490 249C-24EA 2500-25FF
        2600-2603 2605-2606 260E 2612 261C-261F 2640 2642 2660-266A 266C-266D 266F 2702 271A 2756 2776-277E 27A1 2E80-2FD5
        3000-3015 301C-301D 301F-3020 3030 3033-3036 3041-3094 309B-309E 30A1-30FE 3220-33FE 3400-4DB5 4E00-9FA4
        F900-FAD9 FB00-FB04 FE30-FE33 FE35-FE44 FF01-FF5E FF61-FF9F FFE0-FFE5 FFE8
        """;

    static readonly BitArray stringFilter = ReadKept();

    readonly StringBuilder textBuilder = new();

    // Digits alone, blanks alone, a postal code, a telephone number, half-width katakana.
    [GeneratedRegex(@"^\d+$|^\s+$|^[0-9 ]+$|\A[0-9]{3}-[0-9]{4}\z|\A0\d{1,4}-\d{1,4}-\d{4}\z|[\uFF66-\uFF9D]")]
    private static partial Regex forbidden { get; }

    static BitArray ReadKept()
    {
        var bits = new BitArray(0x10000);
        foreach (string range in kept.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            for (int i = int.Parse(range[..4], NumberStyles.HexNumber, CultureInfo.InvariantCulture); i <= int.Parse(range[^4..],
                NumberStyles.HexNumber, CultureInfo.InvariantCulture); i++)
                bits[i] = true;
        return bits;
    }

    /// <summary>Whether the character is replaced.</summary>
    public static bool checkRemove(int codePoint) => codePoint > 0xFFFF || !stringFilter[codePoint];

    /// <param name="text">Each of its signs that may not stay becomes one mark.</param>
    /// <param name="removeNewLine">Takes line breaks and vertical bars out.</param>
    public string ReplaceEmoji(string text, bool removeNewLine)
    {
        textBuilder.Clear();
        foreach (var sign in text.EnumerateRunes())
        {
            if (removeNewLine && sign.Value is ('\r' or '\n' or '|'))
                continue;
            if (checkRemove(sign.Value))
                textBuilder.Append(replaceEmoji);
            else
                textBuilder.Append((char)sign.Value);
        }
        return textBuilder.ToString();
    }

    /// <summary>True for a text that is refused.</summary>
    public bool NgCheck(string text) => forbidden.IsMatch(text);
}
