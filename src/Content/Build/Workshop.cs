namespace Qov.Content;

/// <summary>
/// Makes archives part by part on all processors: first what somebody waits for, then the others in the order in which they were added.
/// </summary>
/// <param name="calm">So many at once work at what nobody needs soon: a game that runs beside needs the other processors.</param>
sealed class Workshop(int calm)
{
    const int MostLarge = 2;

    /// <param name="IsLarge">It takes hundreds of megabytes: only so many are made at once.</param>
    public readonly record struct Part(Action Make, bool IsLarge = false);

    /// <param name="parts">May be made in any order, side by side.</param>
    /// <param name="finish">Puts them together.</param>
    /// <param name="isSoon">Every player needs it within moments.</param>
    sealed class Order(IEnumerable<Part> parts, Action finish, bool isSoon)
    {
        public Queue<Part> Parts { get; } = new(parts);
        public Action Finish => finish;
        public int Missing;
        public bool IsWanted;
        public bool IsUrgent => IsWanted || isSoon;
    }

    readonly object gate = new();
    readonly LinkedList<Order> line = [];
    readonly Dictionary<string, LinkedListNode<Order>> byName = [];
    LinkedListNode<Order>? lastWanted;
    readonly TidyMemory memory = new();
    int large, running;

    public void Add(string name, IEnumerable<Part> parts, Action finish, bool isSoon)
    {
        var order = new Order(parts, finish, isSoon);
        order.Missing = order.Parts.Count;
        byName[name] = line.AddLast(order);
    }

    /// <summary>Somebody waits for it. False if it isn't made here.</summary>
    public bool Want(string name)
    {
        lock (gate)
        {
            if (!byName.TryGetValue(name, out var order))
                return false;
            if (order.List is null || order.Value.IsWanted)
                return true;
            order.Value.IsWanted = true;
            line.Remove(order);
            if (lastWanted?.List is null) // the others are made
                line.AddFirst(order);
            else
                line.AddAfter(lastWanted, order);
            lastWanted = order;
            Monitor.PulseAll(gate);
            return true;
        }
    }

    /// <summary>Nothing more is begun: whoever waits is to learn that it has failed.</summary>
    public void Stop()
    {
        lock (gate)
            line.Clear();
    }

    /// <summary>Ends when all is made.</summary>
    public void Run() => SideBySide.Run(Work());

    IEnumerable<Action> Work()
    {
        while (Next() is { } work)
            yield return work;
    }

    Action? Next()
    {
        lock (gate)
            while (true)
            {
                if (line.First is null)
                    return null;
                var order = line.First;
                while (order is not null && large == MostLarge && order.Value.Parts.TryPeek(out var next) && next.IsLarge)
                    order = order.Next;
                if (order is not null && (running < calm || order.Value.IsUrgent))
                    return Take(order);
                Monitor.Wait(gate); // only large ones are left, or nobody is in a hurry
            }
    }

    Action Take(LinkedListNode<Order> node)
    {
        var order = node.Value;
        if (!order.Parts.TryDequeue(out var part))
        {
            line.Remove(node); // nothing was to be made for it
            return order.Finish;
        }
        if (order.Parts.Count == 0)
            line.Remove(node);
        large += part.IsLarge ? 1 : 0;
        running++;
        return () =>
        {
            part.Make();
            memory.Tidy();
            lock (gate)
            {
                running--;
                large -= part.IsLarge ? 1 : 0;
                Monitor.PulseAll(gate);
            }
            if (Interlocked.Decrement(ref order.Missing) == 0)
                order.Finish();
        };
    }
}
