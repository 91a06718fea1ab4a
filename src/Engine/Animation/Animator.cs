namespace Qov.Engine;

/// <summary>Moves an object through named states.</summary>
public class Animator : Component
{
    /// <summary>The state that it is in; a trigger that was set shows here with the next frame.</summary>
    public string StateName => "";

    /// <summary>Passes through this state: 1 when the first is done, and on when it loops.</summary>
    public float NormalizedTime => 0;

    /// <summary>Seconds of one pass.</summary>
    public float StateLength => 0;

    public float Speed { get; set; } = 1;

    /// <summary>It has been shown, so that its state counts.</summary>
    public bool IsInitialized => false;

    public void SetTrigger(string name) { }

    public void ResetTrigger(string name) { }

    /// <summary>Moves on at once, triggers included, instead of with the frame.</summary>
    public void Advance(float seconds) { }

    internal static void AdvanceAll() { }
    internal static void Reset() { }
    public bool Knows(string trigger) => false;
    public void SetTrigger(string trigger) { }
}
