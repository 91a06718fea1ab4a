using static Qov.AssistStatueAddParamCalculator;

namespace Qov;

/// <summary>An ability that an assist brings. Its marks are the types that it wants around it; those that are there are lit.</summary>
[Authored]
public partial class AssistAbilityCardUI
{
    static readonly Color enableIconColor = Color.White, disableIconColor = Color.Parse("#50545F");

    public SceneObject rootObject, thumbnail;
    public BaseTextBox abilityName, abilityText;
    public List<Image> statueTypeList;

    public void SetVisible(bool isVisible) => rootObject.Active = isVisible;

    /// <param name="assist">Whose ability it is.</param>
    /// <param name="ability">With whether it is awake.</param>
    /// <param name="present">The types of all who assist the member.</param>
    /// <param name="icons">Of the types.</param>
    public void UpdateUI(StatueInfo assist, AssistAbility ability, AssistStatueTypeCount present, StatueMindIconUIController icons)
    {
        SetVisible(true);
        Thumbnails.ShowStatue(thumbnail, assist.statueId);
        abilityName.SetTextLabel(ability.assistAbilityInfo.AbilityName);
        abilityText.SetText(PickedTexts.TextOf(ability.assistAbilityInfo));
        UIUtil.SetTextColor(abilityText, ability.active ? enableIconColor : disableIconColor);
        var wanted = Wanted(assist, ability.assistAbilityInfo.abilityId).ToList();
        foreach (var (i, icon) in statueTypeList.Index())
        {
            icon.Object.Active = i < wanted.Count;
            if (i >= wanted.Count)
                continue;
            icon.Sprite = icons.GetIcon(wanted[i].type);
            icon.Color = present.GetTypeCount(wanted[i].type) >= wanted[i].number ? enableIconColor : disableIconColor;
        }
    }

    /// <summary>One for each assist that is asked for: the second of a type is lit only if there are two.</summary>
    public static IEnumerable<(StatueType type, int number)> Wanted(StatueInfo assist, string abilityId) =>
        from need in AssistAbilityConditionTableData.GetParameter(assist.statueId)
            .FirstOrDefault(condition => condition.assistAbilityId == abilityId)?.assistAbilityCondition ?? []
        from number in Enumerable.Range(1, need.count)
        select (need.statueType, number);
}
