using GwSystem.GwUI;

namespace Qov;

/// <summary>What windows show of abilities, effects and drops.</summary>
public static partial class UIUtil
{
    /// <summary>What the running battle has dropped so far; each kind of battle registers its own list. Null without a battle.</summary>
    public static List<Func<IReadOnlyList<DropInfo>?>> BattleDrops { get; } = [];

    static IReadOnlyList<DropInfo> Drops =>
        BattleDrops.Select(static drops => drops()).FirstOrDefault(static drops => drops is not null) ?? [];

    public static int GetDropNum() => Drops.Count;

    public static DropInfo? GetDropInfo(int index) => Drops.ElementAtOrDefault(index);

    /// <summary>
    /// What the area where the player stands does to everybody, and what the card does that he chose. The quests register both.
    /// </summary>
    public static Func<AbilityInfo?>? CurrentAreaEffect { get; set; }

    public static Func<AbilityInfo?>? ChosenCardEffect { get; set; }

    /// <summary>Tells what the ability does at its own level, or else what the scene file has for none.</summary>
    public static void SetAbilityText(BaseTextBox? box, AbilityInfo? ability, bool sort = false,
        AffectTextUtil.LimitMode limitMode = AffectTextUtil.LimitMode.None) =>
        SetAbilityText(box, ability, ability?.AbilityLevel ?? 0, sort, limitMode);

    public static void SetAbilityText(BaseTextBox? box, AbilityInfo? ability, int level, bool sort = false,
        AffectTextUtil.LimitMode limitMode = AffectTextUtil.LimitMode.None)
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
    public static void SetVorlanAbilityWindow(BaseImgButtonCallbackEvent? openButton, Animator? window, BaseScrollRectController? list,
        StageInfo? stage, bool showAllAreas)
    {
        openButton?.SetOnClickEvent(() => window?.SetTrigger("In"));
        if (list is null)
            return;
        var areas = showAllAreas ? stage?.vorlanEffectList.Where(static effect => effect.IsValid)
            .Select(static effect => effect.abilityInfo) : [CurrentAreaEffect?.Invoke()];
        List<AbilityInfo> effects = [.. (areas ?? []).Append(ChosenCardEffect?.Invoke()).OfType<AbilityInfo>()
            .DistinctBy(static ability => ability.abilityId)]; // several areas may share one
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
}
