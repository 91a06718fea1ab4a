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
    readonly Dictionary<ObjectHandle, (QovObject item, ObjectType type)> objects = new(256);

    /// <summary>In the order in which they came. Who goes during a walk leaves a gap until it is over.</summary>
    readonly List<QovObject?>[] tables = [new(64), new(256), new(16)];
    int walks;

    public override void Init() => GameObjectUtility.FindObject = handle => GetObject(handle, ObjectType.Normal);

    /// <summary>Copies a template, which is to be hidden until its maker shows it. Null if it has no <see cref="QovObject"/>.</summary>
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
        objects[item.Handle] = (item, type);
        tables[(int)type].Add(item);
    }

    public QovObject? GetObject(ObjectHandle handle, ObjectType type) =>
        objects.TryGetValue(handle, out var found) && found.type == type && found.item.Exists() ? found.item : null;

    public T? GetObject<T>(ObjectHandle handle) where T : QovObject => GetObjectFromAllType(handle) as T;

    /// <summary>By its tag.</summary>
    public QovObject? GetObject(HashString label, ObjectType type)
    {
        foreach (var item in tables[(int)type])
            if (item.Exists() && item.ObjectTag == label)
                return item;
        return null;
    }

    public QovObject? GetObjectFromAllType(ObjectHandle handle) =>
        objects.TryGetValue(handle, out var found) && found.item.Exists() ? found.item : null;

    /// <summary>In the order in which they came, with gaps where somebody has just gone.</summary>
    public IReadOnlyList<QovObject?> GetObjects(ObjectType type) => tables[(int)type];

    /// <summary>In the order in which they came. Who comes meanwhile has his turn the next time, who goes is passed over.</summary>
    public void CheckAllObject(CheckObjectFunc check, ObjectType type)
    {
        var table = tables[(int)type];
        walks++;
        try
        {
            for (int i = 0, count = table.Count; i < count; i++)
                if (table[i] is { } item && item.Exists() && !check(item.Handle, item))
                    return;
        }
        finally
        {
            if (--walks == 0)
                foreach (var walked in tables)
                    walked.RemoveAll(static item => item is null);
        }
    }

    public void DeleteObject(ObjectHandle handle, ObjectType type)
    {
        if (GetObject(handle, type) is not { } item)
            return;
        Forget(item);
        item.Object.Destroy();
    }

    public void DeleteObject(ObjectType type)
    {
        foreach (var item in tables[(int)type].ToArray())
            if (item is not null)
                DeleteObject(item.Handle, type);
    }

    public void DeleteAllObject()
    {
        foreach (var type in Enum.GetValues<ObjectType>())
            DeleteObject(type);
    }

    /// <summary>Called by an object that is destroyed, by whatever way.</summary>
    internal void Forget(QovObject item)
    {
        if (!objects.Remove(item.Handle, out var found))
            return;
        var table = tables[(int)found.type];
        int place = table.IndexOf(item);
        if (walks > 0)
            table[place] = null;
        else
            table.RemoveAt(place);
    }
}
