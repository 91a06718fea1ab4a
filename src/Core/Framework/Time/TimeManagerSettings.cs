/*
 * Holds time settings until Apply copies them into TimeManager, one to its instance and the others
 * through static setters to the clock.
 */
namespace Qov;

/// <summary>How time runs, as set in the scene "Manager".</summary>
public sealed class TimeManagerSettings
{
    public bool countGameTime = true;
    public float timeScale = 1;

    /// <summary>60 or 30.</summary>
    public int targetFrameRate = 60;

    public float maximumDeltaTimeSec = 0.1f;
    public float fixedDeltaTimeSec = 1f / 60;

    public void Apply()
    {
        TimeManager.Instance.CountGameTime = countGameTime;
        TimeManager.TimeScale = timeScale;
        // The setter turns anything but 60 into 30, so 50 gives 30.
        TimeManager.TargetFrameRate = targetFrameRate;
        TimeManager.MaximumDeletaTime = maximumDeltaTimeSec;
        TimeManager.FixedDeltaTime = fixedDeltaTimeSec;
    }
}
