/*
 * Decides which skill a unit uses on its turn, and on whom. UpdateAITable picks the current table
 * of turns by its conditions and notes a change; DoThink then finds the turn in that table, draws
 * one of the usable actions, and draws a target by the weights from AiConditionCheck. AiMemory
 * carries the table and the start of its count between turns, so UpdateAITable has to run before
 * the DoThink that is to follow its choice.
 */
using Qov.dtbattle.AI;

namespace Qov.dtbattle;

/// <summary>What the AI remembers. Saved with the battle.</summary>
public record struct AiInternalMemory
{
    public int tableNo { get; set; }
    public int prevTableNo { get; set; }
    /// <summary>
    /// UpdateAITable sets it and a DoThink that is no prediction clears it, so a change waits until
    /// a real turn has used it.
    /// </summary>
    public bool changeTable { get; set; }

    /// <summary>The turn from which the table's turns are counted.</summary>
    public int resetTurnNum { get; set; }
    public int chargeCount { get; set; }
    public bool chargeMask { get; set; }

    public void Clear() => tableNo = prevTableNo = resetTurnNum = 0;
}

/// <param name="Valid">False when the AI found nothing to do.</param>
/// <param name="ChargeCount">Turns until the next big one; -1 when nobody knows.</param>
public readonly record struct AiResult(bool Valid, DTBattleButtonType Button, ObjectHandle Target, int ChargeCount, bool ChargeMask)
{
    public static readonly AiResult None = new(false, DTBattleButtonType.Cancel, default, 0, false);
}

/// <summary>Chooses a character's skill and target by his tables.</summary>
public sealed class CharacterAiObserver(Character myself, AiData? aiData)
{
    /// <summary>
    /// DoThink uses this list twice, for the weights of the actions and then of the targets, so the
    /// action must be chosen before the second Clear.
    /// </summary>
    readonly List<int> table = new(20);

    /// <summary>
    /// Has to stay a field: on a property, Clear would empty a copy of the struct and change
    /// nothing here.
    /// </summary>
    public AiInternalMemory AiMemory;

    /// <summary>
    /// A table without turns counts as none, since GetTurn would divide by zero.
    /// </summary>
    AiData.BehaviourTable? Current => aiData?.Table.ElementAtOrDefault(AiMemory.tableNo) is { TurnTable.Count: > 0 } found ? found : null;

    public void Clear() => AiMemory.Clear();

    /// <param name="predict">A look ahead: the memory stays as it is.</param>
    public AiResult DoThink(int turnNum, bool predict)
    {
        var battle = myself.battle;
        if (Current is not { } current || turnNum < 0
            || battle.Blackboard.GetMyTeamList(myself.Handle) is not { } myTeam
                || battle.Blackboard.GetOpposeTeamList(myself.Handle) is not { } enemyTeam)
            return AiResult.None;
        int reset = ResetTurn(current, turnNum);
        int count = GetChargeCount(current, turnNum - reset, 0, out bool mask);
        if (!predict)
        {
            AiMemory.resetTurnNum = reset;
            AiMemory.changeTable = false;
            AiMemory.chargeCount = count;
            AiMemory.chargeMask = mask;
        }

        // In a table of 3 turns counted from turn 5, turn 9 asks for GetTurn(4), which is the
        // second turn.
        var actions = current.GetTurn(turnNum - reset).ActionTable;
        table.Clear();
        foreach (var action in actions)
            table.Add(action.Weight >= 1 && IsAvailable(action.Attack, myTeam) ? action.Weight : 0);
        int choice = 0;
        // This also holds for a turn without actions; FindLastResort then gives -1 and the result
        // is None.
        if (table.TrueForAll(static weight => weight == 0))
            choice = FindLastResort(actions);
        else if (table.Count > 1)
            choice = Lottery(battle, table);
        if (choice < 0)
            return AiResult.None;

        var button = actions[choice].Attack;
        var candidates = myself.GetSkillParameter(button) is { EffectsSelf: true } ? myTeam : enemyTeam;
        table.Clear();
        AiConditionCheck.GetCoefficientTarget(table, actions[choice].ConditionId, myself, candidates, button);
        // With no weights, or just one, nothing is drawn: the first valid candidate is taken, or
        // index 0 if there is none. The check of the range below catches an empty list.
        int target = table.Count > 1 ? Lottery(battle, table) : Math.Max(candidates.FindIndex(AiConditionCheck.CheckValid), 0);
        return target < 0 || target >= candidates.Count ? AiResult.None : new(true, button, candidates[target].Handle, count, mask);
    }

