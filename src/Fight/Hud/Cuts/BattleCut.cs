using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// A moment that lies over the battle in a scene of its own. The battle waits until that scene has gone, so each cut takes itself
/// off: when its animation is over, or as soon as the player has seen enough.
/// </summary>
public abstract partial class BattleCut : Component
{
    /// <summary>A tap anywhere ends it.</summary>
    [Authored] ButtonTouchEvent? skip;

    protected static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame() => skip?.clickCallEvent = _ => Close();

    [Callable]
    public void Close() => GameSceneSetManager.Instance.DeleteSceneSet(Object.Scene.Name);
}
