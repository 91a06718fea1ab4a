namespace Qov;

/// <summary>Something that happens at a moment of a clip or timeline, as it was written.</summary>
[Authored]
public abstract partial class FrameEventKeyData
{
    /// <summary>The clip or timeline that it belongs to.</summary>
    public string animName = "";

    public float beginSec = 0, endSec = 0;

    /// <summary>Again in each round of a loop.</summary>
    public bool invokeEveryLoop;

    /// <summary>The stages of the action in which it happens, a bit for each; 0 for all.</summary>
    public int conditionsFlag = 0;

    /// <summary>It was read: whatever is worked out from its words is worked out now, not in the frame in which it happens.</summary>
    internal virtual void GetReady() { }

    /// <summary>It happens in each round.</summary>
    public virtual bool RepeatsInLoops => invokeEveryLoop;
}
