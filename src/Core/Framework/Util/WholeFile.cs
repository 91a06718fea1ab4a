namespace GwSystem.GwIO;

/// <summary>Files that are never found half written, whenever the program ends or the power goes.</summary>
public static class WholeFile
{
    /// <summary>Replaces the file; who has the old one open keeps that.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        string draft = path + ".new";
        using (var file = File.Create(draft))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true); // else a power cut may leave the new name with nothing in it
        }
        File.Move(draft, path, overwrite: true);
    }

    /// <summary>Null if it isn't there, or if the disk can't read it any more: then it is made or fetched again.</summary>
    public static byte[]? Read(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (IOException)
        {
            return null;
        }
    }

    public static string? ReadText(string path) => Read(path) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : null;

    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));
}
