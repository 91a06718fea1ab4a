/*
 * Gives three visibility actions their effect in the turn battle, by passing Enter on to the
 * CharacterProxy.
 */
namespace Qov;

partial class DoSetCharacterVisibility
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetVisibility(visibility == Visibility.VISIBLE);
}

partial class DoSkipWexelVisibilityChangeEffectOnce
{
    /// <summary>
    /// A figure with the Default attribute passes this on to its pair, and nothing happens if that
    /// isn't found.
    /// </summary>
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        (proxy.Attribute == dtbattle.CharacterAttribute.Default
            ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle) : proxy)?
            .SkipWexelVisibilityChangeEffectOnce();
}

partial class DoWexelAuraDispOff
{
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.StopWexelAuraInCurrentActionSet();
}
