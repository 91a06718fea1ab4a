namespace Qov;

/// <summary>Calls an operation of another object, once, when an animation has reached its last state.</summary>
public partial class CutUIController : Component
{
    [Authored] Animator cutAnimator;
    [Authored] string AnimatorEndStateName = "End";
    [Authored] SceneObject? CallbackObject;
    [Authored] string CallbackFuncName = "";

    bool isEndEventCall;

    protected override void OnFrame()
    {
        if (isEndEventCall || !cutAnimator.Exists() || cutAnimator.StateName != AnimatorEndStateName)
            return;
        isEndEventCall = true;
        if (CallbackObject.Exists() && CallbackFuncName != "")
            CallbackObject.Call(CallbackFuncName);
    }
}
