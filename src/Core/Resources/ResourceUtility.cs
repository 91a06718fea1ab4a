namespace Qov;

public class ResourceUtility : HostedSingleton<ResourceUtility>;
