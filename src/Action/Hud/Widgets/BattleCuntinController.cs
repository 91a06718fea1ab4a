using GwSystem.GwUI;

namespace Qov;

/// <summary>Names what the one in play has just begun, beside his face. The fight goes on behind it.</summary>
public partial class BattleCuntinController : Component
{
    [Authored(Plays = "In>Open>Wait")] Animator animator;
    [Authored] SceneObject cutinImage;
    [Authored] BaseTextBox skillNameText;

    string shownStatue = "";

    /// <param name="nameLabel">Of a skill, or of the rush.</param>
    public void StartCutin(CharacterObject character, string nameLabel)
    {
        if (!SaveDataManager.Instance.systemSettings.EnableSpecialCutin || nameLabel == "")
            return;
        if (character.Status is not CharacterStatus status)
            return;
        if (status.param.statueId != shownStatue)
            Thumbnails.ShowStatue(cutinImage, shownStatue = status.param.statueId);
        skillNameText.SetTextLabel(nameLabel);
        animator.SetTrigger("In");
    }
}
