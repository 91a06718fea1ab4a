namespace Qov;

/// <summary>What stands behind statues and minds: one picture on the gacha screen, another with the results.</summary>
public partial class GashaController : Component
{
    [Authored] SceneObject bgObject, resultBgObject;
    [Authored] Animator bgObjectAnimator, resultBgObjectAnimator;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnCreate() => Manager.gashaController = this;

    protected override void OnDestroyed()
    {
        if (Manager.gashaController == this)
            Manager.gashaController = null;
    }

    /// <summary>The gacha's, the results' or, on the stage, neither.</summary>
    public void ShowBehind(GashaSceneManager.ViewType view)
    {
        bgObject.Active = view == GashaSceneManager.ViewType.DetailView;
        resultBgObject.Active = view == GashaSceneManager.ViewType.ResultView;
        if (Manager.gashaType != GashaSceneManager.GashaRewardType.None)
            (bgObject.Active ? bgObjectAnimator : resultBgObjectAnimator).SetTrigger(Manager.gashaType.ToString());
    }
}
