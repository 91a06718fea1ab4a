using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwUI;

namespace Qov;

/// <summary>What screens do with their widgets all the time. A widget that is missing is passed over.</summary>
public static partial class UIUtil
{
    public static void SetText(GwBaseTextBoxScript? box, string? text) => box?.SetText(text);

    public static void SetTextLabel(BaseTextBox? box, string? label) => box?.SetTextLabel(label);

    public static void SetDefaultTextLabel(BaseTextBox? box) => box?.SetDefaultTextLabel();

    /// <param name="box">Shows the number.</param>
    /// <param name="value">In plain digits.</param>
    /// <param name="addPlus">Puts a plus before everything, for 0 too.</param>
    public static void SetNumberText(GwBaseTextBoxScript? box, long value, bool addPlus = false)
    {
        if (box is null)
            return;
        box.SetLongText(value);
        if (!addPlus || value < 0)
            return;
        string shown = box.GetText();
        box.ClearText();
        box.AddText("+" + shown);
    }

    public static void SetTextColor(GwBaseTextBoxScript? box, Color color) => box?.SetTextColor(color.R, color.G, color.B, color.A);

    public static void SetActiveObject(SceneObject? item, bool active)
    {
        if (item.Exists())
            item.Active = active;
    }

    public static void SetActiveObject(Component? component, bool active)
    {
        if (component.Exists())
            component.Object.Active = active;
    }

    /// <summary>Of two backgrounds, shows the second in turn battles and else the first.</summary>
    public static void UiWindowBgSelect(IReadOnlyList<SceneObject>? backgrounds, bool isTurnBattle)
    {
        if (backgrounds is not { Count: 2 })
            return;
        SetActiveObject(backgrounds[0], !isTurnBattle);
        SetActiveObject(backgrounds[1], isTurnBattle);
    }

    public static void ResetAllTriggers(Animator? animator) => animator?.ResetTriggers();

    /// <summary>From units of the design, 1280 wide and 900 high, to points of the screen.</summary>
    public static Vector3 GetUIOffset(Vector3 offset) => new(
        offset.X / GameConst.DefaultUIScreenWidth * ScreenManager.DefaultScreenWidth,
        offset.Y / GameConst.DefaultScreenHeight * ScreenManager.DefaultScreenHeight, 0);

    /// <summary>Waits for one pass of this state. Ends after a frame when the animator isn't in it.</summary>
    public static IEnumerator WaitAnimation(Animator? animator, string stateName) => WaitAnimation(animator, Animator.Hash(stateName));

    public static IEnumerator WaitAnimation(Animator? animator, int stateHash)
    {
        if (!animator.Exists() || stateHash == 0)
            yield break;
        yield return null;
        for (float before = 0; animator.StateHash == stateHash; before = animator.NormalizedTime)
        {
            if (animator.NormalizedTime >= 1 || animator.NormalizedTime < before)
                yield break;
            yield return null;
        }
    }

    /// <summary>Waits until the animator has come to this state, or is switched off or hidden.</summary>
    public static IEnumerator WaitCurrentAnimation(Animator? animator, string stateName) =>
        WaitCurrentAnimation(animator, Animator.Hash(stateName));

    public static IEnumerator WaitCurrentAnimation(Animator? animator, int stateHash)
    {
        if (!animator.Exists() || stateHash == 0)
            yield break;
        do
            yield return null;
        while (animator.IsActive && animator.StateHash != stateHash);
    }
}
