namespace Qov;

/// <summary>Keeps to itself who is inside: a block of stone, or a frame that is turned to the wall.</summary>
interface ISecret
{
    /// <summary>Shut again, for the next one.</summary>
    void Close();

    /// <param name="crack">0 tells nothing, 1 is about to open.</param>
    /// <param name="glow">The light inside.</param>
    void Show(float crack, Color glow);

    void Burst();
}
