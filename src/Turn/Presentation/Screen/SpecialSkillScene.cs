using System.Collections;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

/// <summary>
/// A special skill's own scene lies over the battle: everybody stands still and unseen until it is over. All changes within a blink.
/// </summary>
static class SpecialSkillScene
{
    public const string SceneName = "DTSpecialSkill";

    static Routine? running;

    /// <summary>From its beginning until somebody ends it.</summary>
    public static bool IsShown { get; private set; }

    /// <summary>One after the other: an end waits until the beginning is done.</summary>
    public static void Run(BaseBattleUIManager hud, BattleUISpSkillEventCommad command)
    {
        bool begins = command.controlType == BattleUISpSkillCutSceneControl.Begin;
        if (begins == IsShown)
            return;
        IsShown = begins;
        running = CommonUIManager.Instance.StartStepRoutine(begins ? Begin(hud, command) : End(hud, running));
    }

    /// <summary>The battle ends, whatever plays.</summary>
    public static void BreakOff()
    {
        running?.Stop();
        running = null;
        IsShown = false;
    }

    static IEnumerator Begin(BaseBattleUIManager hud, BattleUISpSkillEventCommad command)
    {
        Pause(true);
        yield return Wipe.Blink(into: true);
        if (hud.Exists())
            hud.SetShowMode(ShowMode.EraseAll);
        Show(AllCharaShowPush);
        BattleUIManager.Instance.Field.ShowSpSkillScene(true);
        GameSceneSetManager.Instance.AddScene(SceneName, () =>
            Scenes.FindObject(nameof(DTSpecialSkillSceneControl))?.Get<DTSpecialSkillSceneControl>()?.Play(command));
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(SceneName), "a special skill's scene");
        if (Scenes.FindObject(nameof(DTSpecialSkillSceneControl)) is null) // it couldn't be loaded: the fight goes on without it
            Run(hud, new() { controlType = BattleUISpSkillCutSceneControl.End });
        yield return Wipe.Blink(into: false);
    }

    static IEnumerator End(BaseBattleUIManager hud, Routine? beginning)
    {
        yield return beginning;
        yield return Wipe.Blink(into: true);
        GameSceneSetManager.Instance.DeleteSceneSet(SceneName);
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(SceneName), "a special skill's scene to go");
        Show(AllCharaShowPop);
        BattleUIManager.Instance.Field.ShowSpSkillScene(false);
        Pause(false);
        if (hud.Exists())
            hud.SetShowMode(BattleProxy.BattleManager is { IsPriorInputWait: true } ? ShowMode.ShowAll : ShowMode.SkillErase);
        yield return Wipe.Blink(into: false);
    }

    static void Pause(bool isPaused) =>
        BattleProxy.BattleManager?.Show(ExSpSkillCutScene, new SpSkillPauseCommand { pauseFlag = isPaused });

    static void Show(CharacterProxyEventType type) => BattleProxy.BattleManager?.Show(type, new CharacterShowCommand());
}
