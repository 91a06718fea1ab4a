namespace GwSystem.GwFrameWork;

/// <summary>
/// The managers in the orders in which the root calls them. The lists that run while the game does hold only those that
/// have work there. An exception ends only the call that threw it.
/// </summary>
public sealed class ManagerLists
{
    readonly ISingleton[] all;
    readonly (ISingleton manager, Func<bool>? when)[] frame, frameEnd, fixedStep;

    /// <summary>Creates every manager before the first one is told anything.</summary>
    public ManagerLists(IEnumerable<ManagerPlace> places)
    {
        var created = places.OrderBy(place => place.Number).Select(place => (place, manager: place.Create())).ToArray();
        all = [.. created.Select(item => item.manager)];
        frame = List(place => place.Frame);
        frameEnd = List(place => place.FrameEnd);
        fixedStep = List(place => place.FixedStep);

        (ISingleton, Func<bool>?)[] List(Func<ManagerPlace, int> order) =>
            [.. created.Where(item => order(item.place) > 0).OrderBy(item => order(item.place))
                .Select(item => (item.manager, item.place.When))];
    }

    /// <summary>In the order of creation.</summary>
    public IReadOnlyList<ISingleton> All => all;

    /// <summary>Runs a hook on all managers, in the order of their creation.</summary>
    public void Each(Action<ISingleton> hook)
    {
        foreach (var manager in all)
            Call(manager, hook);
    }

    public void Destroy()
    {
        foreach (var manager in all.Reverse())
            Call(manager, static manager => manager.Destroy());
        Each(static manager => manager.Forget());
    }

    public void Frame() => Run(frame, static manager => manager.OnFrame());
    public void FrameEnd() => Run(frameEnd, static manager => manager.OnFrameEnd());
    public void FixedStep() => Run(fixedStep, static manager => manager.OnFixedStep());

    static void Run((ISingleton manager, Func<bool>? when)[] list, Action<ISingleton> hook)
    {
        foreach (var (manager, when) in list)
            if (when is null || when())
                Call(manager, hook);
    }

    static void Call(ISingleton manager, Action<ISingleton> hook)
    {
        try
        {
            hook(manager);
        }
        catch (Exception error)
        {
            Log.Error(manager.GetType().Name, error);
        }
    }
}
