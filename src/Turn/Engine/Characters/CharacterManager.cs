/*
 * Keeps the battle's characters in a table keyed by handle id and passes battle-wide steps on to
 * them. Some steps run over the table itself, others over the team manager's members, whose
 * handles are looked up here and passed over when no character answers to them. CreateCharacter
 * has to come before any step that should reach a character, because a lookup of an unknown handle
 * gives null, which ends as None, null or no action.
 */
namespace Qov.dtbattle;

/// <summary>Everybody who takes part in the battle, by handle.</summary>
public sealed class CharacterManager(BattleManager battle)
{
    /// <summary>What a row of wins against players gives.</summary>
    public sealed record CorrectionParameter(int pvpWinningStreakAtkRate = 0, int pvpWinningStreakDefRate = 0);

    readonly ListDictionary<int, Character> characterTable = new();

    public List<Character> All => characterTable.valueList;

    public Character? GetCharacter(ObjectHandle charaHandle) =>
        characterTable.TryGetValue(charaHandle.Id, out var character) ? character : null;

    /// <summary>Who is there already stays as he is.</summary>
    public Character CreateCharacter(ObjectHandle handle, CharacterSetup setup)
    {
        if (GetCharacter(handle) is { } character)
            return character;
        character = new(battle, handle, setup);
        // The character enters the table before its status is set up, so GetCharacter already
        // finds it by this handle while SetStatueInfo runs.
        characterTable.Add(handle.Id, character);
        character.Status.SetStatueInfo(setup);
        return character;
    }

    public void DisposeCharacter(ObjectHandle handle) => characterTable.Remove(handle.Id);

    public void StatusInitialize(bool isRestored)
    {
        foreach (var member in battle.teamManager.Members())
            GetCharacter(member.handle)?.StatusInitialize(isRestored);
    }

    public DTBattleButtonType GetAiPrediction(ObjectHandle handle) => GetCharacter(handle)?.GetAiPrediction() ?? DTBattleButtonType.None;

    public BattleCommandList? GetNextPlayCommand(ObjectHandle handle, ObjectHandle targetHandle, DTBattleButtonType inputButtonType)
    {
        // Every member's stored hit and critical roll is dropped before the command is made.
        // Otherwise CalcSkillResult would go on using the outcome of an earlier action against the
        // same target.
        foreach (var member in battle.teamManager.Members())
            GetCharacter(member.handle)?.Status.ClearCache();
        return GetCharacter(handle)?.OnTurnMain(inputButtonType, targetHandle);
    }

    public void StartReversalMode()
    {
        foreach (var character in All)
            character.StartReversalMode();
        // Comes after the loop, so that the effects are updated once every character has switched
        // to reversal mode.
        UpdateCharacterAffect();
    }

    public void UpdateCharacterAffect(bool updateBuff = true, bool updateAI = false,
        ReadOnlySpan<AffectCondition> targetConditionList = default)
    {
        foreach (var character in All)
        {
            character.UpdateCharacterAffect(updateBuff, targetConditionList);
            if (updateAI && battle.battleState != BattleState.Result)
                character.UpdateAiTable();
        }
    }

    /// <summary>Those who fell in the finishing stage stand there stunned until it ends.</summary>
    public void SetOverkillStun(bool enable)
    {
        foreach (var member in battle.teamManager.Members(TeamType.Enemy))
        {
            if (GetCharacter(member.handle) is not { } character)
                continue;
            // Only a member with OverkillDead timing gets the buff, and only while enabling. In
            // every other case it is erased, so calling again with either value does no harm to
            // the others.
            if (enable && member.TeamCharacterState.DeadTiming == DTBattleDeadTiming.OverkillDead)
                character.Affects.SetBuff(GameConst.DTOverkillBuffID.hash, new(default, 1, DTBuffSourceType.System));
            else
                character.Affects.EraceBuffId(GameConst.DTOverkillBuffID);
        }
    }

    public void EraceAllBuffChangeArea()
    {
        foreach (var member in battle.teamManager.Members(TeamType.Player))
            GetCharacter(member.handle)?.Affects.EraceBuffAreaChanged();
    }

    public bool IsAllDead(TeamType teamType)
    {
        // A member without a character does not count as living, so a team without members, or
        // without characters, is reported as all dead.
        foreach (var member in battle.teamManager.Members(teamType))
            if (GetCharacter(member.handle) is { IsDeadForActor: false })
                return false;
        return true;
    }

    public void UpdateDeadEraceAllBuff()
    {
        // A character whose Member is null is handled as an ordinary death, not as an overkill.
        // The living are sorted out by DeadEraceAllBuff itself.
        foreach (var character in All)
            character.Status.DeadEraceAllBuff(character.Member is { TeamCharacterState.DeadTiming: DTBattleDeadTiming.OverkillDead });
    }

    public void UpdateUIAfter()
    {
        foreach (var character in All)
            character.ChargeMask = false;
    }

    public void UpdateChargeCountEffect()
    {
        foreach (var character in All)
            character.UpdateChargeCountEffect();
    }

    public static BattleCharacterPlayCommandInfo CreateActionSetCommand(ObjectHandle charaHandle, HashString actionSetId,
        int actionSetEntryId, ObjectHandle targetHandle = default) =>
        new(CharacterProxyEventType.ActCharacter, new ActionSetCommand
        {
            handle = charaHandle,
            ActionSet = actionSetId,
            Entry = actionSetEntryId,
            targetHandle = targetHandle,
        });
}
