using GwSystem.GwFrameWork;

namespace Qov.AI;

public class AIDataManager : BaseSingleton<AIDataManager>;
