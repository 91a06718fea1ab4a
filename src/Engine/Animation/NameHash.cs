namespace Qov.Engine;

/// <summary>The one hash of names: the same on every device and in every run, since data files hold it.</summary>
public static class NameHash
{
    /// <summary>0 for an empty name.</summary>
    public static int Of(ReadOnlySpan<char> name)
    {
        int hash = 0;
        foreach (char c in name)
            hash = unchecked(31 * hash + c);
        return hash;
    }
}
