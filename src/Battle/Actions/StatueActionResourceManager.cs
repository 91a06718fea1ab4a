using GwSystem.GwFrameWork;

namespace Qov;

public class StatueActionResourceManager : BaseSingleton<StatueActionResourceManager>;
