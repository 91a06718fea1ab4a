using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// Those who show the battle. The battle is computed without them; each member has an answer for one that nobody watches,
/// which is then played out at once.
/// </summary>
public interface IBattlePresentation
{
    /// <summary>Somebody is there to choose the player's commands. Without him the AI does.</summary>
    bool HasPlayer => false;

    /// <summary>Leads from area to area. This one only does what the rules need.</summary>
    BaseBattleSceneController CreateSceneController(BattleManager battle) => new(battle);

    void PushEvent(CharacterProxyEventType type, EventMessageData data) { }

    /// <summary>Whoever takes the command marks it as complete, at once or frames later: the battle waits for it without end.</summary>
    void PushEvent(CharacterProxyEventType type, CustomEventMessageData command) => command.IsEventComplete = true;

    void PushEvent(BattleUIEventType type, EventMessageData data) { }
    void PushEvent(BattleUIEventType type, CustomEventMessageData command) => command.IsEventComplete = true;

    /// <summary>Somebody who fell has not yet left the field.</summary>
    bool IsWaitRetired => false;

    /// <summary>Lets a defeated character leave now that time goes on.</summary>
    void AddRetireDirect(ObjectHandle handle) { }

    /// <summary>
    /// The hits of a turn have been shown. Whoever shows them has meanwhile begun the stages of the reversal that waited for them,
    /// and turned time back where a skill does; here that happens at once.
    /// </summary>
    void OnHitsShown(BattleManager battle, Character actor)
    {
        if ((actor.UniqueAttribute & DTTurnMainUniqueAttribute.Calmivor) != 0)
        {
            battle.SendEvent(BattleProxyEventType.Calmivorn);
            battle.SendEvent(BattleProxyEventType.CalmivornEnd);
        }
        var reversal = battle.reversalManager;
        if (reversal.OverKillReservation)
            reversal.StartOverKill(hide: true);
        if (!reversal.IsOverKillEnd())
            return;
        reversal.StartFinish(FinishType.FinishA, default);
        reversal.EndFinish();
    }

    void PlayFinishDeaths() { }
    void EndColorCorrection() { }
    void BeginTimeSkipMode(ObjectHandle handle, bool loopStart) { }
    void EndTimeSkipMode(ObjectHandle handle, bool outPlay) { }
    void StartAssistCharacter(ObjectHandle handle, ObjectHandle assist) { }
    void UpdateChargeCountEffect(ObjectHandle handle, int count, bool mask) { }
    void RefreshAbnormality(ObjectHandle handle) { }
    bool IsAbnormalityIdleAction(ObjectHandle handle) => false;

    /// <summary>Gets up again after the player has paid for going on.</summary>
    void Resurrect(ObjectHandle handle) { }

    void SetForcusCamera() { }

    /// <summary>Where the one at this place of a row stands, or where he stands as the area begins.</summary>
    (Vector3 Position, Quaternion Rotation) GetPlace(int area, bool isEnemySide, int frontNum, int index, bool isStart) =>
        (default, Quaternion.Identity);

    (Vector3 Position, Quaternion Rotation) GetPose(ObjectHandle handle) => (default, Quaternion.Identity);

    /// <summary>The character's panel; -1 for none.</summary>
    int GetPanelIndex(ObjectHandle handle) => -1;

    void PlayReversalMusic() { }
    void PauseForMenu(bool isPaused) { }
}

/// <summary>Nobody watches.</summary>
public sealed class NoPresentation : IBattlePresentation;
