namespace GwSystem.GwUtil;

/// <summary>A set of up to 32 reasons, one bit each, that tells when it gets its first and loses its last.</summary>
public sealed class ReasonFlag(Action<bool>? onReasonSwitched = null)
{
    uint reasons;

    public bool HasReason => reasons != 0;

    public void SetReason(uint reason, bool set)
    {
        bool had = HasReason;
        reasons = set ? reasons | reason : reasons & ~reason;
        if (HasReason != had)
            onReasonSwitched?.Invoke(HasReason);
    }
}
