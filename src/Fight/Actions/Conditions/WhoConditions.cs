/*
 * Holds if the fighter's person is listed; without a fighter, or with a negative id, it never
 * does.
 */
namespace Qov;

/// <summary>One of these persons.</summary>
public sealed partial class FsmEventStatuePersonalId() : Condition("PersonalId")
{
    [Authored] public int[] checkPersonalId = [];

    protected override bool Holds => Fighter is { PersonalIdValue: >= 0 and var id } && checkPersonalId.Contains(id);
}
