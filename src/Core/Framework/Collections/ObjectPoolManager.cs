namespace GwSystem.GwFrameWork;

/// <summary>What a pool does when nothing is left to lend.</summary>
public enum NotEnoughMode
{
    None,

    /// <summary>Makes one more.</summary>
    AutoIncreate,

    /// <summary>Takes back the one that was lent first, if the owner agrees.</summary>
    UseMostOldObject,
}

/// <summary>
/// Lends objects and takes them back instead of making new ones. It doesn't reset them: that is for the owner's callbacks.
/// Scene objects that were destroyed in the meantime drop out of it.
/// </summary>
/// <param name="room">For so many before it knows more.</param>
public sealed class ObjectPoolManager<T>(int room = 0) where T : class
{
    readonly List<T> usedObjectList = new(room), unusedObjectList = new(room);
    Func<T?> createObjectFunc = static () => null;
    Action<T>? destroyObjectFunc, createCallbackFunc, borrowCallbackFunc, returnCallbackFunc;
    Func<T, bool>? autoReturnCheckCallbackFunc;
    NotEnoughMode notEnoughMode;
    int size; // with those that died and are still to be replaced

    /// <summary>Sets the pool up and fills it; one that was in use is closed first.</summary>
    /// <param name="createObject">Makes one object, or nothing when it can't.</param>
    /// <param name="destroyObject">Called by <see cref="Close"/>; scene objects are destroyed without it.</param>
    /// <param name="autoReturnCheck">Whether a lent object may be taken back; without it any may.</param>
    public void Init(int capacity, NotEnoughMode notEnoughMode, Func<T?> createObject, Action<T>? destroyObject = null,
        Action<T>? onCreate = null, Action<T>? onBorrow = null, Action<T>? onReturn = null, Func<T, bool>? autoReturnCheck = null)
    {
        Close();
        usedObjectList.EnsureCapacity(capacity);
        unusedObjectList.EnsureCapacity(capacity);
        this.notEnoughMode = notEnoughMode;
        createObjectFunc = createObject;
        destroyObjectFunc = destroyObject;
        createCallbackFunc = onCreate;
        borrowCallbackFunc = onBorrow;
        returnCallbackFunc = onReturn;
        autoReturnCheckCallbackFunc = autoReturnCheck;
        for (int i = 0; i < capacity; i++)
            CreateNewObject();
    }

    public int GetUsedObjectNum() => usedObjectList.Count;

    public int GetUnusedObjectNum() => unusedObjectList.Count;

    public int GetPoolObjectNum() => usedObjectList.Count + unusedObjectList.Count;

    /// <summary>What is lent, oldest first.</summary>
    public IReadOnlyList<T> GetUsedObjectList() => usedObjectList;

    /// <summary>The object that was returned last, or nothing when the pool is short and can't help it.</summary>
    public T? BorrowObject()
    {
        while (unusedObjectList.Count > 0 && IsDead(unusedObjectList[^1]))
            unusedObjectList.RemoveAt(unusedObjectList.Count - 1);
        if (unusedObjectList.Count == 0)
        {
            usedObjectList.RemoveAll(IsDead);
            if (notEnoughMode == NotEnoughMode.AutoIncreate || GetPoolObjectNum() < size)
                CreateNewObject();
            else if (notEnoughMode == NotEnoughMode.UseMostOldObject)
                ReturnObject(FindCandidateMostOldObject());
            if (unusedObjectList.Count == 0)
                return null;
        }
        var item = unusedObjectList[^1];
        unusedObjectList.RemoveAt(unusedObjectList.Count - 1);
        usedObjectList.Add(item);
        borrowCallbackFunc?.Invoke(item);
        return item;
    }

    /// <summary>Does nothing for an object that isn't lent.</summary>
    public void ReturnObject(T? returnObject)
    {
        if (returnObject is null || !usedObjectList.Remove(returnObject) || IsDead(returnObject))
            return;
        unusedObjectList.Add(returnObject);
        returnCallbackFunc?.Invoke(returnObject);
    }

    /// <summary>It was destroyed: the pool no longer holds it, nor what it holds.</summary>
    public void Forget(T destroyed)
    {
        if (!usedObjectList.Remove(destroyed))
            unusedObjectList.Remove(destroyed);
    }

    public void ReturnAllObject()
    {
        for (int left = usedObjectList.Count; left > 0 && usedObjectList.Count > 0; left--)
            ReturnObject(usedObjectList[0]);
    }

    /// <summary>Makes one more object, ready to lend.</summary>
    public T? CreateNewObject()
    {
        if (createObjectFunc() is not { } item)
            return null;
        unusedObjectList.Add(item);
        size = Math.Max(size, GetPoolObjectNum());
        usedObjectList.EnsureCapacity(size); // lending takes no memory, nor does giving back
        unusedObjectList.EnsureCapacity(size);
        createCallbackFunc?.Invoke(item);
        return item;
    }

    /// <summary>The one that a shortage would take back.</summary>
    public T? FindCandidateMostOldObject()
    {
        foreach (var item in usedObjectList)
            if (!IsDead(item) && autoReturnCheckCallbackFunc?.Invoke(item) != false)
                return item;
        return null;
    }

    /// <summary>On the unused ones first.</summary>
    public void ExecuteAllObject(Action<T> func)
    {
        unusedObjectList.ForEach(func);
        usedObjectList.ForEach(func);
    }

    /// <summary>Takes everything back and gives it up.</summary>
    public void Close()
    {
        ReturnAllObject();
        CloseUnused();
        size = 0;
    }

    /// <summary>Gives up what isn't lent. Whoever needs it again gets a new one.</summary>
    public void CloseUnused()
    {
        foreach (var item in unusedObjectList)
            if (destroyObjectFunc is not null)
                destroyObjectFunc(item);
            else
                (item as EngineObject)?.Destroy();
        unusedObjectList.Clear();
    }

    static bool IsDead(T item) => item is EngineObject { IsDestroyed: true };
}
