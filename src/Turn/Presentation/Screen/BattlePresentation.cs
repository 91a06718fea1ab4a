/*
 * Joins the two halves of what is shown of a battle behind one interface. Events of
 * BattleUIEventType go to the display through BattleUIManager, while those of
 * CharacterProxyEventType and nearly everything else go on to the figures object given at
 * construction. A few calls are answered here: the scene controller for the battle's mode, the
 * reversal music and the menu pause, which concerns both the game and the figures.
 */
using System.Numerics;

namespace Qov.dtbattle;

/// <summary>What the player sees of a battle: its display, and the figures on the field.</summary>
/// <param name="figures">Plays all that characters do.</param>
public sealed class BattlePresentation(IBattlePresentation figures) : IBattlePresentation
{
    /// <summary>Makes the figures of a battle. Without them it is played by panels and numbers alone.</summary>
    public static Func<BattleSceneBaseControllerData, IBattlePresentation?>? Figures { get; set; }

    /// <summary>
    /// Asked for at each use, so no reference to the manager is kept here.
    /// </summary>
    static BattleUIManager Display => BattleUIManager.Instance;

    public bool HasPlayer => true;

    /// <summary>
    /// A mode without a line of its own gets the ordinary controller.
    /// </summary>
    public BaseBattleSceneController CreateSceneController(BattleManager battle) => battle.BattleMode switch
    {
        BattleMode.PVP => new PVPBattleSceneController(battle),
        BattleMode.Raid => new RaidBattleSceneController(battle),
        _ => new BattleSceneController(battle),
    };

    /// <summary>
    /// The enum type of the first argument picks the overload, and with it the receiver.
    /// </summary>
    public void PushEvent(BattleUIEventType type, EventMessageData data) => Display.PushEvent(type, data);
    public void PushEvent(BattleUIEventType type, CustomEventMessageData command) => Display.PushEvent(type, command);
    /// <summary>
    /// Gives -1 while no display is there.
    /// </summary>
    public int GetPanelIndex(ObjectHandle handle) => Display.battleUIManager?.teams.GetIdxInTeamUI(handle) ?? -1;

    public void PlayReversalMusic() => GameSoundUtil.PlayBGM(GameConst.DtBattleReversalBGMCueID);

    /// <summary>
    /// The pause is registered under its own type, so each call with true needs one with false to
    /// release it. The figures are told separately in both cases.
    /// </summary>
    public void PauseForMenu(bool isPaused)
    {
        if (isPaused)
            PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
        else
            PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
        figures.PauseForMenu(isPaused);
    }

    public void PushEvent(CharacterProxyEventType type, EventMessageData data) => figures.PushEvent(type, data);
    public void PushEvent(CharacterProxyEventType type, CustomEventMessageData command) => figures.PushEvent(type, command);

    /// <summary>
    /// The answer is the figures' own; nothing about retiring is kept here.
    /// </summary>
    public bool IsWaitRetired => figures.IsWaitRetired;
    public void AddRetireDirect(ObjectHandle handle) => figures.AddRetireDirect(handle);
    public void OnHitsShown(BattleManager battle, Character actor) => figures.OnHitsShown(battle, actor);
    public void PlayFinishDeaths() => figures.PlayFinishDeaths();
    public void EndColorCorrection() => figures.EndColorCorrection();
    public void BeginTimeSkipMode(ObjectHandle handle, bool loopStart) => figures.BeginTimeSkipMode(handle, loopStart);
    public void EndTimeSkipMode(ObjectHandle handle, bool outPlay) => figures.EndTimeSkipMode(handle, outPlay);
    public void StartAssistCharacter(ObjectHandle handle, ObjectHandle assist) => figures.StartAssistCharacter(handle, assist);
    public void UpdateChargeCountEffect(ObjectHandle handle, int count, bool mask) => figures.UpdateChargeCountEffect(handle, count, mask);
    public void RefreshAbnormality(ObjectHandle handle) => figures.RefreshAbnormality(handle);
    public bool IsAbnormalityIdleAction(ObjectHandle handle) => figures.IsAbnormalityIdleAction(handle);
    public void Resurrect(ObjectHandle handle) => figures.Resurrect(handle);
    public void SetForcusCamera() => figures.SetForcusCamera();
    public (Vector3 Position, Quaternion Rotation) GetPlace(int area, bool isEnemySide, int frontNum, int index, bool isStart) =>
        figures.GetPlace(area, isEnemySide, frontNum, index, isStart);
    public (Vector3 Position, Quaternion Rotation) GetPose(ObjectHandle handle) => figures.GetPose(handle);
}
