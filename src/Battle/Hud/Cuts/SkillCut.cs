using GwSystem.GwUI;

namespace Qov;

/// <summary>Says who uses a special skill, and what it is called; then it is over by itself.</summary>
public partial class SkillCut : Component
{
    [Authored(Plays = "In>End")] Animator animator;
    [Authored] SceneObject portrait;
    [Authored] BaseTextBox statueNameText, skillNameText;

    public bool IsOver => animator.Is("End");

    public void Play(string statueId, string statueName, string? skillName)
    {
        statueNameText.SetTextLabel(statueName);
        skillNameText.SetTextLabel(skillName);
        Thumbnails.ShowStatue(portrait, statueId);
        animator.Speed = Math.Max(1, Clock.Scale);
        animator.SetTrigger("In");
    }
}
