namespace Qov.AI;

/// <summary>Whether it has come near enough to its target, or to the zone that it heads for.</summary>
public sealed partial class PMCheckTargetDistance() : MindAction(Work.Always)
{
    [Authored] public Var<float> Distance;
    [Authored(Event = true)] public string storeArrivalEvent = "", storeNotArrivalEvent = "";

    protected override void Do()
    {
        var goal = Mind.Target?.Position ?? (Mind.TargetSpawn.Exists() ? Mind.TargetSpawn.Position : null);
        bool isThere = goal is not { } place || System.Numerics.Vector3.Distance(place, Character.Position) < Distance.In(Machine);
        Fire(isThere ? storeArrivalEvent : storeNotArrivalEvent);
    }
}
