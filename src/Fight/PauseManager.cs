using GwSystem.GwSound;

namespace Qov;

/// <summary>
/// Why the battle stands still. Each part that must stop asks for the causes that concern it. Sounds, touches and the HUD follow a cause
/// at once.
/// </summary>
public partial class PauseManager : BaseSingleton<PauseManager>
{
    [Flags]
    public enum PauseType
    {
        None = 0, GamePause = 1, LoadPause = 2, BattleMenuPause = 4, BattleSpecialSkillPause = 8, BattleIntroducePause = 16,
        BattleScriptEventPause = 32, BattleEndPause = 64, BattleLoadPause = 128, BattleEventPause = 256,

        /// <summary>Time stops, combos and the rush mode don't run down while any of these is set.</summary>
        BattleStandstill = BattleMenuPause | BattleSpecialSkillPause | BattleIntroducePause | BattleScriptEventPause | BattleEndPause
            | BattleLoadPause,
    }

    PauseType pause;

    /// <summary>All that are set, for those who watch.</summary>
    public PauseType Causes => pause;

    public bool IsPause => pause != PauseType.None;

    /// <summary>Nobody hears the player: any cause is enough.</summary>
    public bool IsPadPause => IsPause;

    /// <summary>Whether any of these causes is set.</summary>
    public bool IsPauseType(PauseType pauseType) => (pause & pauseType) != 0 || pause == pauseType;

    /// <summary>Several at once are only set, without what one of them would do.</summary>
    public void RegistPauseType(PauseType pauseType)
    {
        pause |= pauseType;
        Apply(pauseType, isSet: true);
    }

    /// <summary>What a cause has stopped goes on, also if it wasn't set.</summary>
    public void ReleasePauseType(PauseType pauseType)
    {
        pause &= ~pauseType;
        Apply(pauseType, isSet: false);
    }

    /// <summary>All but the menu's: the fight goes on.</summary>
    public void ReleaseBattlePauses()
    {
        for (var cause = PauseType.BattleSpecialSkillPause; cause <= PauseType.BattleEventPause; cause = (PauseType)((int)cause << 1))
            if (IsPauseType(cause))
                ReleasePauseType(cause);
    }

    static void Apply(PauseType cause, bool isSet)
    {
        switch (cause)
        {
            case PauseType.GamePause:
                TimeManager.TimeScale = isSet ? 0 : 1;
                TimeManager.Instance.CountGameTime = !isSet;
                break;
            case PauseType.LoadPause when !isSet:
                TouchManager.Instance.Enable();
                break;
            case PauseType.BattleMenuPause:
                if (isSet)
                    SoundPlayerManager.Instance.Pause(GameConst.SoundCategoryNamePauseStop);
                else
                    SoundPlayerManager.Instance.Resume(GameConst.SoundCategoryNamePauseStop);
                LetPlay(!isSet);
                break;
            case PauseType.BattleSpecialSkillPause:
                TimeManager.Instance.CountGameTime = !isSet;
                if (isSet)
                    TouchManager.Instance.Disable();
                else
                    TouchManager.Instance.Enable();
                ShowHud(!isSet);
                break;
            case PauseType.BattleIntroducePause or PauseType.BattleScriptEventPause or PauseType.BattleEndPause or PauseType.BattleLoadPause
                or PauseType.BattleEventPause:
                ShowHud(!isSet);
                break;
        }
    }

    static void ShowHud(bool show) => CommonUIManager.Instance.PushEvent(show ? UIEventType.BattleUION : UIEventType.BattleUIOFF);

    /// <summary>In a fight the player uses several fingers, and no touch leaves a mark.</summary>
    public static void LetPlay(bool plays)
    {
        TouchEffectUIController.messageManager.PushEvent(
            plays ? TouchEffectUIController.MessageType.UIOff : TouchEffectUIController.MessageType.UIOn, 0);
        if (plays)
            TouchManager.EnableMultiTouch();
        else
            TouchManager.DisableMultiTouch();
    }
}
