using GwSystem.GwFrameWork;

namespace Qov;

public class RequestResponseManager : BaseSingleton<RequestResponseManager>;
