namespace GwSystem.GwText;

/// <summary>A table of labelled texts, as the content build writes it. The first text of a label wins.</summary>
public sealed class TextData
{
    /// <summary>What the table is called among the kinds of assets.</summary>
    public const string AssetKind = "texts";

    readonly Dictionary<int, string> texts = [];

    public readonly record struct TextContent(string Label, string Text);

    public List<TextContent> Contents { get; } = [];

    /// <summary>By the hash of the label; made when the table is read.</summary>
    public IReadOnlyDictionary<int, string> Text => texts;

    public void SetText(string label, string text) => Contents.Add(new TextContent(label, text));

    public void Clear() => Contents.Clear();

    /// <summary>Empty for a label that the table lacks.</summary>
    public string GetText(string label) => texts.GetValueOrDefault(HashString.Hash(label), "");

    public byte[] Write()
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(Contents.Count);
        foreach (var (label, text) in Contents)
        {
            writer.Write(label);
            writer.Write(text);
        }
        return bytes.ToArray();
    }

    public static TextData Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var data = new TextData();
        for (int count = reader.ReadInt32(); count > 0; count--)
            data.SetText(reader.ReadString(), reader.ReadString());
        foreach (var (label, text) in data.Contents)
            data.texts.TryAdd(HashString.Hash(label), text);
        return data;
    }
}
