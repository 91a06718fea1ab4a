namespace Qov.dtbattle;

public class CharacterProxyManager : HostedSingleton<CharacterProxyManager>;
