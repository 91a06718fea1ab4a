/*
 * Decides which skills a character may use, whom they reach, and where an attack finally goes.
 * Skills are looked up by button through StatusFor, which turns to the assist's status for the
 * assist button. GetTargetList and GetReach work out the characters reached, while CorrectTarget
 * and FollowTaunt overwrite ActionTargetHandle by a weighted draw. The lists reached and weights
 * are reused from call to call, so a result has to be used up before the next call that fills the
 * same list.
 */
using System.Runtime.InteropServices;

namespace Qov.dtbattle;

/// <summary>Which skills he may use, and whom they reach. The button of the assist always means the assist's skill.</summary>
public sealed partial class Character
{
    /// <summary>
    /// The real buttons, without the enum's empty value and its count; CanCounterInStoppedTime
    /// searches them.
    /// </summary>
    static readonly DTBattleButtonType[] buttons = [.. Enum.GetValues<DTBattleButtonType>()
        .Where(static button => button is not (DTBattleButtonType.None or DTBattleButtonType.Num))];

    public Character? GetAssistCharacter() =>
        battle.teamManager.GetAssistTeamCharacterInfo(Handle) is { } assist ? battle.GetCharacter(assist.handle) : null;

    /// <summary>
    /// Null when the assist button is asked for and there is no assist, which the lookups below
    /// pass on as no skill.
    /// </summary>
    CharacterStatus? StatusFor(DTBattleButtonType button) => button == DTBattleButtonType.Assist ? GetAssistCharacter()?.Status : Status;

    public SkillStatus? GetSkillStatus(DTBattleButtonType button) => StatusFor(button)?.Skills.GetStatus(button);
    public SkillParameter? GetSkillParameter(DTBattleButtonType button) => GetSkillStatus(button)?.BaseParam;
    public bool SkillAttached(DTBattleButtonType button) => button != DTBattleButtonType.Cancel && GetSkillStatus(button) is not null;

    /// <summary>What the turn costs on the action gauge.</summary>
    public int GetSkillWait(DTBattleButtonType button)
    {
        // One who is stunned pays for a cancelled turn, whatever button was asked for.
        if (Affects.HasBaseAffect(BaseAffectType.BASE_DT_STN))
            button = DTBattleButtonType.Cancel;
        // A missing or invalid skill costs as much as his own basic attack, also for the assist
        // button; without an attack either, the cost is 0.
        return (GetSkillParameter(button) is { Valid: true } skill
            ? skill : Status.Skills.GetParameter(DTBattleButtonType.Attack))?.SkillWait ?? 0;
    }

    public bool CanUseSkill(DTBattleButtonType button, bool checkSealed, bool requestAI)
    {
        // The stun is that of this character, so it keeps him from calling his assist as well.
        if (Affects.HasBaseAffect(BaseAffectType.BASE_DT_STN))
            return false;
        var user = button == DTBattleButtonType.Assist ? GetAssistCharacter() : this;
        // IsSealedSkill is true for a free skill, so it stands here without a negation. It runs on
        // the user, with his own seals, while his status is given the handle of this character.
        return user is not null && (!checkSealed || user.IsSealedSkill(button)) && user.Status.CanUseSkill(Handle, button, requestAI);
    }

    /// <summary>True when the skill is free: neither sealed nor out of place as the team stands.</summary>
    public bool IsSealedSkill(DTBattleButtonType button)
    {
        if (Status.Skills.GetParameter(button) is not { } skill)
            return false;
        // A seal of value 0 blocks every skill; any other value blocks only the skill type with
        // that number.
        foreach (var seal in Affects.GetBaseAffectList(BaseAffectType.BASE_DT_SEAL_SKILL))
            if (seal.GetGeneralValue(0) is var kind && (kind == 0 || kind == (int)skill.SkillType))
                return false;
        if (battle.Blackboard.GetTeamInfo(Handle) is not { } team)
            return false;
        // Changing units takes at least one living in the back and three living in all: 3 with 1
        // in the back will do, 2 with 1 in the back will not.
        bool isChange = skill.SkillType == SkillType.SKILL_TYPE_CHANGE || skill.IsProcessType(DTSkillProcessType.CHANGE)
            || skill.IsProcessType(DTSkillProcessType.DEAD_CHANGE);
        return !(isChange && (team.aliveBackCharacterNum < 1 || team.aliveCharacterNum < 3)) && HasUse(skill.MainCategory)
            && HasUse(skill.SubCategory);

        bool HasUse(dtSkillCategory? category)
        {
            // A revival needs a front of two or more with fewer alive than that: front 3 with 2
            // alive passes, front 3 with 3 alive fails. The first matching arm decides, and a
            // missing half passes.
            int front = battle.teamManager.GetTeamInfo(Handle).FrontNum;
            return category switch
            {
                { ProcessType: DTSkillProcessType.RECOVERY } => front >= 2 && team.aliveCharacterNum < front,
                { TargetType: DTSkillTargetType.TEAM_OTHER } => team.aliveCharacterNum > 1,
                _ => true,
            };
        }
    }

