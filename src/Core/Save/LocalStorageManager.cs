using System.Buffers;
using System.Text;
using Qov;

namespace GwSystem.GwIO;

/// <summary>
/// Small values that outlive the run, a file each: the Base64 text of a stream in the platform's format for objects. A value
/// is a text, a flag or one of the game's own records; anything else in a file, or a changed letter, counts as nothing.
/// </summary>
public class LocalStorageManager : BaseSingleton<LocalStorageManager>
{
    static string Folder => Path.Combine(Folders.Data, "save");

    /// <summary>False when the device refused; the old value is still there then.</summary>
    public bool Save<T>(string key, T value) where T : notnull
    {
        Finish();
        return Write(key, value);
    }

    static bool Write<T>(string key, T value) where T : notnull
    {
        try
        {
            var folder = Directory.CreateDirectory(Folder);
            if (!OperatingSystem.IsWindows())
                folder.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute; // logins lie here
            WholeFile.Write(FileOf(key), SealedText.Seal(Convert.ToBase64String(ObjectStream.Write(value))));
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
        Finish();
        try
        {
            if (!File.Exists(FileOf(key)))
                return default;
            string text = SealedText.Open(File.ReadAllText(FileOf(key))) ?? throw new InvalidDataException("it is damaged");
            return ObjectStream.Read<T>(Convert.FromBase64String(text));
        }
        catch (Exception error)
        {
            Log.Warning($"{key} can't be read: {error.Message}");
            return default;
        }
    }

    public void Delete(string key)
    {
        Finish();
        if (File.Exists(FileOf(key)))
            File.Delete(FileOf(key));
    }

    // Beside the frames

    readonly Dictionary<string, Later> soon = []; // also the lock

    /// <summary>
    /// Saves a text beside the frames, for what changes often. Only the newest counts: one that wasn't begun yet is dropped.
    /// </summary>
    /// <param name="text">In UTF-8, and not empty. It is copied.</param>
    public void SaveSoon(string key, ReadOnlySpan<byte> text)
    {
        lock (soon)
        {
            if (!soon.TryGetValue(key, out var later))
                soon[key] = later = new(key, soon);
            later.Take(text);
        }
    }

    /// <summary>Whoever reads or changes a value finds it as it was saved last.</summary>
    void Finish()
    {
        lock (soon)
            foreach (var later in soon.Values)
                while (later.IsBusy)
                    Monitor.Wait(soon);
    }

    /// <summary>Writes one key's texts on a worker, one after the other.</summary>
    sealed class Later(string key, object gate) : IThreadPoolWorkItem
    {
        readonly string what = $"save of {key}";

        /// <summary>Empty while nothing waits.</summary>
        readonly ArrayBufferWriter<byte> waiting = new();

        InFlight.Mark mark;

        public bool IsBusy { get; private set; }

        /// <summary>In place of one that still waits. The caller holds the gate.</summary>
        public void Take(ReadOnlySpan<byte> text)
        {
            waiting.ResetWrittenCount();
            if (waiting.Capacity < text.Length)
                waiting.GetSpan(text.Length * 2); // the next ones may be longer
            waiting.Write(text);
            if (IsBusy)
                return;
            IsBusy = true;
            mark = InFlight.Begin(what);
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }

        public void Execute()
        {
            using var end = mark;
            while (Next() is { } text)
                try
                {
                    Write(key, text);
                }
                catch (Exception error)
                {
                    Log.Error(what, error);
                }
        }

        string? Next()
        {
            lock (gate)
            {
                string? text = waiting.WrittenCount > 0 ? Encoding.UTF8.GetString(waiting.WrittenSpan) : null;
                waiting.ResetWrittenCount();
                IsBusy = text is not null;
                if (!IsBusy)
                    Monitor.PulseAll(gate);
                return text;
            }
        }
    }

    public override void OnAppQuit() => Finish();

    static string FileOf(string key) => Path.Combine(Folder, key);
}
