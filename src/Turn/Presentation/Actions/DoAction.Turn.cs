/*
 * Hands the authored clip settings to the proxy as one request.
 */
namespace Qov;

partial class DoAction
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        proxy.DoAction(new(GetPlayAnimationName(), loop, playSpeed, transitionSec, IsApplyRootMotion));
}
