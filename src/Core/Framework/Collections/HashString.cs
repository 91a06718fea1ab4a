using System.Runtime.CompilerServices;

namespace GwSystem.GwFrameWork;

/// <summary>
/// A name as its hash, so that comparing two names costs one comparison of integers. Equal hashes are equal names.
/// The hash is the same on every device and in every run: data files hold it.
/// </summary>
public struct HashString : IEquatable<HashString>
{
    /// <summary>0 for a missing or empty name.</summary>
    public int hash { get; set; }

    public readonly bool Valid => hash != 0;

    public static HashString Create(string? name) => new() { hash = Hash(name) };

    public void Init(string? name) => hash = Hash(name);

    public static int Hash(ReadOnlySpan<char> name) => NameHash.Of(name);

    /// <summary>For $"…": no string is made of it.</summary>
    public static int Hash(DefaultInterpolatedStringHandler name)
    {
        int hash = Hash(name.Text);
        name.Clear();
        return hash;
    }

    public static bool operator ==(HashString left, HashString right) => left.hash == right.hash;
    public static bool operator !=(HashString left, HashString right) => left.hash != right.hash;
    public readonly bool Equals(HashString other) => hash == other.hash;
    public override readonly bool Equals(object? other) => other is HashString name && name.hash == hash;
    public override readonly int GetHashCode() => hash;
    public override readonly string ToString() => $"hash : {hash}";
}
