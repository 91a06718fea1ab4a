namespace Qov.Content;

/// <summary>Chance that falls the same in every build: for noise, and for what keeps notes from sounding like a machine's.</summary>
public struct Dice(int seed)
{
    uint state = (uint)HashCode(seed);

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    static int HashCode(int seed)
    {
        uint hash = (uint)seed * 2654435769u + 0x9E3779B9u;
        hash = (hash ^ (hash >> 16)) * 0x85EBCA6Bu;
        hash ^= hash >> 13;
        return (int)(hash == 0 ? 1 : hash);
    }
}
