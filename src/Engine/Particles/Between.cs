namespace Qov.Engine;

/// <summary>A value drawn anew each time, from the least to the most.</summary>
public readonly record struct Between(float Least, float Most)
{
    public static implicit operator Between(float value) => new(value, value);

    internal float At(float share) => Least + (Most - Least) * share;
}
