/*
 * Makes the event data a singleton, reached through EventDataManager.Instance.
 */
namespace Qov;

public class EventDataManager : BaseSingleton<EventDataManager>;
