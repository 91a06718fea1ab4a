/*
 * Lets an action set branch on the kind of battle and on the time of day, both read from
 * BattleManager.Instance at each check, so that has to exist by then.
 */
namespace Qov;

// Where and when it fights.

public sealed partial class FsmEventBattleMode() : Condition("BattleMode")
{
    public enum BattleMode { Vorlan, VS, PvP, GvG }

    [Authored] public BattleMode battleMode = BattleMode.Vorlan;

    /// <summary>
    /// VS asks a flag of its own and the others compare battleMode, so nothing here keeps VS from
    /// holding together with one of them.
    /// </summary>
    protected override bool Holds => battleMode switch
    {
        BattleMode.Vorlan => BattleManager.Instance.battleMode == BattleManager.BattleMode.Vorlan,
        BattleMode.VS => BattleManager.Instance.vsMode,
        BattleMode.PvP => BattleManager.Instance.battleMode == BattleManager.BattleMode.PVP,
        _ => BattleManager.Instance.battleMode == BattleManager.BattleMode.GVG,
    };
}

/// <summary>By day, by night; in rooms neither.</summary>
[SometimesSilent("in rooms")]
public sealed partial class FsmEventMapTime : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameDay = "Day", eventNameNight = "Night";

    public override void CheckEventFire() => FireEvent(BattleManager.Instance.mapTimeType switch
    {
        AreaMapTimeType.Day => eventNameDay,
        AreaMapTimeType.Night => eventNameNight,
        _ => "",
    });
}
