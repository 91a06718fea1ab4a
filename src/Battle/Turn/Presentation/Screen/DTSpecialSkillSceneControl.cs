namespace Qov.dtbattle;

/// <summary>
/// A special skill's own scene: the one who uses it fills the picture, with the skill's name. A new tap leaves it early; whichever
/// way it ends, the battle comes back.
/// </summary>
public partial class DTSpecialSkillSceneControl : Component
{
    [Authored] SkillCut cut;

    bool destroyMode;

    public void Play(BattleUISpSkillEventCommad command)
    {
        if (BattleProxy.BattleManager?.GetCharacter(command.handle) is not { Member: { } member } character)
        {
            ForceDispose();
            return;
        }
        string? skill = character.GetSkillParameter(character.LastBattleButtonType)?.dtSkillData?.dtSkillName;
        cut.Play(member.statueInfo.statueId, member.statueInfo.name, skill);
    }

    protected override void OnFrame()
    {
        if (cut.IsOver || (!TransitionUIController.IsWipeAnim && Input.Touches is [{ Phase: TouchPhase.Began }, ..]))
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
