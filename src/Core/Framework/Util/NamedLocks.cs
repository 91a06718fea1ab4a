namespace GwSystem.GwUtil;

/// <summary>
/// Names that hold something up for as long as any of them is held. A name is held once, however often it was taken.
/// Each remembers since when, so that a forgotten one can be found. A routine waits for the last to go: <c>yield return locks;</c>
/// </summary>
public sealed class NamedLocks : IOperation
{
    readonly Dictionary<string, double> since = [];
    readonly string what;

    /// <param name="what">What a name holds up, for the developers' list.</param>
    /// <param name="blocksTouches">While any is held, widgets leave the player's touches alone.</param>
    public NamedLocks(string what, bool blocksTouches = false)
    {
        this.what = what;
        Idle.Watch($"{what} lock", () => since.Select(static item => $"{item.Key}, for {Clock.RealTime - item.Value:0.0} s"),
            blocksTouches);
        Game.Starting += since.Clear;
    }

    public bool IsHeld => since.Count > 0;

    bool IOperation.IsDone => !IsHeld;

    public int Count => since.Count;

    public IEnumerable<string> Names => since.Keys;

    public bool Has(string name) => since.ContainsKey(name);

    public void Take(string name) => since.TryAdd(name, Clock.RealTime);

    public void Release(string name) => since.Remove(name);

    public void Clear() => since.Clear();

    /// <summary>Hands over what is held, with its ages, and holds nothing any more.</summary>
    public Dictionary<string, double> SetAside()
    {
        var aside = new Dictionary<string, double>(since);
        since.Clear();
        return aside;
    }

    /// <summary>Holds exactly what was set aside, whatever was taken since.</summary>
    public void BringBack(Dictionary<string, double> aside)
    {
        since.Clear();
        foreach (var (name, time) in aside)
            since[name] = time;
    }

    public override string ToString() => $"{what}: {string.Join(", ", since.Keys)}";
}
