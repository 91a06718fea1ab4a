namespace GwSystem.GwFrameWork;

/// <summary>A manager with a scene object of its own that outlives all screens; its step routines run there.</summary>
public abstract class HostedSingleton<T> : BaseSingleton<T> where T : HostedSingleton<T>, new()
{
    public SceneObject HostObject { get; private set; } = null!;

    /// <summary>Where the manager starts its routines: <c>HostComponent.Start(Open())</c>.</summary>
    public BlankComponent HostComponent { get; private set; } = null!;

    protected virtual string GetObjectName() => typeof(T).Name;

    /// <summary>Adds the manager's own components to its object.</summary>
    protected virtual void SetComponent(SceneObject parentObj) { }

    /// <summary>Makes the host object. A manager that fills this in calls it first.</summary>
    public override void Init()
    {
        if (HostObject.Exists())
            return;
        HostObject = new SceneObject(GetObjectName(), scene: Scene.Permanent);
        HostComponent = HostObject.Add<BlankComponent>();
        SetComponent(HostObject);
    }

    public override void Destroy()
    {
        HostObject?.Destroy();
        HostObject = null!;
    }
}
