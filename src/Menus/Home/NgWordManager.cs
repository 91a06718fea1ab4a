using GwSystem.GwFrameWork;

namespace Qov;

public class NgWordManager : BaseSingleton<NgWordManager>;
