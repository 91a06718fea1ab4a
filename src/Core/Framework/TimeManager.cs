/*
 * Makes the time manager a singleton through its base class alone.
 */
namespace GwSystem.GwFrameWork;

public class TimeManager : BaseSingleton<TimeManager>;
