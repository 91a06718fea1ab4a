using System.Numerics;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Says who uses a special skill, and what it is called; then it is over by itself.</summary>
public partial class SkillCut : Component
{
    /// <summary>Where others stand in the scene, as the one sees it who uses the skill: the figure that fights beside him, and a guest.
    /// </summary>
    public static readonly Vector3 PairPlace = new(0.9f, 0, -0.9f), GuestPlace = new(-0.9f, 0, -0.9f);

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
