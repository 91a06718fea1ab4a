using GwSystem.GwObject;

namespace Qov;

/// <summary>Reaches objects that one knows only by name or handle.</summary>
public static class GameObjectUtility
{
    /// <summary>The battle's table of objects. Told by the battles.</summary>
    public static Func<ObjectHandle, BaseObject?> FindObject { get; set; } = static _ => null;

    /// <summary>Of the active object of this name; null if there is none, or if it has no such component.</summary>
    public static T? GetObjectComponent<T>(string objectName) where T : class => Scenes.FindObject(objectName)?.Get<T>();

    /// <summary>Runs the marked operation of this name on the object's components. Nothing happens once the object is gone.</summary>
    public static void SendMessage(ObjectHandle handle, string methodName, object? parameter = null)
    {
        if (handle.Valid && FindObject(handle) is { IsDestroyed: false } found)
            found.Object.Call(methodName, parameter);
    }
}
