using System.Collections;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

/// <summary>
/// A special skill's own scene lies over the battle: everybody stands still and unseen until it is over. All changes within a blink.
/// </summary>
static class SpecialSkillScene
{
    public const string SceneName = "DTSpecialSkill";

    static readonly IEnumerable beginning = Begin(), ending = End();
    static readonly Wait sceneComes =
        Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(SceneName), "a special skill's scene");
    static readonly Wait sceneGoes =
        Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(SceneName), "a special skill's scene to go");
    static readonly SpSkillPauseCommand pause = new();

    /// <summary>Over which display it lies, and what it shows.</summary>
    static BaseBattleUIManager? hud;

    static readonly BattleUISpSkillEventCommad shown = new();

    static Routine running, begun;

    /// <summary>From its beginning until somebody ends it.</summary>
    public static bool IsShown { get; private set; }

    /// <summary>One after the other: an end waits until the beginning is done.</summary>
    public static void Run(BaseBattleUIManager display, BattleUISpSkillEventCommad command)
    {
        bool begins = command.controlType == BattleUISpSkillCutSceneControl.Begin;
        if (begins == IsShown)
            return;
        IsShown = begins;
        hud = display;
        if (begins)
        {
            shown.handle = command.handle;
            shown.keepPreviousCamera = command.keepPreviousCamera;
            shown.cutSceneType = command.cutSceneType;
        }
        running = CommonUIManager.Instance.StartStepRoutine((begins ? beginning : ending).GetEnumerator()) ?? default;
        if (begins)
            begun = running;
    }

    /// <summary>The battle ends, whatever plays.</summary>
    public static void BreakOff()
    {
        running.Stop();
        hud = null;
        IsShown = false;
    }

    static IEnumerable Begin()
    {
        Pause(true);
        yield return Wipe.Blink(into: true);
        if (hud.Exists())
            hud.SetShowMode(ShowMode.EraseAll);
        Show(AllCharaShowPush);
        BattleUIManager.Instance.Field.ShowSpSkillScene(true);
        GameSceneSetManager.Instance.AddScene(SceneName, static () =>
            Scenes.FindObject(nameof(DTSpecialSkillSceneControl))?.Get<DTSpecialSkillSceneControl>()?.Play(shown));
        yield return sceneComes;
        if (Scenes.FindObject(nameof(DTSpecialSkillSceneControl)) is null) // it couldn't be loaded: the fight goes on without it
            Run(hud!, new() { controlType = BattleUISpSkillCutSceneControl.End });
        yield return Wipe.Blink(into: false);
    }

    static IEnumerable End()
    {
        yield return begun.End;
        yield return Wipe.Blink(into: true);
        GameSceneSetManager.Instance.DeleteSceneSet(SceneName);
        yield return sceneGoes;
        Show(AllCharaShowPop);
        BattleUIManager.Instance.Field.ShowSpSkillScene(false);
        Pause(false);
        if (hud.Exists())
            hud.SetShowMode(BattleProxy.BattleManager is { IsPriorInputWait: true } ? ShowMode.ShowAll : ShowMode.SkillErase);
        yield return Wipe.Blink(into: false);
    }

    static void Pause(bool isPaused)
    {
        pause.pauseFlag = isPaused;
        BattleProxy.BattleManager?.Show(ExSpSkillCutScene, pause);
    }

    static void Show(CharacterProxyEventType type) => BattleProxy.BattleManager?.Show(type, default, show: false);
}
