using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using GwSystem.GwIO;
using GwSystem.GwText;

namespace Qov;

/// <summary>
/// The texts of the game by their labels. Words in braces inside a text are filled in when it is asked for: by a provider, such
/// as the name of the gacha on show, or by another text of that label. Numbers in braces are places for arguments.
/// </summary>
public partial class TextManager : BaseSingleton<TextManager>
{
    const string inAppTextPath = "Text/ClientMes_{0}";

    readonly Dictionary<int, string> stringBinder = [];
    readonly Dictionary<string, Func<string?>> replaceTag = [];

    /// <summary>The labels whose texts are being filled in: one that names itself, however far around, stays a word.</summary>
    readonly List<string> open = [];

    [GeneratedRegex(@"\{[a-zA-Z0-9_]+\}")]
    private static partial Regex findTag { get; }

    public override void Init() => Clear();

    public void Clear()
    {
        stringBinder.Clear();
        replaceTag.Clear();
    }

    /// <summary>Takes the texts that come with the application.</summary>
    public void SetupInApp() =>
        RegistTextData(ResourceManager.Instance.LoadInAppAsset(inAppTextPath.Replace("{0}",
            PlatformConst.GetLanguageString())) as TextData);

    /// <summary>Adds the downloaded texts. What the application brought itself stays.</summary>
    public void SetupExternal()
    {
        var resources = ResourceManager.Instance;
        string archive = ResourceConst.LanguageTextAssetBundleName;
        if (!resources.IsLoadResourcesAll(archive))
            return;
        foreach (string name in resources.GetAllAssetNameInBundle(archive))
            RegistTextData(resources.GetResources(archive, name) as TextData);
    }

    public void RegistTextData(TextData? data)
    {
        foreach (var (label, text) in data?.Contents ?? [])
            stringBinder.TryAdd(HashString.Hash(label), text);
    }

    /// <summary>
    /// Fills in a tag, given with its braces, as often as a text with it is asked for. The first provider of a tag stays.
    /// </summary>
    public void AddReplaceTag(string tag, Func<string?> provider) => replaceTag.TryAdd(tag, provider);

    public void RemoveReplaceTag(string tag) => replaceTag.Remove(tag);

    /// <summary>Something is filled in whenever this text is asked for.</summary>
    public bool IsFilledIn(string label) => stringBinder.GetValueOrDefault(HashString.Hash(label))?.Contains('{') == true;

    /// <summary>The text of a label; a label without text is shown as it is.</summary>
    public string GetString(string? label) => GetStringFormat(label);

    /// <summary>The text of a label's hash, or else the hash as a number.</summary>
    public string GetString(int labelHash) =>
        stringBinder.GetValueOrDefault(labelHash) is { Length: > 0 } text
            ? ReplaceTag(text) : labelHash.ToString(CultureInfo.InvariantCulture);

    /// <summary>The text of a label with arguments at "{0}", "{1}" and so on; places without an argument stay.</summary>
    public string GetStringFormat(string? label, params ReadOnlySpan<object?> arguments)
    {
        if (string.IsNullOrEmpty(label) || !stringBinder.TryGetValue(HashString.Hash(label), out string? text))
            return label ?? "";
        open.Add(label);
        try
        {
            return ReplaceTag(text, arguments);
        }
        finally
        {
            open.RemoveAt(open.Count - 1);
        }
    }

    /// <summary>Fills in the tags of a text that stands in no table.</summary>
    public string GetStringDirect(string? text) => ReplaceTag(text ?? "");

    public string GetStringFormatDirect(string? text, params ReadOnlySpan<object?> arguments) => ReplaceTag(text ?? "", arguments);

    /// <summary>One pass over the text: what is filled in is never searched again, whatever a player called himself.</summary>
    string ReplaceTag(string text, params ReadOnlySpan<object?> arguments)
    {
        if (!text.Contains('{'))
            return text;
        StringBuilder? result = null;
        int done = 0;
        foreach (var match in findTag.EnumerateMatches(text))
        {
            var tag = text.AsSpan(match.Index, match.Length);
            if (ValueOf(tag, arguments) is not { } value)
                continue;
            (result ??= new StringBuilder()).Append(text, done, match.Index - done).Append(value);
            done = match.Index + match.Length;
        }
        return result?.Append(text, done, text.Length - done).ToString() ?? text;
    }

    /// <summary>Null leaves the tag as it is.</summary>
    string? ValueOf(ReadOnlySpan<char> tag, ReadOnlySpan<object?> arguments)
    {
        var word = tag[1..^1];
        if (!word.ContainsAnyExceptInRange('0', '9'))
            return int.TryParse(word, out int place) && place < arguments.Length
                ? Convert.ToString(arguments[place], CultureInfo.CurrentCulture) ?? "" : null;
        if (replaceTag.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(tag, out var provider))
            return provider() ?? "";
        string label = word.ToString();
        return open.Contains(label) ? label : GetStringFormat(label, arguments);
    }
}
