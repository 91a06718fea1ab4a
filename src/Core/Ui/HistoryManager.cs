using GwSystem.GwFrameWork;

namespace Qov;

public class HistoryManager : BaseSingleton<HistoryManager>;
