namespace Qov;

/// <summary>The source of a story.</summary>
public sealed partial class QOVLuaCommand : Record
{
    public string command = "";
}

/// <summary>The lines of a story in one language.</summary>
public sealed partial class QOVLuaText : Record
{
    public List<string> text = [];

    public void Clear() => text.Clear();

    public void SetMessage(string line) => text.Add(line);

    public string GetMessage(int index) => index >= 0 && index < text.Count ? text[index] : $"index : {index}";
}