    /// <summary>
    /// Backs the span that GetTargetList returns; the next call clears it.
    /// </summary>
    readonly List<Character> reached = new(Usual);
    readonly List<int> weights = new(Usual);

    /// <summary>They stand there until the next are asked for.</summary>
    /// <param name="includingReserve">After a change of units also those behind.</param>
    /// <param name="includingCadaver">For revivals.</param>
    ReadOnlySpan<Character> GetTargetList(DTSkillTargetType type, Character? chosen, bool includingReserve, bool includingCadaver = false)
    {
        var board = battle.Blackboard;
        var own = board.GetMyTeamList(Handle);
        reached.Clear();
        // A team case whose guard fails falls out of the switch and goes on to the search below. A
        // chosen member is taken as he is, without the eligibility check.
        switch (type)
        {
            case DTSkillTargetType.NONE or DTSkillTargetType.ENEMY: return Only(chosen);
            case DTSkillTargetType.TEAM when chosen is not null && own?.Contains(chosen) == true:
            case DTSkillTargetType.TEAM_OTHER when chosen is not null && chosen != this && own?.Contains(chosen) == true:
                return Only(chosen);
            case DTSkillTargetType.TEAM_MINE:
                return Only(includingReserve ? battle.GetCharacter(board.GetTeamInfo(Handle)?.changeTargetCharaHandle ?? default) : this);
        }
        // For ALL both teams are added, his own first.
        if (type != DTSkillTargetType.ENEMY_ALL)
            AddEligible(own);
        if (type is DTSkillTargetType.ENEMY_ALL or DTSkillTargetType.ALL)
            AddEligible(board.GetOpposeTeamList(Handle));
        // Without a usable choice, a skill for a single member goes to the first eligible one in
        // team order. He is picked before Only clears the list he is picked from.
        return type is DTSkillTargetType.TEAM or DTSkillTargetType.TEAM_OTHER ? Only(reached.FirstOrDefault())
            : CollectionsMarshal.AsSpan(reached);

        ReadOnlySpan<Character> Only(Character? one)
        {
            reached.Clear();
            if (one is not null)
                reached.Add(one);
            return CollectionsMarshal.AsSpan(reached);
        }

        void AddEligible(List<Character>? team)
        {
            // A missing team makes the comparison with null false, so nothing is added.
            for (int i = 0; i < team?.Count; i++)
                if (IsEligible(team[i]))
                    reached.Add(team[i]);
        }

        // Assists are never reached. Those in the back count only with includingReserve, the dead
        // only with includingCadaver, and the user himself is left out of the two types for
        // others.
        bool IsEligible(Character member) =>
            !member.IsAssist && (member != this || type is not (DTSkillTargetType.TEAM_OTHER or DTSkillTargetType.TEAM_OTHER_ALL))
            && (includingReserve || member.Member is { TeamCharacterState.FormationPositionType: not FormationPositionType.Back })
            && (includingCadaver || !member.IsDeadForActor);
    }

    /// <summary>Whom both halves of the skill would reach. Where one of several would be chosen, all of them.</summary>
    public HashSet<ObjectHandle> GetReach(DTBattleButtonType button, ObjectHandle aim)
    {
        var reach = new HashSet<ObjectHandle>();
        if (GetSkillParameter(button) is not { } skill)
            return reach;
        // The aim is judged by the main half alone; one that doesn't fit counts as no aim for both
        // halves.
        var target = CheckSkillTarget(aim, skill) ? battle.GetCharacter(aim) : null;
        foreach (var half in (dtSkillCategory?[])[skill.MainCategory, skill.SubCategory])
        {
            var type = half?.TargetType ?? DTSkillTargetType.NONE;
            // With no target settled, a choice of one is widened to the whole group, so that all
            // who might be chosen show up. A single enemy is not widened and then reaches nobody.
            if (target is null)
                type = type switch
                {
                    DTSkillTargetType.TEAM => DTSkillTargetType.TEAM_ALL,
                    DTSkillTargetType.TEAM_OTHER => DTSkillTargetType.TEAM_OTHER_ALL,
                    _ => type
                };
            if (type != DTSkillTargetType.NONE)
                foreach (var reached in GetTargetList(type, target, includingReserve: false))
                    reach.Add(reached.Handle);
        }
        return reach;
    }

    /// <summary>Whether the skill may be aimed there.</summary>
    public bool CheckSkillTarget(ObjectHandle targetHandle, SkillParameter skill)
    {
        bool same = battle.teamManager.GetTeamType(targetHandle) == battle.teamManager.GetTeamType(Handle);
        // Only the main half is asked; a skill without one can't be aimed at anybody.
        return skill.MainCategory?.TargetType switch
        {
            DTSkillTargetType.ENEMY or DTSkillTargetType.ENEMY_ALL => !same,
            DTSkillTargetType.TEAM or DTSkillTargetType.TEAM_ALL => same,
            DTSkillTargetType.TEAM_MINE => targetHandle == Handle,
            DTSkillTargetType.TEAM_OTHER or DTSkillTargetType.TEAM_OTHER_ALL => same && targetHandle != Handle,
            DTSkillTargetType.ALL => true,
            _ => false,
        };
    }

