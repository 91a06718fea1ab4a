using GwSystem.GwFrameWork;

namespace Qov;

public class HttpManager : BaseSingleton<HttpManager>;
