/*
 * Leads the battle from one mode to another and holds the fight with pauses meanwhile. ChangeMode
 * switches at once, except into and out of a special skill, which runs in routines:
 * StartSpecialSkill waits for its turn and takes the mode, OpenSpecialSkill covers the screen and
 * loads the scene, CloseSpecialSkill removes it and lets the fight go on. isOpening and
 * returnsAfterOpening put off a wish to return that comes while the scene is still loading.
 */
using System.Collections;
using static Qov.PauseManager;

namespace Qov;

// What the battle is about to do. Each mode holds a cause to stand still, and keeps it until the fight goes on.
public partial class BattleManager
{
    const string SpecialSkillScene = "SpecialSkill", EventScene = "BattleEvent";

    /// <summary>Who uses a special skill, and whether a shot that plays now goes on behind it.</summary>
    public readonly record struct SpSkillScenePlayInfo(QovObject spSkillUseObject, bool keepPreviousCamera);

    /// <summary>
    /// Waits for the pause and not for the mode: the mode is Battle again as soon as the closing
    /// begins, but the pause lasts until the fighters are back.
    /// </summary>
    static readonly Wait specialSkillBefore = Wait.While(static () => PauseManager.Instance.IsPauseType(PauseType.BattleSpecialSkillPause),
        "the special skill before it");

    readonly Steps<SpSkillScenePlayInfo> specialSkillStart, specialSkillOpening;
    readonly IEnumerable specialSkillClosing;
    Routine? specialSkill;
    SpecialSkillSceneControl? specialSkillScene;

    /// <summary>The scene is still coming; whoever wants back meanwhile has to wait for it.</summary>
    bool isOpening, returnsAfterOpening;

    public BattleManager()
    {
        specialSkillStart = new(StartSpecialSkill);
        specialSkillOpening = new(OpenSpecialSkill);
        specialSkillClosing = CloseSpecialSkill();
    }

    public Mode mode { get; private set; }

    public void ChangeMode(Mode next, SpSkillScenePlayInfo spSkillInfo = default)
    {
        // The mode stays as it is for now, since another scene may still be playing.
        // StartSpecialSkill sets it when its turn has come.
        if (next == Mode.SpecialSkill)
        {
            CommonUIManager.Instance.StartStepRoutine(specialSkillStart.With(spSkillInfo));
            return;
        }
        var before = mode;
        // The way back takes several steps, and CloseSpecialSkill releases the pause at the end of
        // them, so nothing may be released here.
        if (next == Mode.Battle && before == Mode.SpecialSkill)
        {
            EndSpecialSkill();
            return;
        }
        mode = next;
        switch (next)
        {
            case Mode.Battle:
                // Modes may follow one another without a fight between them, and each adds its own
                // pause. They are released together here.
                PauseManager.Instance.ReleaseBattlePauses();
                GameSceneSetManager.Instance?.DeleteSceneSet(EventScene);
                break;
            case Mode.InIntroduce:
                PauseManager.Instance.RegistPauseType(PauseType.BattleIntroducePause);
                GameSceneSetManager.Instance.AddScene(EventScene);
                break;
            case Mode.InEvent:
                PauseManager.Instance.RegistPauseType(PauseType.BattleScriptEventPause);
                break;
            case Mode.InBattleEvent:
                PauseManager.Instance.RegistPauseType(PauseType.BattleEventPause);
                break;
            case Mode.EndBattle:
                PauseManager.Instance.RegistPauseType(PauseType.BattleEndPause);
                break;
            case Mode.Load:
                PauseManager.Instance.RegistPauseType(PauseType.BattleLoadPause);
                break;
        }
    }

