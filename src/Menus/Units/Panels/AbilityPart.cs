namespace Qov;

/// <summary>What an ability is called and what it does. Without one nothing of this is there.</summary>
[Authored]
public partial class AbilityPart
{
    static readonly Color plain = Color.Parse("#C8C4B8"), risen = Color.Parse("#8FE3B0");

    public SceneObject rootObject;
    public BaseTextBox? nameText;
    public BaseTextBox detailText;
    public BaseTextBox? levelText;

    /// <param name="level">0 for the one that it has.</param>
    public void Show(AbilityInfo? ability, int level = 0)
    {
        bool isValid = ability is { IsValid: true };
        rootObject.Active = isValid;
        if (!isValid)
            return;
        nameText?.SetTextLabel(ability!.AbilityName);
        if (level == 0)
            level = ability!.AbilityLevel;
        UIUtil.SetAbilityText(detailText, ability, level);
        levelText?.SetText(level >= GameConst.AffectLevelMax
            ? TextManager.Instance.GetString("Unit_LevelMost") : $"{TextManager.Instance.GetString("Unit_Level")} {level}");
    }

    /// <summary>What a mind gives, or teaches, at another level of its own. It is green if that reads better than now.</summary>
    public void ShowGrowth(BaseMindInfo mind, int now, int then)
    {
        Tell(GrowthRules.AbilityLevel(mind, now));
        string before = detailText.GetText();
        Tell(GrowthRules.AbilityLevel(mind, then));
        UIUtil.SetTextColor(detailText, detailText.GetText() == before ? plain : risen);

        void Tell(int level)
        {
            Show(mind.dtAbilityInfo, level);
            if (mind.dtSkillInfo is not { IsValid: true } skill)
                return;
            rootObject.Active = true;
            nameText?.SetTextLabel(skill.Name);
            detailText.SetText(TextManager.Instance.GetStringFormat("Growth_Teaches", level));
        }
    }

    /// <summary>One that only works if its owner assists together with others.</summary>
    public void ShowAssist(BaseStatueInfo? owner, AbilityInfo? ability)
    {
        Show(ability);
        if (owner is not null && ability is { IsValid: true } && NeedsOf(owner, ability) is { Length: > 0 } needs)
            detailText.SetText(TextManager.Instance.GetStringFormat("Unit_AssistNeeds",
                AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel), needs));
    }

    /// <summary>Such as "2 Brave, 1 Unity", with the owner; empty if it is always awake.</summary>
    public static string NeedsOf(BaseStatueInfo owner, AbilityInfo ability)
    {
        var condition = AssistAbilityConditionTableData.GetParameter(owner.statueId)
            .FirstOrDefault(condition => condition.assistAbilityId == ability.abilityId);
        return string.Join(", ", (condition?.assistAbilityCondition ?? [])
            .Select(static need => $"{need.count} {TextManager.Instance.GetString($"FILTER_{(int)need.statueType}")}"));
    }

    public void Show(string text)
    {
        rootObject.Active = text != "";
        detailText.SetText(text);
    }
}
