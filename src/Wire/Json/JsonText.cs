namespace Qov;

/// <summary>A value that is passed on as it stands, whatever it holds: one piece of JSON in UTF-8.</summary>
public readonly record struct JsonText(ReadOnlyMemory<byte> Bytes);
