namespace Qov;

public class StatueAndPedestalObjectManager : HostedSingleton<StatueAndPedestalObjectManager>;
