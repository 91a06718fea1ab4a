using GwSystem.GwFrameWork;

namespace Qov;

public class StatueObjectManager : BaseSingleton<StatueObjectManager>;
