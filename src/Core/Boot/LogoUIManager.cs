using System.Collections;

namespace Qov;

/// <summary>The logo: shown until its animation has come to its last state.</summary>
public partial class LogoUIManager : Component
{
    [Authored] Animator finishCheckAnimator;
    [Authored] string finishAnimatorState;

    protected override void OnFirstFrame() => Start(WaitLogo());

    IEnumerator WaitLogo()
    {
        yield return Wait.Until(() => finishCheckAnimator.Is(finishAnimatorState));
        finishCheckAnimator.Object.Active = false; // it has faded away; a sign may have to stand in its place
        yield return LoadUIManager.Instance.WaitFor(ResourceConst.InAppAssetBundleName);
        ApplicationArchive.BecomeWhole();
        LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Blank);
    }
}
