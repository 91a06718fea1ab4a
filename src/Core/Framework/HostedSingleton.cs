namespace GwSystem.GwFrameWork;

/// <summary>A manager with a scene object of its own, on which its step routines run.</summary>
public abstract class HostedSingleton<T> : BaseSingleton<T> where T : HostedSingleton<T>, new()
{
    protected virtual string GetObjectName() => typeof(T).Name;

    protected virtual bool IsStaticObject() => true;
}
