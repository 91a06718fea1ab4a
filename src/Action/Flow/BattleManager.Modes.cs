using System.Collections;
using static Qov.PauseManager;

namespace Qov;

// What the battle is about to do. Each mode holds a cause to stand still, and keeps it until the fight goes on.
public partial class BattleManager
{
    const string SpecialSkillScene = "SpecialSkill", EventScene = "BattleEvent";

    /// <summary>Who uses a special skill, and whether a shot that plays now goes on behind it.</summary>
    public readonly record struct SpSkillScenePlayInfo(QovObject spSkillUseObject, bool keepPreviousCamera);

    Routine? specialSkill;

    /// <summary>The scene is still coming; whoever wants back meanwhile has to wait for it.</summary>
    bool isOpening, returnsAfterOpening;

    public Mode mode { get; private set; }

    public void ChangeMode(Mode next, SpSkillScenePlayInfo spSkillInfo = default)
    {
        if (next == Mode.SpecialSkill)
        {
            CommonUIManager.Instance.StartStepRoutine(StartSpecialSkill(spSkillInfo));
            return;
        }
        var before = mode;
        if (next == Mode.Battle && before == Mode.SpecialSkill)
        {
            EndSpecialSkill();
            return;
        }
        mode = next;
        switch (next)
        {
            case Mode.Battle:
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
    IEnumerator StartSpecialSkill(SpSkillScenePlayInfo info)
    {
        yield return Wait.While(static () => PauseManager.Instance.IsPauseType(PauseType.BattleSpecialSkillPause),
            "the special skill before it");
        if (mode != Mode.Battle || !info.spSkillUseObject.Exists() || !HasScene(info.spSkillUseObject))
            yield break;
        mode = Mode.SpecialSkill;
        isOpening = true;
        returnsAfterOpening = false;
        PauseManager.Instance.RegistPauseType(PauseType.BattleSpecialSkillPause);
        specialSkill = CommonUIManager.Instance.StartStepRoutine(OpenSpecialSkill(info));
    }

    /// <summary>The player's own, and bosses: a crowd would never let him fight.</summary>
    static bool HasScene(QovObject user) =>
        user is not CharacterObject { Side: CharacterSide.Enemy } enemy || enemy.IsCharacterAttribute(CharacterAttribute.Boss);

    IEnumerator OpenSpecialSkill(SpSkillScenePlayInfo info)
    {
        yield return Wipe.Blink(into: true);
        ShowFighters(false);
        SpecialSkillSceneControl? control = null;
        GameSceneSetManager.Instance.AddScene(SpecialSkillScene, () =>
        {
            control = Scenes.FindObject(nameof(SpecialSkillSceneControl))?.Get<SpecialSkillSceneControl>();
            control?.Play(info);
        });
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(SpecialSkillScene),
            "a special skill's scene");
        TouchManager.Instance.Clear();
        if (control is not null && !returnsAfterOpening)
            yield return Wipe.Blink(into: false);
        isOpening = false;
        if (control is null || returnsAfterOpening)
            EndSpecialSkill();
        else
            PushEvent(BattleEventType.OnSpSkillSceneSkipEnable);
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
        specialSkill = CommonUIManager.Instance.StartStepRoutine(CloseSpecialSkill());
    }

    IEnumerator CloseSpecialSkill()
    {
        PushEvent(BattleEventType.OnSpSkillSceneSkipDisable);
        yield return Wipe.Blink(into: true);
        GameSceneSetManager.Instance.DeleteSceneSet(SpecialSkillScene);
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(SpecialSkillScene), "a special skill's scene to go");
        ShowFighters(true);
        PauseManager.Instance.ReleasePauseType(PauseType.BattleSpecialSkillPause);
        yield return Wipe.Blink(into: false);
    }

    /// <summary>The battle ends, whatever plays.</summary>
    void BreakOffSpecialSkill()
    {
        specialSkill?.Stop();
        specialSkill = null;
        isOpening = false;
    }
}
