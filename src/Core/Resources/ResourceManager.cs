namespace GwSystem.GwIO;

public class ResourceManager : HostedSingleton<ResourceManager>;
