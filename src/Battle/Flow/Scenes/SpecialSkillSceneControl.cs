namespace Qov;

/// <summary>A special skill's own scene.</summary>
public partial class SpecialSkillSceneControl : Component
{
    public void Play(BattleManager.SpSkillScenePlayInfo spSkillInfo) => BattleManager.Instance.ChangeMode(BattleManager.Mode.Battle);
}
