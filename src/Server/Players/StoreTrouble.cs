using Microsoft.Data.Sqlite;

namespace Qov.Server;

/// <summary>Why the players' file can't be used. For each there is a text, "Store_NoRoom", that tells the player what to do.</summary>
public enum StoreTrouble { Unknown, NoRoom, NoAccess, Damaged }

/// <summary>The players' file can't be used.</summary>
public sealed class StoreException(StoreTrouble trouble, string folder, Exception error) : IOException($"{folder}: {error.Message}", error)
{
    public StoreTrouble Trouble => trouble;

    public string Folder => folder;

    public static StoreTrouble TroubleOf(Exception error) => error switch
    {
        UnauthorizedAccessException => StoreTrouble.NoAccess,
        SqliteException { SqliteErrorCode: 3 or 8 or 14 } => StoreTrouble.NoAccess, // no permission, read only, can't open
        SqliteException { SqliteErrorCode: 13 } => StoreTrouble.NoRoom,
        SqliteException { SqliteErrorCode: 1 or 11 or 26 } => StoreTrouble.Damaged, // what belongs there is missing, malformed, no database
        IOException { HResult: var code } when (code & 0xFFFF) is 112 or 39 or 28 => StoreTrouble.NoRoom, // as Windows and Linux say it
        _ => StoreTrouble.Unknown,
    };
}
