namespace Qov.Engine;

/// <summary>An asset on its way into an archive.</summary>
/// <param name="Name">Its path, or the name of a scene.</param>
/// <param name="Kind">Who makes an object of it: see <see cref="AssetKinds"/>.</param>
/// <param name="ShortName">What scenes call it, such as "icon/coin"; empty if none does.</param>
public readonly record struct ArchiveItem(string Name, string Kind, byte[] Bytes, string ShortName = "");
