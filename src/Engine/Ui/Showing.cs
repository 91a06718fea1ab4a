namespace Qov.Engine;

/// <summary>What is drawn of the layers while one screen gives way to another. Its default is all of them, as they stand.</summary>
/// <param name="isLit">Those that stay lit, or the others.</param>
/// <param name="shift">Pixels that things stand to the right of their place.</param>
readonly struct Showing(bool isLit, bool walls, bool things, float alpha = 1, float shift = 0)
{
    readonly float gone = 1 - alpha;

    public bool IsPart { get; } = true;
    public bool Walls => walls;
    public bool Things => things;
    public float Alpha => 1 - gone;
    public float Shift => shift;

    public bool Omits(Canvas canvas) => IsPart && Changeover.IsLit(canvas) != isLit;
}
