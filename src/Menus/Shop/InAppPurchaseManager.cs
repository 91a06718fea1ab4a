namespace Qov;

public class InAppPurchaseManager : HostedSingleton<InAppPurchaseManager>;
