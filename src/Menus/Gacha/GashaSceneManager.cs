namespace Qov;

public enum GashaCategory { None, Event, Statue, Mind }

public class GashaSceneManager : HostedSingleton<GashaSceneManager>
{
    /// <summary>Where the gacha screen opens; -1 for its own choice.</summary>
    public int gashaGroupId { get; set; } = -1;

    public int gashaStepGroupId { get; set; }
    public GashaCategory gashaCategoryId { get; set; }
}
