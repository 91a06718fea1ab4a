namespace Qov;

public partial class CommonUIManager
{
    /// <summary>What an event tells. Events with more to say push a class of their own.</summary>
    public class EventParameter(UIEventType eventType)
    {
        public UIEventType EventType => eventType;
        public SortType sortType { get; set; }
        public SortFilterType filterType { get; set; }
        public int bgType { get; set; }
        public int bgMode { get; set; }
    }

    readonly Action<EventParameter>?[] eventList = new Action<EventParameter>?[Enum.GetValues<UIEventType>().Length];

    public void RegistEvent(UIEventType type, Action<EventParameter>? handler) => Swap(type, list => list + handler);

    /// <summary>Removes the latest registration of this handler.</summary>
    public void RemoveEvent(UIEventType type, Action<EventParameter>? handler) => Swap(type, list => list - handler);

    public void RemoveAllEvent(UIEventType type) => Swap(type, static _ => null);

    /// <summary>Calls the handlers that are registered now, in order. One that fails doesn't keep the next from its turn.</summary>
    public void PushEvent(EventParameter? parameter)
    {
        if (parameter is null)
            return;
        foreach (var handler in Delegate.EnumerateInvocationList(eventList[(int)parameter.EventType]))
        {
            try
            {
                handler(parameter);
            }
            catch (Exception error)
            {
                Log.Error($"event {parameter.EventType}", error);
            }
        }
    }

    public void PushEvent(UIEventType type) => PushEvent(plainEvents[(int)type]);

    /// <summary>Of those that tell nothing but themselves one of each is enough.</summary>
    readonly EventParameter[] plainEvents = Array.ConvertAll(Enum.GetValues<UIEventType>(), static type => new EventParameter(type));

    /// <summary>A list is replaced, never edited: a push under way walks the old one, and other threads may register.</summary>
    void Swap(UIEventType type, Func<Action<EventParameter>?, Action<EventParameter>?> change)
    {
        ref var list = ref eventList[(int)type];
        for (var old = list; ;)
        {
            var found = Interlocked.CompareExchange(ref list, change(old), old);
            if (found == old)
                return;
            old = found;
        }
    }
}
