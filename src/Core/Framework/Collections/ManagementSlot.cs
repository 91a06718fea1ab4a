namespace GwSystem.GwFrameWork;

/// <summary>One running activity of a battle object, such as an effect or a sound, that can be paused, stopped or found again.</summary>
public abstract class ManagementSlot
{
    /// <summary>The owner's id for it; 0 means none.</summary>
    public int ManagementId { get; set; }

    /// <summary>After its end it may stand for any other activity: whoever adds it sets all that it holds.</summary>
    public virtual bool ServesAgain => false;

    /// <summary>It waits for its next activity, and must keep nobody alive meanwhile.</summary>
    public virtual void Forget() { }

    public virtual void OnEnabled() { }

    public virtual void OnDisabled() { }

    /// <summary>Advances one frame; true when the activity has ended.</summary>
    public virtual bool OnFrame() => false;

    public virtual void OnFrameEnd() { }

    /// <summary>Ends the activity at once and releases what it holds.</summary>
    public abstract void Stop();

    public virtual void SetPause(bool pause) { }
}
