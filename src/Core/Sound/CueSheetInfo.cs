namespace GwSystem.GwSound;

/// <summary>Names a cue sheet, and how its sounds are to be played. Two are equal if they name the same sheet.</summary>
public struct CueSheetInfo : IEquatable<CueSheetInfo>
{
    /// <summary>The hash of the sheet's name; 0 for none.</summary>
    public int id;

    /// <summary>A category for its sounds beside their own.</summary>
    public string? category;

    /// <summary>Only so many voices of a group sound at once; -1 for none.</summary>
    public int voiceLimitGroup;

    public readonly bool Valid => id != 0;

    public static CueSheetInfo Create(string cueSheetName) => new() { id = HashString.Hash(cueSheetName), voiceLimitGroup = -1 };
    public static CueSheetInfo GetInvalidInfo() => default;

    public static bool operator ==(CueSheetInfo left, CueSheetInfo right) => left.id == right.id;
    public static bool operator !=(CueSheetInfo left, CueSheetInfo right) => left.id != right.id;
    public readonly bool Equals(CueSheetInfo other) => id == other.id;
    public override readonly bool Equals(object? other) => other is CueSheetInfo info && info.id == id;
    public override readonly int GetHashCode() => id;
}
