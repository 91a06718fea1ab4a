/*
 * Fills in the steps that BattleSceneManager asks for with empty ones: pausing and resuming do
 * nothing, and the three coroutines end at their first step.
 */
using System.Collections;

namespace Qov;

/// <summary>Runs an action battle against another player's team.</summary>
public sealed partial class VSBattleSceneManager : BattleSceneManager<VSBattleSceneManager>
{
    protected override void Pause() { }
    protected override void Resume() { }
    protected override IEnumerator OnClear() { yield break; }
    protected override IEnumerator OnRetire() { yield break; }
    protected override IEnumerator OnContinue() { yield break; }
}
