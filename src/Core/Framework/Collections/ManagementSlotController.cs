namespace GwSystem.GwFrameWork;

public delegate void ProcessSlotFunc(ManagementSlot slot, float value1, float value2);

/// <summary>
/// The activities that one owner runs, oldest first. Those of a kind are told apart by id: starting one under an id
/// that is taken stops the one that runs. Under id 0 any number run side by side.
/// </summary>
public sealed class ManagementSlotController
{
    /// <summary>Whose turn it is in this frame. A slot may lead others of its own meanwhile: theirs lie behind it.</summary>
    static readonly List<ManagementSlot> turns = new(32);

    /// <summary>Ended, to serve again whoever needs one of their kind.</summary>
    static readonly Dictionary<Type, Stack<ManagementSlot>> ended = [];

    readonly List<ManagementSlot> slotList = new(8);

    public bool Empty => slotList.Count == 0;

    public T Add<T>(int managementId) where T : ManagementSlot, new()
    {
        if (managementId != 0)
            Stop<T>(managementId);
        var slot = ended.TryGetValue(typeof(T), out var free) && free.TryPop(out var used) ? (T)used : new T();
        slot.ManagementId = managementId;
        slotList.Add(slot);
        return slot;
    }

    /// <summary>So many wait from now on, for whoever needs one first.</summary>
    public static void Prepare<T>(int count) where T : ManagementSlot, new()
    {
        var free = FreeOf(typeof(T));
        free.EnsureCapacity(count * 2);
        while (free.Count < count)
            free.Push(new T());
    }

    static Stack<ManagementSlot> FreeOf(Type kind) => ended.TryGetValue(kind, out var free) ? free : ended[kind] = new();

    public T? SearchGetSlot<T>(int managementId) where T : ManagementSlot
    {
        foreach (var slot in slotList)
            if (slot is T found && found.ManagementId == managementId)
                return found;
        return null;
    }

    /// <summary>Stops the newest slot of the kind with this id; with id 0 all that have none.</summary>
    public void Stop<T>(int managementId) where T : ManagementSlot => Take<T>(managementId, stop: true);

    /// <summary>As <see cref="Stop"/>, but lets the activity run on.</summary>
    public void Remove<T>(int managementId) where T : ManagementSlot => Take<T>(managementId, stop: false);

    public void StopAll(bool withoutZeroIdSlot = false) => StopAll<ManagementSlot>(withoutZeroIdSlot);

    public void StopAll<T>(bool withoutZeroIdSlot = false) where T : ManagementSlot
    {
        for (int i = slotList.Count - 1; i >= 0; i = Math.Min(i, slotList.Count) - 1)
            if (slotList[i] is T slot && !(withoutZeroIdSlot && slot.ManagementId == 0))
                StopAt(i);
    }

    /// <summary>Lets all run on, and no longer knows them.</summary>
    public void LetGo()
    {
        foreach (var slot in slotList)
            Keep(slot);
        slotList.Clear();
    }

    public void SetPause<T>(bool pause) where T : ManagementSlot
    {
        for (int i = slotList.Count - 1; i >= 0; i = Math.Min(i, slotList.Count) - 1)
            if (slotList[i] is T slot)
                slot.SetPause(pause);
    }

    public void ProcessAllSlot<T>(ProcessSlotFunc? func, float value1, float value2) where T : ManagementSlot
    {
        for (int i = 0; func is not null && i < slotList.Count; i++)
            if (slotList[i] is T slot)
                func(slot, value1, value2);
    }

    public void ProcessTargetSlot<T>(int managementId, ProcessSlotFunc? func, float value1, float value2) where T : ManagementSlot
    {
        for (int i = 0; func is not null && i < slotList.Count; i++)
            if (slotList[i] is T slot && slot.ManagementId == managementId)
                func(slot, value1, value2);
    }

    /// <summary>
    /// Advances every slot, newest first, and stops those that have ended. Slots added meanwhile begin with the next frame.
    /// </summary>
    public void OnFrame()
    {
        if (Empty)
            return;
        int first = turns.Count;
        turns.AddRange(slotList);
        try
        {
            for (int i = turns.Count - 1; i >= first; i--)
            {
                var slot = turns[i]; // a newer one may have stopped it in this frame
                if (slotList.Contains(slot) && slot.OnFrame() && slotList.Remove(slot))
                    End(slot);
            }
        }
        finally
        {
            turns.RemoveRange(first, turns.Count - first);
        }
    }

    public void OnFrameEnd()
    {
        for (int i = 0; i < slotList.Count; i++)
            slotList[i].OnFrameEnd();
    }

    public void OnEnabled()
    {
        for (int i = 0; i < slotList.Count; i++)
            slotList[i].OnEnabled();
    }

    public void OnDisabled()
    {
        for (int i = 0; i < slotList.Count; i++)
            slotList[i].OnDisabled();
    }

    void Take<T>(int managementId, bool stop) where T : ManagementSlot
    {
        for (int i = slotList.Count - 1; i >= 0; i = Math.Min(i, slotList.Count) - 1)
        {
            if (slotList[i] is not T slot || slot.ManagementId != managementId)
                continue;
            if (stop)
                StopAt(i);
            else
                slotList.RemoveAt(i);
            if (managementId != 0)
                return;
        }
    }

    /// <summary>Out of the list first: a slot may start or stop others while it ends.</summary>
    void StopAt(int index)
    {
        var slot = slotList[index];
        slotList.RemoveAt(index);
        End(slot);
    }

    void End(ManagementSlot slot)
    {
        slot.Stop();
        Keep(slot);
    }

    static void Keep(ManagementSlot slot)
    {
        if (!slot.ServesAgain)
            return;
        slot.Forget();
        FreeOf(slot.GetType()).Push(slot);
    }
}
