namespace Qov;

public class RequestResponseManager : BaseSingleton<RequestResponseManager>;
