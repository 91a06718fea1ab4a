namespace Qov;

/// <summary>All about a mind: what it is, how far it has come, what it gives to whom.</summary>
public partial class MindInfoUIController : Component
{
    [Authored] BaseTextBox nameText;
    [Authored] BaseTextBox? typeText, descriptionText, levelText, maxLevelText, restExpText, costText;
    [Authored] RarityPartUI? rarity;
    [Authored] BaseImgScript? expGauge;
    [Authored] AbilityPart? ability, pvpAbility, bonus;
    [Authored] SkillInfoUIController? skill;

    /// <summary>Who may carry it, and what it is worth to those who grow on it.</summary>
    [Authored] AbilityPart? limits, material;

    bool isPvp;

    /// <summary>What it gives against other players comes first.</summary>
    public void SetPvpMode(bool isPvp) => this.isPvp = isPvp;

    /// <summary>With what counts in these battles.</summary>
    public void Show(BaseMindInfo? mind, BattleType battle)
    {
        if (battle == BattleType.Battle)
            UpdateUI(mind);
        else
            DtUpdateUI(mind);
    }

    public void UpdateUI(BaseMindInfo? mind) =>
        Update(mind, mind?.abilityInfo, mind?.pvpAbilityInfo, mind?.tokkouInfo, mind?.skillInfo, BattleType.Battle);

    /// <summary>With what counts where turns are taken.</summary>
    public void DtUpdateUI(BaseMindInfo? mind) =>
        Update(mind, mind?.dtAbilityInfo, mind?.dtPvpAbilityInfo, mind?.dtTokkouInfo, mind?.dtSkillInfo, BattleType.DTBattle);

    void Update(BaseMindInfo? mind, AbilityInfo? gives, AbilityInfo? givesInPvp, AbilityInfo? givesForAWhile, SkillInfo? teaches,
        BattleType battle)
    {
        nameText.SetText(mind is null ? "" : TextManager.Instance.GetString(mind.name));
        rarity?.Show(mind?.rare ?? 0);
        ability?.Show(isPvp ? givesInPvp : gives);
        pvpAbility?.Show(isPvp ? null : givesInPvp);
        bonus?.Show(givesForAWhile);
        skill?.Show(teaches, GameConst.GetSkillTypeFromMindInfo(teaches), battle);
        limits?.Show(mind is null ? "" : MindTexts.WhoMayCarry(mind));
        material?.Show(mind is null ? "" : MindTexts.AsMaterial(mind));
        if (mind is null)
            return;
        typeText?.SetTextLabel($"MIND_TYPE_TEXT_{(int)mind.mindType}");
        descriptionText?.SetTextLabel(mind.description);
        UIUtil.SetNumberText(levelText, mind.level);
        UIUtil.SetNumberText(maxLevelText, mind.maxLevel);
        UIUtil.SetNumberText(costText, mind.cost);
        ExpPartUI.SetupExpStatus(expGauge, restExpText, null, mind);
    }

    public void Clear() => DtUpdateUI(null);
}
