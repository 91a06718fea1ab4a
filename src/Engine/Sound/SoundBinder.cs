namespace Qov.Engine;

/// <summary>A sound pack, or a folder in its place, that is open for reading. Opening runs beside the frames.</summary>
public sealed class SoundBinder : IDisposable
{
    readonly string path;
    readonly Job<SoundPack?> opening;
    volatile bool released;

    /// <param name="isPack">False to read the files of a folder.</param>
    public SoundBinder(string path, bool isPack)
    {
        this.path = path;
        opening = Job.Run($"sound pack {path}", SoundPack? () =>
        {
            if (isPack)
                return Open();
            return Directory.Exists(path) ? null : throw new DirectoryNotFoundException($"there is no folder {path}");
        });
    }

    public bool IsDone => opening.IsDone;

    /// <summary>Why it could not be opened; empty while all is well.</summary>
    public string Error => opening.Error?.Message ?? "";

    /// <summary>A whole file, deciphered if it must be; null if there is none of this name.</summary>
    public byte[]? Read(string name, ulong key = 0)
    {
        name = name.TrimStart('/');
        if (!IsDone || opening.Error is not null)
            return null;
        if (opening.Result is { } pack)
            return pack.Read(name, key);
        string file = Path.Combine(path, name);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>A wave bank: its sounds are read as they are needed.</summary>
    public SoundPack? OpenBank(string name, ulong key)
    {
        name = name.TrimStart('/');
        if (!IsDone || opening.Error is not null)
            return null;
        if (opening.Result is { } pack)
            return pack.OpenInner(name, key);
        string file = Path.Combine(path, name);
        return File.Exists(file) ? SoundPack.Open(file) : null;
    }

    public void Dispose()
    {
        released = true;
        if (IsDone)
            opening.Result?.Dispose();
    }

    SoundPack Open()
    {
        var pack = SoundPack.Open(path);
        if (released)
            pack.Dispose();
        return pack;
    }
}
