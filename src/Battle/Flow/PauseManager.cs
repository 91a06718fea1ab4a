namespace Qov;

/// <summary>Why the battle stands still. Each part that must stop asks for the causes that concern it.</summary>
public class PauseManager : BaseSingleton<PauseManager>
{
    [Flags]
    public enum PauseType
    {
        None = 0, GamePause = 1, LoadPause = 2, BattleMenuPause = 4, BattleSpecialSkillPause = 8, BattleIntroducePause = 16,
        BattleScriptEventPause = 32, BattleEndPause = 64, BattleLoadPause = 128, BattleEventPause = 256,
    }

    PauseType pause;

    public bool IsPause => pause != PauseType.None;

    /// <summary>Whether any of these causes is set.</summary>
    public bool IsPauseType(PauseType pauseType) => (pause & pauseType) != 0 || pause == pauseType;

    public void RegistPauseType(PauseType pauseType) => pause |= pauseType;

    public void ReleasePauseType(PauseType pauseType) => pause &= ~pauseType;
}
