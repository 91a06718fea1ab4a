namespace Qov.Engine;

/// <summary>Moves an object through named states.</summary>
public class Animator : Component
{
    internal static void AdvanceAll() { }
    internal static void Reset() { }
}
