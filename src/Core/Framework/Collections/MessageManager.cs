namespace GwSystem.GwFrameWork;

/// <summary>
/// Tells listeners of events at once, in the order in which they registered. Who joins or leaves during a push does so
/// for the next one. Listeners may come and go on any thread; they are called on the one that pushes.
/// </summary>
public sealed class MessageManager<EnumType, Data> where EnumType : struct, Enum
{
    public event Action<EnumType, Data>? eventListener;

    public void RegistCallbackFunc(Action<EnumType, Data> registCallbackFunc) => eventListener += registCallbackFunc;

    public void UnRegistCallbackFunc(Action<EnumType, Data> unRegistCallbackFunc) => eventListener -= unRegistCallbackFunc;

    public void PushEvent(EnumType eventType, Data sendData) => eventListener?.Invoke(eventType, sendData);
}
