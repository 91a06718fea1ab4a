namespace Qov;

/// <summary>
/// Owns every object of the action battle and gives it a handle. All others keep handles: what is behind one may be gone.
/// </summary>
public class GameObjectManager : BaseSingleton<GameObjectManager>
{
    /// <summary>Characters are Normal.</summary>
    public enum ObjectType { Normal, Bullet, MapGimmick }

    /// <summary>Answers false to end the walk.</summary>
    public delegate bool CheckObjectFunc(ObjectHandle handle, QovObject obj);

    readonly HandleManager handles = new(); // one for all tables, so that a number means one object
    readonly List<QovObject>[] tables = [[], [], []];

    public override void Init() => GameObjectUtility.FindObject = handle => GetObject(handle, ObjectType.Normal);

    /// <summary>Copies a template. Null if it has no <see cref="QovObject"/>.</summary>
    /// <param name="created">Called before anybody can find the object.</param>
    public QovObject? CreateObject(SceneObject template, SceneObject? parent, ObjectType type, Action<SceneObject>? created = null)
    {
        var copy = template.Copy(parent);
        if (copy.Get<QovObject>() is not { } item)
        {
            copy.Destroy();
            return null;
        }
        created?.Invoke(copy);
        Add(item, type);
        return item;
    }

    public void Add(QovObject item, ObjectType type)
    {
        item.Handle = handles.CreateHandle();
        tables[(int)type].Add(item);
    }

    public QovObject? GetObject(ObjectHandle handle, ObjectType type)
    {
        if (handle.Valid)
            foreach (var item in tables[(int)type])
                if (item.Handle == handle)
                    return item.Exists() ? item : null;
        return null;
    }

    public T? GetObject<T>(ObjectHandle handle) where T : QovObject => GetObjectFromAllType(handle) as T;

    /// <summary>By its tag.</summary>
    public QovObject? GetObject(HashString label, ObjectType type) =>
        tables[(int)type].Find(item => item.ObjectTag == label && item.Exists());

    public QovObject? GetObjectFromAllType(ObjectHandle handle) =>
        GetObject(handle, ObjectType.Normal) ?? GetObject(handle, ObjectType.Bullet) ?? GetObject(handle, ObjectType.MapGimmick);

    /// <summary>In the order in which they came. Who comes meanwhile has his turn the next time, who goes is passed over.</summary>
    public void CheckAllObject(CheckObjectFunc check, ObjectType type)
    {
        var table = tables[(int)type];
        for (int i = 0, count = table.Count; i < Math.Min(count, table.Count); i++)
            if (table[i].Exists() && !check(table[i].Handle, table[i]))
                return;
    }

    public void DeleteObject(ObjectHandle handle, ObjectType type) => GetObject(handle, type)?.Object.Destroy();

    public void DeleteObject(ObjectType type)
    {
        foreach (var item in tables[(int)type])
            item.Object.Destroy();
    }

    public void DeleteAllObject()
    {
        foreach (var type in Enum.GetValues<ObjectType>())
            DeleteObject(type);
    }

    /// <summary>Called by an object that is destroyed, by whatever way.</summary>
    internal void Forget(QovObject item)
    {
        foreach (var table in tables)
            table.Remove(item);
    }
}
