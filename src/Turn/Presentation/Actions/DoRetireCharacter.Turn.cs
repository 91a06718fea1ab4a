/*
 * Retires the proxy on enter, without any settings.
 */
namespace Qov;

partial class DoRetireCharacter
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetRetire();
}
