using System.Collections;

namespace Qov.dtbattle;

/// <summary>The way into the scene that a special skill plays in, and back to the battle.</summary>
static class SpecialSkillScene
{
    public const string SceneName = "DTSpecialSkill";

    /// <summary>From the way in to the way back.</summary>
    public static bool IsShown { get; private set; }

    public static IEnumerator Run(BattleUIManager display, BattleUISpSkillEventCommad command)
    {
        bool begins = command.controlType == BattleUISpSkillCutSceneControl.Begin;
        if (!begins && !IsShown)
            yield break;
        IsShown = begins;
        if (begins)
            Show(CharacterProxyEventType.ExSpSkillCutScene, new SpSkillPauseCommand { pauseFlag = true });
        display.Field.ShowSpSkillScene(begins);
        if (begins)
        {
            display.battleUIManager?.SetShowMode(ShowMode.EraseAll);
            Show(CharacterProxyEventType.AllCharaShowPush, new CharacterShowCommand());
            GameSceneSetManager.Instance.AddScene(SceneName, () => Scenes.FindObject(nameof(DTSpecialSkillSceneControl))?.Get<DTSpecialSkillSceneControl>()?.Play(command));
            yield return Wait.Until(() => GameSceneSetManager.Instance.IsEndLoadSceneAsync(SceneName), "a special skill's scene");
        }
        else
        {
            GameSceneSetManager.Instance.DeleteSceneSet(SceneName);
            yield return Wait.While(() => GameSceneSetManager.Instance.HasSceneSet(SceneName), "a special skill's scene to go");
            Show(CharacterProxyEventType.AllCharaShowPop, new CharacterShowCommand());
            Show(CharacterProxyEventType.ExSpSkillCutScene, new SpSkillPauseCommand());
            display.battleUIManager?.SetShowMode(ShowMode.SkillErase);
        }
    }

    static void Show(CharacterProxyEventType type, BattleCharacterBaseCommand command) => BattleProxy.SendEventToCharacterProxy(type, command);
}
