namespace Qov;

public class GashaSceneManager : HostedSingleton<GashaSceneManager>;
