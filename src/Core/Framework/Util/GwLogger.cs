/*
 * Passes tagged messages on to Log. Information and warnings go through Write, which drops hidden
 * tags, while errors skip that filter. Separately, a short buffer keeps recent server calls,
 * whatever the filter or log level.
 */
namespace GwSystem.GwDebug;

/// <summary>What a line of the log is about.</summary>
public enum GwLoggerTag
{
    None, Debug, System, Scene, Load, UI, Touch, Network, Socket, Resource, AI, Effect, Sound, IO, Thread, Camera,
    Game, GameSystem, GameObject, GameJson, GameNet, GameSocket, GameUI, GameSound, GameData, GameScript, EditorScript,
    Character, FrameEvent, DamageCalc, BeatCombo, ActionObject, AffectStatus, TimeStop,
}

/// <summary>The development log by subject: each can be switched off. Errors always get through.</summary>
public static class GwLogger
{
    const int ApiLogMax = 30;

    /// <summary>
    /// Holds the tags switched off, so while it is empty every tag is shown.
    /// </summary>
    static readonly HashSet<GwLoggerTag> hidden = [];
    static readonly Queue<string> logBuf = [];

    /// <summary>The last calls of the server, oldest first.</summary>
    public static IReadOnlyCollection<string> ApiLog => logBuf;

    /// <summary>
    /// Sets the threshold of Log itself, so code that calls Log directly is affected too.
    /// </summary>
    public static void EnableLog(bool enable) => Log.Least = enable ? LogLevel.Debug : LogLevel.Error;

    public static void SetFilter(GwLoggerTag tag, bool show) => _ = show ? hidden.Remove(tag) : hidden.Add(tag);

    public static void LogInfo(GwLoggerTag tag, string message) => Write(tag, message, Log.Debug);

    public static void LogWarning(GwLoggerTag tag, string message) => Write(tag, message, Log.Warning);

    public static void LogError(GwLoggerTag tag, string message) => Log.Error($"{tag}: {message}");

    public static void CollectAPILog(string message)
    {
        logBuf.Enqueue(message);
        // Trimming after each addition keeps at most 30: the 31st message pushes out the first.
        if (logBuf.Count > ApiLogMax)
            logBuf.Dequeue();
    }

    static void Write(GwLoggerTag tag, string message, Action<string> write)
    {
        if (!hidden.Contains(tag))
            write($"{tag}: {message}");
    }
}
