using GwSystem.GwFrameWork;

namespace Qov;

public class InAppPurchaseManager : HostedSingleton<InAppPurchaseManager>;