    /// <summary>One after the other. Who is gone by then, or whose battle is over, has no scene any more.</summary>
    IEnumerable StartSpecialSkill(Given<SpSkillScenePlayInfo> given)
    {
        yield return specialSkillBefore;
        var info = given.Value;
        // Asked only after the wait, during which the user may have gone or the battle ended.
        if (mode != Mode.Battle || !info.spSkillUseObject.Exists() || !HasScene(info.spSkillUseObject))
            yield break;
        // No yield lies between the check and the pause, so of two skills that waited for the same
        // scene only one gets through.
        mode = Mode.SpecialSkill;
        isOpening = true;
        returnsAfterOpening = false;
        PauseManager.Instance.RegistPauseType(PauseType.BattleSpecialSkillPause);
        specialSkill = CommonUIManager.Instance.StartStepRoutine(specialSkillOpening.With(info));
    }

    /// <summary>The player's own, and bosses: a crowd would never let him fight.</summary>
    static bool HasScene(QovObject user) =>
        user is not CharacterObject { Side: CharacterSide.Enemy } enemy || enemy.IsCharacterAttribute(CharacterAttribute.Boss);

    IEnumerable OpenSpecialSkill(Given<SpSkillScenePlayInfo> given)
    {
        // The screen is covered first, so nobody sees the fighters vanish.
        yield return Wipe.Blink(into: true);
        ShowFighters(false);
        LoadSpecialSkill(given.Value);
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(SpecialSkillScene),
            "a special skill's scene");
        // Touches made while it was loading shall not act on the scene.
        TouchManager.Instance.Clear();
        // If it closes again at once, the screen stays covered and the scene doesn't flash up.
        if (specialSkillScene is not null && !returnsAfterOpening)
            yield return Wipe.Blink(into: false);
        // Has to come before EndSpecialSkill, which would otherwise only note the wish once more.
        // The wish is checked again below, since it may have come during the last wipe.
        isOpening = false;
        if (specialSkillScene is null || returnsAfterOpening)
            EndSpecialSkill();
        else
            PushEvent(BattleEventType.OnSpSkillSceneSkipEnable);
    }

    void LoadSpecialSkill(SpSkillScenePlayInfo info)
    {
        // If the loaded scene has no control this stays null, and OpenSpecialSkill closes it
        // again.
        specialSkillScene = null;
        ReadyFighters.PrepareCalled(info.spSkillUseObject as CharacterObject);
        GameSceneSetManager.Instance.AddScene(SpecialSkillScene, () =>
        {
            specialSkillScene = Scenes.FindObject(nameof(SpecialSkillSceneControl))?.Get<SpecialSkillSceneControl>();
            specialSkillScene?.Play(info);
        });
    }

    /// <summary>The ground stays: the scene is played on it.</summary>
    static void ShowFighters(bool show)
    {
        PauseManager.Instance.ActiveCharacterRoot(show);
        PauseManager.Instance.ActiveActionObjectRoot(show);
    }

    void EndSpecialSkill()
    {
        if (isOpening)
        {
            returnsAfterOpening = true;
            return;
        }
        mode = Mode.Battle;
        // A new enumerator begins at the first step, though the sequence is made only once.
        specialSkill = CommonUIManager.Instance.StartStepRoutine(specialSkillClosing.GetEnumerator());
    }

    IEnumerable CloseSpecialSkill()
    {
        // Before anything is taken down, so that nobody skips a scene that is already going.
        PushEvent(BattleEventType.OnSpSkillSceneSkipDisable);
        yield return Wipe.Blink(into: true);
        specialSkillScene = null;
        GameSceneSetManager.Instance.DeleteSceneSet(SpecialSkillScene);
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(SpecialSkillScene), "a special skill's scene to go");
        // The fighters are shown before the pause ends, so none of them acts unseen. With the
        // pause gone, the next waiting skill may start.
        ShowFighters(true);
        PauseManager.Instance.ReleasePauseType(PauseType.BattleSpecialSkillPause);
        yield return Wipe.Blink(into: false);
    }

    /// <summary>The battle ends, whatever plays.</summary>
    void BreakOffSpecialSkill()
    {
        specialSkill?.Stop();
        specialSkill = null;
        // Left true, it would make the next return wait for an opening that no longer runs.
        isOpening = false;
    }
}
