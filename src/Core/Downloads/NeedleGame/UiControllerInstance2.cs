namespace Qov;

/// <summary>A widget of the needle game: shows and hides the object that carries its animator.</summary>
public abstract partial class UiControllerInstance2 : Component
{
    [Authored] protected Animator animator;

    protected SceneObject obj => animator.Object;

    protected MiniGame2Controller miniGameController => Object.Parent!.Find("MiniGame2Controller")!.Get<MiniGame2Controller>()!;

    protected override void OnCreate()
    {
        SetActive(false);
        onInit();
    }

    protected virtual void onInit() { }

    public void SetActive(bool shown) => obj.Active = shown;

    public bool isPlay() => animator.NormalizedTime < 1;

    public MiniGame2UIController GetUIController() => Get<MiniGame2UIController>()!;
}