    /// <summary>Finds a target for a skill that can't be aimed at the chosen one.</summary>
    void CorrectTarget(SkillParameter skill, DTBattleButtonType button)
    {
        if (CheckSkillTarget(ActionTargetHandle, skill))
            return;
        // The range relies on the order of the enum: whatever lies from TEAM to TEAM_OTHER is
        // looked for in his own team. Types that fit no arm leave the target alone.
        var candidates = skill.MainCategory?.TargetType switch
        {
            >= DTSkillTargetType.TEAM and <= DTSkillTargetType.TEAM_OTHER => battle.Blackboard.GetMyTeamList(Handle),
            DTSkillTargetType.ENEMY or DTSkillTargetType.ENEMY_ALL => battle.Blackboard.GetOpposeTeamList(Handle),
            _ => null,
        };
        if (candidates is null)
            return;
        weights.Clear();
        AI.AiConditionCheck.GetCoefficientTarget4Auto(weights, this, candidates, button);
        // The index drawn belongs to candidates, so the weights must be in the same order, one for
        // each. A negative index keeps the old target.
        if (CharacterAiObserver.Lottery(battle, weights) is >= 0 and var index)
            ActionTargetHandle = candidates[index].Handle;
    }

    /// <summary>Opponents who taunt, or wait to counter, may draw the attack to themselves.</summary>
    void FollowTaunt(SkillParameter skill, DTBattleButtonType button)
    {
        // A single opponent leaves nothing to draw. An empty list gets past this check, but ends
        // at the sum of 0.
        if (skill.MainCategory is not { TargetType: DTSkillTargetType.ENEMY }
            || battle.Blackboard.GetOpposeTeamList(Handle) is not { Count: not 1 } opponents)
            return;
        weights.Clear();
        // Place of the present target among the weights, or -1 if he is not in the list.
        int cursor = -1;
        foreach (var opponent in opponents)
        {
            if (opponent.Handle == ActionTargetHandle)
                cursor = weights.Count;
            int weight = opponent.IsFront && opponent.Affects.GetBaseAffectParameter(BaseAffectType.BASE_DT_TAUNT) is [var taunt, ..]
                ? taunt : 0;
            // One who would counter pulls with the stronger of his two taunts. The check draws no
            // chance here, as it only asks whether he could.
            weights.Add(opponent.IsFront && CounterCheck(opponent, button)
                ? Math.Max(weight, opponent.Affects.Counter?.Taunt ?? 0) : weight);
        }
        int sum = weights.Sum();
        if (sum == 0)
            return;
        // The chosen target gets what the taunts leave of 100: with a single taunt of 30 the
        // weights are 30 and 70. From a sum of 100 on he keeps 0, and one with a taunt of his own
        // keeps just that.
        if (cursor >= 0 && weights[cursor] == 0 && sum <= 99)
            weights[cursor] = 100 - sum;
        if (CharacterAiObserver.Lottery(battle, weights) is >= 0 and var index)
            ActionTargetHandle = opponents[index].Handle;
    }

    /// <summary>Whether the target could answer the skill.</summary>
    /// <param name="draws">Whether he does: his chance is drawn for each half of the skill until one brings it.</param>
    public bool CounterCheck(Character? target, DTBattleButtonType button, bool draws = false)
    {
        if (target is null || button == DTBattleButtonType.Assist || GetSkillParameter(button) is not { } skill
            || target.Affects.Counter is not { } counter)
            return false;
        // Each half that could be answered gets its own draw, so a skill with two such halves
        // gives the counter two chances.
        foreach (var category in (ReadOnlySpan<dtSkillCategory?>)[skill.MainCategory, skill.SubCategory])
        {
            if (category is not { ProcessType: DTSkillProcessType.DAMAGE, TargetType: DTSkillTargetType.ENEMY }
                || target.Affects.HasBaseAffect(BaseAffectType.BASE_DT_STN)
                || (target.Member is { teamType: TeamType.Enemy } && battle.reversalManager.IsOverKill())
                || (battle.timeStopManager.TimeStopRunning && !target.CanCounterInStoppedTime(counter.Skill))
                || !counter.Answers(skill.SkillClass))
                continue;
            // The draw comes last, so random numbers are spent only on halves that could be
            // answered. A chance of 1000 always succeeds, 0 never does.
            if (!draws || battle.GetRandomInteger(0, 999) < counter.Chance)
                return true;
        }
        return false;
    }

    /// <summary>
    /// He needs a skill that works on time itself, and must either be the one who stopped it or be
    /// free to use that skill now. The counter skill must also have useZendrith set, or have no
    /// data in the table.
    /// </summary>
    bool CanCounterInStoppedTime(int counterSkill) =>
        Array.Exists(buttons, button => GetSkillParameter(button) is { } skill && skill.IsProcessType(DTSkillProcessType.WORLD)
            && (battle.timeStopManager.IsTimeStopCharacter(Handle) || CanUseSkill(button, true, false)))
        && dtSkillDataTable.GetSkillData(counterSkill) is null or { useZendrith: not 0 };
}
