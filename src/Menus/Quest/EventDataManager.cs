using GwSystem.GwFrameWork;

namespace Qov;

public class EventDataManager : BaseSingleton<EventDataManager>;