    int FindLastResort(List<actionData> actions)
    {
        // IsAvailable isn't asked, so a last resort may heal even while nobody is hurt.
        for (int i = 0; i < actions.Count; i++)
            if (actions[i].Weight < 1 && myself.CanUseSkill(actions[i].Attack, true, true))
                return i;
        return -1;
    }

    /// <summary>
    /// At turn 9, with a count from turn 4, a new table is entered at its turn 0 with ChargeReset
    /// and at turn 5 without. Nothing is stored here, so predictions can call it too.
    /// </summary>
    int ResetTurn(AiData.BehaviourTable current, int turnNum) =>
        AiMemory.changeTable && current.ChargeReset ? turnNum : AiMemory.resetTurnNum;

    /// <summary>Usable, and no healing while nobody is hurt.</summary>
    bool IsAvailable(DTBattleButtonType button, List<Character> myTeam)
    {
        if (myself.GetSkillParameter(button) is not { Valid: true } skill || !myself.CanUseSkill(button, true, true))
            return false;
        // The second effect is looked at when the main one doesn't heal, so an attack that also
        // heals is held back too while nobody is hurt.
        var heal = skill.MainCategory is { ProcessType: DTSkillProcessType.HEAL } ? skill.MainCategory : skill.SubCategory;
        return heal is not { ProcessType: DTSkillProcessType.HEAL } || IsAnyHurt(myTeam, heal.TargetType);
    }

    bool IsAnyHurt(List<Character> myTeam, DTSkillTargetType among)
    {
        foreach (var member in myTeam)
            if (member is { IsFront: true, IsDead: false, Status.LeftHpRate: < 1 } && among switch
            {
                DTSkillTargetType.TEAM or DTSkillTargetType.TEAM_ALL or DTSkillTargetType.ALL => true,
                DTSkillTargetType.TEAM_MINE => member == myself,
                DTSkillTargetType.TEAM_OTHER or DTSkillTargetType.TEAM_OTHER_ALL => member != myself,
                _ => false,
            })
                return true;
        return false;
    }

    /// <summary>Draws an index by its weight; -1 when all are 0. The first that has one gets one chance more than its weight.</summary>
    public static int Lottery(BattleManager battle, List<int> weights)
    {
        int sum = weights.Sum();
        if (sum == 0)
            return -1;
        // With weights 50 and 100 a draw up to 50 takes the first; 51 leaves 1 after the
        // subtraction and takes the second.
        int draw = battle.GetRandomInteger(0, sum);
        for (int i = 0; i < weights.Count; i++)
        {
            // Without this a draw of 0 would pick an entry that has no weight.
            if (weights[i] == 0)
                continue;
            if (weights[i] >= draw)
                return i;
            draw -= weights[i];
        }
        return -1;
    }

    /// <summary>The turns until the next that is marked; a masked one before it keeps the secret.</summary>
    static int GetChargeCount(AiData.BehaviourTable table, int startTurn, int lookAhead, out bool mask)
    {
        mask = false;
        int count = 0;
        // The turns skipped by lookAhead are added to the range so that a full circle is still
        // counted after them. NONE, NONE, ON gives 2, and 1 with a lookAhead of 1; a masked turn
        // ends the search even among the skipped ones.
        for (int k = 0; k < table.TurnTable.Count + lookAhead; k++)
        {
            var flag = table.GetTurn(startTurn + k).ChargeFlag;
            mask = flag == AI_CHARGE_FLAG.MASK;
            if (mask)
                return -1;
            if (k < lookAhead)
                continue;
            if (flag == AI_CHARGE_FLAG.ON)
                return count;
            count++;
        }
        return -1;
    }

    public int GetChargeCountPrediction(int localTurn, int addTurn, out bool chargeMask)
    {
        chargeMask = false;
        return addTurn < 0 || Current is not { } current ? -1 : GetChargeCount(current, localTurn - ResetTurn(current, localTurn), addTurn,
            out chargeMask);
    }

    /// <summary>Goes over to the last table whose condition holds.</summary>
    public void UpdateAITable()
    {
        if (aiData is null)
            return;
        AiMemory.prevTableNo = AiMemory.tableNo;
        int next = aiData.Table.Count - 1;
        // Searching from the end lets later tables win; the first is never asked and is what
        // remains when no condition holds.
        while (next > 0 && !AiConditionCheck.IsMatch(myself, aiData.Table[next].ConditionId))
            next--;
        AiMemory.tableNo = Math.Max(next, 0);
        // Or-ed, so that a second call before the next DoThink doesn't lose a change already
        // noted.
        AiMemory.changeTable |= AiMemory.tableNo != AiMemory.prevTableNo;
    }

    public bool HasTable(int tableNameHash) => aiData?.Table.Exists(found => HashString.Hash(found.Name) == tableNameHash) ?? false;
}
