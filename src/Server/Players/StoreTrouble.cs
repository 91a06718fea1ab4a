using Microsoft.Data.Sqlite;

namespace Qov.Server;

/// <summary>Why the players' file can't be used. For each there is a text, "Store_NoRoom", that tells the player what to do.</summary>
public enum StoreTrouble { Unknown, NoRoom, NoAccess, Damaged, InUse }

/// <summary>The players' file can't be used.</summary>
public sealed class StoreException(string folder, Exception error) : IOException($"{folder}: {Explain(folder, error)}", error)
{
    public StoreTrouble Trouble { get; } = TroubleIn(folder, error);

    public string Folder => folder;

    static string Explain(string folder, Exception error) => TroubleIn(folder, error) switch
    {
        StoreTrouble.NoRoom => "there is no room left",
        StoreTrouble.NoAccess => "the game may not use this folder",
        StoreTrouble.InUse => "the game is open already",
        _ => error.Message,
    };

    /// <summary>Some writes that find no room only say that they failed.</summary>
    static StoreTrouble TroubleIn(string folder, Exception error) =>
        error is SqliteException { SqliteErrorCode: 10 } && new DriveInfo(folder).AvailableFreeSpace == 0
            ? StoreTrouble.NoRoom : TroubleOf(error);

    public static StoreTrouble TroubleOf(Exception error) => error switch
    {
        UnauthorizedAccessException => StoreTrouble.NoAccess,
        SqliteException { SqliteErrorCode: 3 or 8 or 14 } => StoreTrouble.NoAccess, // no permission, read only, can't open
        SqliteException { SqliteErrorCode: 13 } => StoreTrouble.NoRoom,
        SqliteException { SqliteErrorCode: 1 or 11 or 26 } => StoreTrouble.Damaged, // what belongs there is missing, malformed, no database
        SqliteException { SqliteExtendedErrorCode: 266 or 8458 } => StoreTrouble.Damaged, // the disk can't read it any more
        IOException { HResult: var code } when (code & 0xFFFF) is 32 or 11 or 35 => StoreTrouble.InUse, // on Windows, Linux, macOS
        IOException { HResult: var code } when (code & 0xFFFF) is 112 or 39 or 28 => StoreTrouble.NoRoom, // as Windows and Linux say it
        _ => StoreTrouble.Unknown,
    };
}
