using GwSystem.GwFrameWork;

namespace Qov;

public class CommonUIManager : HostedSingleton<CommonUIManager>;
