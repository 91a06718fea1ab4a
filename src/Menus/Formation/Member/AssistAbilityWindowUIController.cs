/*
 * Open works out the abilities of the given assists, fills one card for each and hides the cards
 * left over. It also keeps the plain abilities in a field, from which the detail button shows them
 * in full; the button is wired once and reads the field at each tap, so it follows the latest
 * Open.
 */
using static Qov.AssistStatueAddParamCalculator;

namespace Qov;

/// <summary>The abilities that a member's assists bring, and which of them are awake.</summary>
public partial class AssistAbilityWindowUIController : Component
{
    [Authored] UIEventController uiEventController;
    [Authored] List<AssistAbilityCardUI> abilityCardList;
    [Authored] StatueMindIconUIController statueMindIconController;
    [Authored] SceneObject emptyAbilityPanel;
    [Authored] BaseImgButtonCallbackEvent assistDetailButton;

    List<AbilityInfo> shown = [];

    protected override void OnFirstFrame() => this.On(assistDetailButton, () => AssistAbilitySceneUIController.Show(shown));

    public void Open(IReadOnlyList<AssistStatueEquipInfo> assists)
    {
        var all = CreateAssistAbilityData(assists);
        // Goes assist by assist to keep the owner beside the ability. Take(1) stops a repeated
        // entry in the calculated list from giving one ability two cards.
        var brought = (from assist in assists
                       from ability in assist.assistAbilityList
                       from known in all.assistAbilityList.Where(known => known.assistAbilityInfo == ability).Take(1)
                       select (assist, known)).ToList();
        foreach (var (i, card) in abilityCardList.Index())
            if (i < brought.Count)
                card.UpdateUI(brought[i].assist, brought[i].known, all.typeCountData, statueMindIconController);
            else
                card.SetVisible(false);
        shown = brought.ConvertAll(static item => item.known.assistAbilityInfo);
        emptyAbilityPanel.Active = shown.Count == 0;
        assistDetailButton.Interactable(shown.Count > 0);
        uiEventController.Open();
    }
}
