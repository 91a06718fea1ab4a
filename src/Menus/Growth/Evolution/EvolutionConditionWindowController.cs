namespace Qov;

/// <summary>The question before an evolution: who becomes whom, and what it takes.</summary>
public partial class EvolutionConditionWindowController : Component
{
    [Authored] EvolutionConditionUIController uiController;
    [Authored] UIEventController uiEvent;
    [Authored] Animator animator;
    [Authored] SceneObject beforeImage, afterImage;
    [Authored] BaseTextBox beforeNameText, afterNameText;

    public void OpenWindow(StatueEvolutionInfoResponse evolution)
    {
        uiController.UpdateUI(evolution.prevBaseStatueInfo);
        Show(evolution.prevBaseStatueInfo, beforeImage, beforeNameText);
        Show(evolution.afterEvolutionStatueInfo, afterImage, afterNameText);
        animator.ResetTriggers();
        uiEvent.Open();
    }

    static void Show(BaseStatueInfo? statue, SceneObject image, BaseTextBox name)
    {
        Thumbnails.ShowStatue(image, statue?.statueId);
        name.SetTextLabel(statue?.name);
    }
}
