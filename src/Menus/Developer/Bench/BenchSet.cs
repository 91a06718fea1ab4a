using GwSystem.GwIO;
using Viewer;

namespace Qov;

/// <summary>An action set and where it begins, as a button of the bench.</summary>
sealed record BenchSet(string Name, int Entry)
{
    const int Entries = 12, FirstStatue = 1000, LastStatue = 9999;

    public override string ToString() => Entry == 0 ? Name : $"{Name} {Entry}";

    /// <summary>All that a model has: its own, and everybody's.</summary>
    public static IEnumerable<BenchSet> Of(string model)
    {
        var store = StatueActionResourceManager.Instance;
        foreach (string name in store.GetActionSetNames(model).Where(static name => name != ""))
            for (int entry = 0; entry < Entries; entry++)
            {
                string begin = GameConst.GetActionSetEntryEventName(entry);
                if (store.SearchGetActionSetData(model, HashString.Create(name)) is { } set
                    && Array.Exists(set.States, state => state.On.Contains(begin)))
                    yield return new(name, entry);
            }
    }

    /// <summary>The numbers of everybody who could come.</summary>
    public static IEnumerable<int> Statues =>
        Enumerable.Range(FirstStatue, LastStatue - FirstStatue).Where(static statue => DeveloperStage.ModelsOf(statue).Any());
}
