using Qov.dtbattle;

namespace Qov;

/// <summary>Goes into the scene of a special skill, or back into the fight.</summary>
public partial class DoChangeBattleSceneMode : InstantAction
{
    [Authored] public Qov.BattleManager.Mode mode = Qov.BattleManager.Mode.Battle;

    protected virtual bool IsKeepCameraSetting => false;
    protected virtual DTSkillCutSceneType SceneType => DTSkillCutSceneType.SKILL_CUTSCENE;

    protected override void Enter(Qov.CharacterObject character)
    {
        var battle = Qov.BattleManager.Instance;
        if (mode == Qov.BattleManager.Mode.SpecialSkill)
        {
            if (battle.mode is Qov.BattleManager.Mode.Battle or Qov.BattleManager.Mode.SpecialSkill)
                battle.ChangeMode(mode, new(MainCharacter ?? character, IsKeepCameraSetting));
        }
        else if (mode == Qov.BattleManager.Mode.Battle && !SpecialSkillSceneControl.IsLeaving)
            battle.ChangeMode(mode);
    }

    protected override void Enter(CharacterProxy proxy) =>
        BattleProxy.SendEventToBattleUI(BattleUIEventType.ExSpSkillCutScene, mode == Qov.BattleManager.Mode.SpecialSkill
            ? new BattleUISpSkillEventCommad { handle = proxy.Handle, keepPreviousCamera = IsKeepCameraSetting, cutSceneType = SceneType }
            : new BattleUISpSkillEventCommad { controlType = BattleUISpSkillCutSceneControl.End });
}

/// <summary>With the camera as it is.</summary>
public sealed partial class DoChangeBattleSceneModeCameraKeep : DoChangeBattleSceneMode
{
    protected override bool IsKeepCameraSetting => true;
}

/// <summary>Into a certain scene.</summary>
public sealed partial class DoChangeBattleSceneModeSetScene : DoChangeBattleSceneMode
{
    [Authored] public DTSkillCutSceneType CutSceneType = DTSkillCutSceneType.SKILL_CUTSCENE;

    protected override DTSkillCutSceneType SceneType => CutSceneType;
}
