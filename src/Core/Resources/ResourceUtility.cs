using GwSystem.GwFrameWork;

namespace Qov;

public class ResourceUtility : HostedSingleton<ResourceUtility>;
