namespace GwSystem.GwObject;

/// <summary>Gives out handles, each once. Every manager of objects has its own.</summary>
public sealed class HandleManager
{
    int commonHandleId;

    public ObjectHandle CreateHandle()
    {
        var handle = new ObjectHandle();
        handle.Init(++commonHandleId);
        return handle;
    }
}
