using System.Text;

namespace GwSystem.GwIO;

/// <summary>
/// Small values that outlive the run, a file each: the Base64 text of a stream in the platform's format for objects. A value
/// is a text, a flag or one of the game's own records; anything else in a file counts as nothing.
/// </summary>
public class LocalStorageManager : BaseSingleton<LocalStorageManager>
{
    static string Folder => Path.Combine(Folders.Data, "save");

    /// <summary>False when the device refused; the old value is still there then.</summary>
    public bool Save<T>(string key, T value) where T : notnull
    {
        try
        {
            var folder = Directory.CreateDirectory(Folder);
            if (!OperatingSystem.IsWindows())
                folder.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute; // logins lie here
            string file = FileOf(key), next = file + ".new";
            using (var stream = File.Create(next))
            {
                stream.Write(Encoding.ASCII.GetBytes(Convert.ToBase64String(ObjectStream.Write(value))));
                stream.Flush(flushToDisk: true); // else a power cut may leave the new name with nothing in it
            }
            File.Move(next, file, overwrite: true); // the old value or the new one, whenever the program ends
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{key} can't be saved: {error.Message}");
            return false;
        }
    }

    /// <summary>Nothing, or false, when there is no such value.</summary>
    public T? Load<T>(string key)
    {
        try
        {
            return File.Exists(FileOf(key)) ? ObjectStream.Read<T>(Convert.FromBase64String(File.ReadAllText(FileOf(key)))) : default;
        }
        catch (Exception error)
        {
            Log.Warning($"{key} can't be read: {error.Message}");
            return default;
        }
    }

    public void Delete(string key)
    {
        if (File.Exists(FileOf(key)))
            File.Delete(FileOf(key));
    }

    static string FileOf(string key) => Path.Combine(Folder, key);
}
