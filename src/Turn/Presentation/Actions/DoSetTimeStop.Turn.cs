/*
 * Starts the time stop for a proxy and sends the two Calmivorn events, which need nothing from the
 * proxy.
 */
namespace Qov;

partial class DoSetTimeStop
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        // End does nothing here, and only Begin passes true as the last argument.
        if (status != Status.End)
            dtbattle.BattleProxy.BattleManager?.timeStopManager.StartTimeStopEffect(proxy.Handle, stopTime, status == Status.Begin);
    }
}

partial class DoBackBattleTime
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        dtbattle.BattleProxy.SendEvent(dtbattle.BattleProxyEventType.Calmivorn);
}

partial class DoBackBattleTimeEnd
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        dtbattle.BattleProxy.SendEvent(dtbattle.BattleProxyEventType.CalmivornEnd);
}
