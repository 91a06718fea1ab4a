using Qov.dtbattle;

namespace Qov;

/// <summary>Goes into the scene of a special skill, or back into the fight.</summary>
public partial class DoChangeBattleSceneMode : InstantAction
{
    /// <summary>Of the modes of a battle those two between which a figure can lead.</summary>
    public enum Mode { Battle = 1, SpecialSkill }

    [Authored] public Mode mode = Mode.Battle;

    public virtual bool IsKeepCameraSetting => false;
    public virtual DTSkillCutSceneType SceneType => DTSkillCutSceneType.SKILL_CUTSCENE;
}

/// <summary>With the camera as it is.</summary>
public sealed partial class DoChangeBattleSceneModeCameraKeep : DoChangeBattleSceneMode
{
    public override bool IsKeepCameraSetting => true;
}

/// <summary>Into a certain scene.</summary>
public sealed partial class DoChangeBattleSceneModeSetScene : DoChangeBattleSceneMode
{
    [Authored] public DTSkillCutSceneType CutSceneType = DTSkillCutSceneType.SKILL_CUTSCENE;

    public override DTSkillCutSceneType SceneType => CutSceneType;
}
