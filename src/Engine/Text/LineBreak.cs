using System.Buffers;

namespace Qov.Engine;

/// <summary>Where a line may end: at spaces and, in Japanese, nearly everywhere.</summary>
static class LineBreak
{
    static readonly SearchValues<char> neverFirst = SearchValues.Create(
        "、。，．・：；？！゛゜ヽヾゝゞ々ー）〕］｝〉》」』】〜～…‥％℃″′" +
        "ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ" +
        ",.!?:;)]}%»”’");

    static readonly SearchValues<char> neverLast = SearchValues.Create("（〔［｛〈《「『【＄￥([{$£¥#«“‘");

    public static bool IsSpace(int character) => character is ' ' or '\t' or 0x3000;

    /// <summary>Whether a new line may begin between these two neighbours.</summary>
    public static bool Allows(int before, int after)
    {
        if (IsSpace(after))
            return false; // spaces hang over the edge, so that no line begins with one
        if (IsSpace(before))
            return true;
        if (after < 0x10000 && neverFirst.Contains((char)after) || before < 0x10000 && neverLast.Contains((char)before))
            return false;
        return IsWide(before) || IsWide(after) || before is '-' or '/' or 0x2013 or 0x2014 && after > '9';
    }

    /// <summary>Kana, kanji, full-width forms: each stands for itself.</summary>
    static bool IsWide(int character) =>
        character is >= 0x2E80 and < 0xA000 or >= 0xAC00 and < 0xD7B0 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFEF or >= 0x1F000;
}
