using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwUI;

namespace Qov;

/// <summary>What screens do with their widgets all the time. A widget that is missing is passed over.</summary>
public static class UIUtil
{
    /// <summary>What the running battle has dropped so far; each kind of battle registers its own list. Null without a battle.</summary>
    public static List<Func<IReadOnlyList<DropInfo>?>> BattleDrops { get; } = [];

    static IReadOnlyList<DropInfo> Drops => BattleDrops.Select(static drops => drops()).FirstOrDefault(static drops => drops is not null) ?? [];

    public static int GetDropNum() => Drops.Count;

    public static DropInfo? GetDropInfo(int index) => Drops.ElementAtOrDefault(index);

    /// <summary>What the area where the player stands does to everybody, and what the card does that he chose. The quests register both.</summary>
    public static Func<AbilityInfo?>? CurrentAreaEffect { get; set; }

    public static Func<AbilityInfo?>? ChosenCardEffect { get; set; }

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

    /// <summary>Tells what the ability does at its own level, or else what the scene file has for none.</summary>
    public static void SetAbilityText(BaseTextBox? box, AbilityInfo? ability, bool sort = false, AffectTextUtil.LimitMode limitMode = AffectTextUtil.LimitMode.None) =>
        SetAbilityText(box, ability, ability?.AbilityLevel ?? 0, sort, limitMode);

    public static void SetAbilityText(BaseTextBox? box, AbilityInfo? ability, int level, bool sort = false, AffectTextUtil.LimitMode limitMode = AffectTextUtil.LimitMode.None)
    {
        if (ability is { IsValid: true })
            box?.SetText(AffectTextUtil.CreateAffectText(ability.AbilityParamList, level, sort, limitMode));
        else
            box?.SetDefaultTextLabel();
    }

    /// <summary>Fills the window that lists the special effects of a stage, and has the button open it.</summary>
    /// <param name="openButton">Opens it.</param>
    /// <param name="window">Comes in by its trigger "In".</param>
    /// <param name="list">Its cells are <see cref="VorlanEffectAbilityBannerController"/>.</param>
    /// <param name="stage">Has an effect for each of its areas.</param>
    /// <param name="showAllAreas">False for the current area alone.</param>
    public static void SetVorlanAbilityWindow(BaseImgButtonCallbackEvent? openButton, Animator? window, BaseScrollRectController? list, StageInfo? stage, bool showAllAreas)
    {
        openButton?.SetOnClickEvent(() => window?.SetTrigger("In"));
        if (list is null)
            return;
        var areas = showAllAreas ? stage?.vorlanEffectList.Where(static effect => effect.IsValid).Select(static effect => effect.abilityInfo) : [CurrentAreaEffect?.Invoke()];
        List<AbilityInfo> effects = [.. (areas ?? []).Append(ChosenCardEffect?.Invoke()).OfType<AbilityInfo>()];
        list.loadThumnail = (cell, index) => cell.Get<VorlanEffectAbilityBannerController>()?.UpdateUI(effects[index]);
        list.Init(effects.Count);
    }

    /// <summary>False when there is no button.</summary>
    public static bool SetBaseImgButtonOnClickEvent(SceneObject? item, Action handler)
    {
        if (item?.Get<BaseImgButtonCallbackEvent>() is not { } button)
            return false;
        button.SetOnClickEvent(handler);
        return true;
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
    public static IEnumerator WaitCurrentAnimation(Animator? animator, string stateName) => WaitCurrentAnimation(animator, Animator.Hash(stateName));

    public static IEnumerator WaitCurrentAnimation(Animator? animator, int stateHash)
    {
        if (!animator.Exists() || stateHash == 0)
            yield break;
        do
            yield return null;
        while (animator.IsActive && animator.StateHash != stateHash);
    }
}
