namespace Qov.Engine;

public enum LogLevel { Debug, Info, Warning, Error }

/// <summary>The development log. An error in it fails a test run; what is missing is told once.</summary>
public static class Log
{
    const int RecentMost = 500;

    static readonly Lock gate = new();
    static readonly Queue<(LogLevel Level, string Text)> recent = [];
    static readonly HashSet<(string kind, string name)> missing = [];
    static readonly List<string> errors = [];

    /// <summary>Gets every line; the console at first.</summary>
    public static Action<LogLevel, string> Sink { get; set; } = ToConsole;

    /// <summary>Lines below this level are dropped.</summary>
    public static LogLevel Least { get; set; } = LogLevel.Info;

    /// <summary>Names that may be missing for now, as "kind name": told quietly.</summary>
    public static HashSet<string> ExpectedMissing { get; } = [];

    /// <summary>The errors since the last <see cref="Reset"/>.</summary>
    public static IReadOnlyList<string> Errors { get { lock (gate) return [.. errors]; } }

    /// <summary>The last lines, oldest first, of all levels.</summary>
    public static (LogLevel Level, string Text)[] Recent { get { lock (gate) return [.. recent]; } }

    public static void Debug(string text) => Write(LogLevel.Debug, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(string where, Exception error) => Write(LogLevel.Error, $"{where}: {error}");

    /// <summary>Something that was asked for by name does not exist; the game goes on without it.</summary>
    public static void Missing(string kind, string name)
    {
        lock (gate)
            if (!missing.Add((kind, name)))
                return;
        Write(ExpectedMissing.Contains($"{kind} {name}") ? LogLevel.Info : LogLevel.Error, $"missing {kind}: {name}");
    }

    public static void Reset()
    {
        lock (gate)
        {
            missing.Clear();
            errors.Clear();
        }
    }

    static void Write(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            lock (gate)
                errors.Add(text);
        lock (gate)
        {
            if (recent.Count == RecentMost)
                recent.Dequeue();
            recent.Enqueue((level, text));
        }
        if (level >= Least)
            Sink(level, text);
    }

    static void ToConsole(LogLevel level, string text) =>
        (level >= LogLevel.Warning ? Console.Error : Console.Out)
            .WriteLine($"[{Clock.Frame}] {(level == LogLevel.Info ? "" : level.ToString().ToLowerInvariant() + ": ")}{text}");
}
