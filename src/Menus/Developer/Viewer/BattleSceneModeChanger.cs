using Qov;
using static Qov.BattleManager;

namespace Viewer;

/// <summary>Plays the scene of a special skill in a running battle, on and on if one likes, or takes the battle back out of it.</summary>
public partial class BattleSceneModeChanger : Component
{
    public enum Scene { Default, SpecialSkill }

    [Authored] public Scene scene = Scene.SpecialSkill;
    [Authored] public bool loopMode = true;

    bool modeChangeRequest;

    public void ChangeMode() => modeChangeRequest = true;

    protected override void OnFixedStep()
    {
        if (!modeChangeRequest)
            return;
        if (scene == Scene.Default)
        {
            BattleManager.Instance.ChangeMode(Mode.Battle);
            modeChangeRequest = false;
        }
        else if (BattleManager.Instance.mode == Mode.Battle && Scenes.Find("SpecialSkill") is null
            && TeamManager.Instance.GetControllerCharacter() is { } user)
        {
            BattleManager.Instance.ChangeMode(Mode.SpecialSkill, new(user, keepPreviousCamera: false));
            modeChangeRequest = loopMode;
        }
    }
}
