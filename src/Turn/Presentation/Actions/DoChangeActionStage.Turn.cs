/*
 * Passes the authored stage on to the proxy on enter.
 */
namespace Qov;

partial class DoChangeActionStage
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetActionStage(actionStage);
}
