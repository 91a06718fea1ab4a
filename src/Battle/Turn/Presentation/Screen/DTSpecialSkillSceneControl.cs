namespace Qov.dtbattle;

/// <summary>
/// A special skill's own scene: the one who uses it fills the picture, with the skill's name. A new tap leaves it early; whichever
/// way it ends, the battle comes back.
/// </summary>
public partial class DTSpecialSkillSceneControl : Component
{
    [Authored(Plays = "In>End")] Animator animator;
    [Authored] SceneObject portrait;
    [Authored] BaseTextBox statueNameText, skillNameText;

    bool destroyMode;

    public void Play(BattleUISpSkillEventCommad command)
    {
        if (BattleProxy.BattleManager?.GetCharacter(command.handle) is not { Member: { } member } character)
        {
            ForceDispose();
            return;
        }
        statueNameText.SetTextLabel(member.statueInfo.name);
        skillNameText.SetTextLabel(character.GetSkillParameter(character.LastBattleButtonType)?.dtSkillData?.dtSkillName);
        Thumbnails.ShowStatue(portrait, member.statueInfo.statueId);
        animator.Speed = Math.Max(1, Clock.Scale);
        animator.SetTrigger("In");
    }

    protected override void OnFrame()
    {
        if (animator.Is("End") || (!TransitionUIController.IsWipeAnim && Input.Touches is [{ Phase: TouchPhase.Began }, ..]))
            ForceDispose();
    }

    void ForceDispose()
    {
        if (destroyMode)
            return;
        destroyMode = true;
        var end = new BattleUISpSkillEventCommad { controlType = BattleUISpSkillCutSceneControl.End };
        BattleProxy.SendEventToBattleUI(BattleUIEventType.ExSpSkillCutScene, end);
    }
}
