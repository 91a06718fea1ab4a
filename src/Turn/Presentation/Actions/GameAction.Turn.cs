/*
 * Gives actions empty hooks, so each overrides only those it needs.
 */
namespace Qov;

partial class GameAction
{
    protected virtual void Setup(dtbattle.CharacterProxy proxy) { }

    protected virtual void Enter(dtbattle.CharacterProxy proxy) { }

    protected virtual void Exit(dtbattle.CharacterProxy proxy) { }
}
