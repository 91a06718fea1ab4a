namespace Qov;

/// <summary>Which thumbnail of a list: stays the same however the list is sorted and filtered.</summary>
public readonly record struct ThumbnailIndex(int Index)
{
    public static readonly ThumbnailIndex INVALID = new(-1);

    public static explicit operator ThumbnailIndex(int index) => new(index);
    public static implicit operator int(ThumbnailIndex index) => index.Index;
    public static ThumbnailIndex operator ++(ThumbnailIndex index) => new(index.Index + 1);
    public static ThumbnailIndex operator --(ThumbnailIndex index) => new(index.Index - 1);
}

/// <summary>The place of a record in the full list that the thumbnails show.</summary>
public readonly record struct CommonIndex(int Index)
{
    public static readonly CommonIndex INVALID = new(-1);

    public static explicit operator CommonIndex(int index) => new(index);
    public static implicit operator int(CommonIndex index) => index.Index;
    public static CommonIndex operator ++(CommonIndex index) => new(index.Index + 1);
    public static CommonIndex operator --(CommonIndex index) => new(index.Index - 1);
}
