/*
 * Fills the confirmation window from one evolution reply and opens it: the requirements come from
 * the statue as it is now, the two pictures and names from before and after.
 */
namespace Qov;

/// <summary>The question before an evolution: who becomes whom, and what it takes.</summary>
public partial class EvolutionConditionWindowController : Component
{
    [Authored] EvolutionConditionUIController uiController;
    [Authored] UIEventController uiEvent;
    [Authored] Animator animator;
    [Authored] SceneObject beforeImage, afterImage;
    [Authored] BaseTextBox beforeNameText, afterNameText;

    /// <summary>What stays as it is, and what doesn't.</summary>
    [Authored] BaseTextBox noteText;

    public void OpenWindow(StatueEvolutionInfoResponse evolution)
    {
        uiController.UpdateUI(evolution.prevBaseStatueInfo);
        Show(evolution.prevBaseStatueInfo, beforeImage, beforeNameText);
        Show(evolution.afterEvolutionStatueInfo, afterImage, afterNameText);
        // The unique ids decide: if the base statue afterwards has another id than the one before,
        // the note speaks of joining, otherwise of keeping. A missing afterBaseStatueInfo also
        // counts as another id, unless the one before is missing too.
        bool isJoined = evolution.afterBaseStatueInfo?.statueuId != evolution.prevBaseStatueInfo?.statueuId;
        noteText.SetTextLabel(isJoined ? "Evolution_Joins" : "Evolution_Keeps");
        animator.ResetTriggers();
        uiEvent.Open();
    }

    static void Show(BaseStatueInfo? statue, SceneObject image, BaseTextBox name)
    {
        Thumbnails.ShowStatue(image, statue?.statueId);
        name.SetTextLabel(statue?.name);
    }
}
