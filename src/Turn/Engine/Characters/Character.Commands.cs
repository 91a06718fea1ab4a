/*
 * Builds the play commands for one character's turn out of the results already computed for it.
 * CreateCommands works through the phases in order: the skill, its results, the counter, its
 * results, an attack that came to nothing, and the turn's end. Each phase has a list of its own in
 * the commands field, found by its CommandType. The helpers add a command there first and then
 * fill the object they get back, so the order of the Add calls is the order in the list. The
 * command data held in static fields is shared between characters and must not be changed.
 */
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

public enum DTSkillAppealType { None, A, A2, B, B2, C, C2, D, D2 }

/// <summary>Turns the results of a turn into what is to be played.</summary>
public sealed partial class Character
{
    static readonly ScriptCameraCommand shotsPlay = new() { Enables = true }, shotsRest = new();
    static readonly BattleCharacterPlayCommand turnEnds = new();

    /// <summary>Basic attacks, those of enemies among them, share one action set.</summary>
    static readonly HashString[] skillSets = [.. Enumerable.Range(0, 100).Select(static id => id is 0 or >= 90
        ? GameConst.BattleAttackActionName : HashString.Create($"{GameConst.BattleSkillActionNamePrefix}{id:D2}"))];

    /// <summary>
    /// Holds the lists of all phases; the order within a phase is that of adding.
    /// </summary>
    readonly BattleCommandList commands = new();

    /// <summary>
    /// Ids 0 and 90 to 99 give the basic attack; 7 gives the prefix followed by 07. An id outside 0
    /// to 99 gives the default name instead of throwing.
    /// </summary>
    public static HashString GetActionSetNameFromSkillManageId(int skillManageId) => skillSets.ElementAtOrDefault(skillManageId);

    void CreateCommands(Character user, SkillParameter? skill, SkillParameter? counterSkill)
    {
        // A masked charge is passed on as 0; without the mask the count goes through as it is.
        int charge = ChargeMask && ChargeCount > 0 ? 0 : ChargeCount;
        // Without a skill or without results the skill phase stays empty, but the later phases are
        // still built.
        if (skill is not null && skillResultInfo.Count > 0)
        {
            if (user != this)
                battle.Presentation.StartAssistCharacter(Handle, user.Handle);
            Play(CommandType.Skill, user, skill, skillResultInfo, charge, ActionTargetHandle);
            commands.Join(CommandType.Skill, user.Handle);
            // A target with several results is joined once for each of them.
            foreach (var result in skillResultInfo)
                commands.Join(CommandType.Skill, result.targetHandle);
        }
        CreateResults(CommandType.SkillResult, skillResultInfo);
        // The first counter result decides who answers and whom he aims at. If that character
        // can't be found, nothing of the counter is played.
        if (counterSkill is not null && skillCounterResultInfo is [var counter, ..]
            && battle.GetCharacter(counter.sourceHandle) is { } answering)
        {
            Play(CommandType.Counter, answering, counterSkill, skillCounterResultInfo, GameConst.DtCharacterChargeCountNoSend,
                counter.targetHandle);
            foreach (var result in skillCounterResultInfo)
            {
                commands.Join(CommandType.Counter, result.sourceHandle);
                commands.Join(CommandType.Counter, result.targetHandle);
            }
            // CreateInvalidAttack runs later and may replace this with the one who skips time.
            battle.LastCounterActionHandle = counter.sourceHandle;
        }
        CreateResults(CommandType.CounterResult, skillCounterResultInfo);
        CreateInvalidAttack();
        CreateTurnEnd();
    }

    /// <summary>Announcement, approach, the skill itself, and the camera between them. Assists neither announce nor approach.</summary>
    void Play(CommandType phase, Character user, SkillParameter skill, List<SkillResultInfo> results, int charge, ObjectHandle aim)
    {
        // The counter has to be ruled out first: its user is not this character either and would
        // otherwise pass for an assist.
        bool isCounter = phase == CommandType.Counter, isAssist = !isCounter && user != this;
        var data = skill.dtSkillData!;
        var appeal = EnumUtil.Parse<DTSkillAppealType>(data.dtCamera);
        var setup = commands.Add<SkillSetupCommand>(phase, SkillActSetup, user.Handle, isWait: false);
        setup.skillResultList = results;
        setup.Appeal = appeal;
        setup.Moves = data.dtPositioning == BoolType.True;
        setup.Charge = charge;
        setup.RangeMin = data.dtRangeMin;
        setup.RangeMax = data.dtRangeMax;
        // The announcement shares the aim of the skill, but carries no results and the invalid
        // skill id.
        if (appeal != DTSkillAppealType.None && !isAssist && !isCounter)
        {
            var announcement = PlaySkill(phase, user, GameConst.BattleSkillCutInActionName, aim, nothing);
            announcement.pairHandle = user.PairHandle;
            announcement.SkillManageId = GameConst.InvalidSkillId;
        }
        if (!isCounter)
        {
            var camera = commands.Add<CameraChangeCommand>(phase, ChangeCamera, user.Handle, isWait: false);
            camera.Mode = DTCameraMode.Overview;
            camera.Interpolation = CameraInterpolationMode.Default;
        }
        // For a counter, pair and target are taken from the character whose turn it is, although
        // the command goes to the one who answers.
        if (!isAssist)
        {
            var approach = commands.Add<ActionSetCommand>(phase, MoveSkillActCharacter, user.Handle);
            approach.ActionSet = GameConst.BattleDtMachPosSkillActionName;
            approach.pairHandle = (isCounter ? this : user).PairHandle;
            approach.targetHandle = isCounter ? ActionTargetHandle : aim;
        }
        // Script cameras are off during the skill only when forceNormalCamera is 1. The command
        // after the skill turns them on in either case, so the two must enclose it.
        SetShots(phase, data.forceNormalCamera != 1);
        var act = PlaySkill(phase, user, GetActionSetNameFromSkillManageId(skill.SkillManageId), aim, results);
        act.pairHandle = user.PairHandle;
        act.Entry = isCounter ? GameConst.OnBattleCounterActionSetEntryId : 0;
        act.SkillRange = skill.Range;
        act.SkillManageId = skill.SkillManageId;
        SetShots(phase, true);
    }

    /// <summary>
    /// Shared by all announcements, so nothing may ever be added to it.
    /// </summary>
    static readonly List<SkillResultInfo> nothing = [];

    ActionSetCommand PlaySkill(CommandType phase, Character user, HashString actionSet, ObjectHandle aim, List<SkillResultInfo> results)
    {
        var act = commands.Add<ActionSetCommand>(phase, ActCharacter, user.Handle);
        act.ActionSet = actionSet;
        act.targetHandle = aim;
        act.skillResultList = results;
        return act;
    }

    void SetShots(CommandType phase, bool enable) =>
        commands.GetCommandList(phase).Add(new(SetScriptCamera, enable ? shotsPlay : shotsRest, isWait: false));

    void CreateResults(CommandType phase, List<SkillResultInfo> results)
    {
        // Without a match Find gives a default result, so an empty list ends at the same check of
        // the handle and adds no command.
        var source = results.Find(static result => result.sourceHandle.Valid).sourceHandle;
        if (source.Valid)
            commands.Add<BattleCharacterPlayCommand>(phase, ActResultCharacters, source);
    }

    /// <summary>Why his attack came to nothing, until the next one does.</summary>
    readonly List<SkillResultInfo> invalidResult = new(1);

    /// <summary>The one who skips time shows why the attack came to nothing.</summary>
    void CreateInvalidAttack()
    {
        // His own attack goes before the counter when both came to nothing. With own at 2, the
        // skipper is sought in the enemy team and aims at this character; with own at -1 and
        // counter at 0, he is sought in the party and aims at the source of counter result 0.
        int own = FindInvalid(skillResultInfo), counter = FindInvalid(skillCounterResultInfo);
        if (own < 0 && counter < 0)
            return;
        var skip = battle.timeSkipManager;
        var skipper = own >= 0 ? skip.GetTimeSkipEnemyTeamCharacter(Handle) : skip.GetTimeSkipPartyTeamCharacter(Handle);
        var aim = own >= 0 ? Handle : skillCounterResultInfo[counter].sourceHandle;
        if (battle.GetCharacter(skipper) is not { } answering)
            return;
        invalidResult.Clear();
        invalidResult.Add(new() { sourceHandle = skipper, targetHandle = aim });
        commands.Add<SkillSetupCommand>(CommandType.InvalidAtk, SkillActSetup, skipper, isWait: false).skillResultList = invalidResult;
        SetShots(CommandType.InvalidAtk, true);
        PlaySkill(CommandType.InvalidAtk, answering, GameConst.BattleDtInvalidAtkActionName, aim, invalidResult);
        SetShots(CommandType.InvalidAtk, true);
        commands.Join(CommandType.InvalidAtk, skipper);
        commands.Join(CommandType.InvalidAtk, aim);
        // Replaces the handle that a counter in the same turn may have left.
        battle.LastCounterActionHandle = skipper;

        static int FindInvalid(List<SkillResultInfo> results) =>
            results.FindIndex(static result => result.Has(DTDamageAttribute.GorvemnileInvalidAtk));
    }

    void CreateTurnEnd()
    {
        var list = commands.GetCommandList(CommandType.TurnEnd);
        // The setup goes in first and unconditionally; the count further down relies on it being
        // exactly one entry.
        list.Add(new(TurnEndSetup, turnEnds, isWait: false));
        foreach (var slip in slipDamageResultInfo)
            if (slip.targetHandle == Handle)
            {
                var change = commands.Add<TurnEndCommand>(CommandType.TurnEnd, TurnEndCharacters, Handle);
                change.Buff = slip.buffId;
                // Totals beyond the range of int are capped: 3,000,000,000 becomes 2,147,483,647
                // instead of wrapping to a negative loss.
                change.HpLoss = (int)Math.Min(slip.hpDamageTotal, int.MaxValue);
                change.Heals = slip.damageAttribute == DTDamageAttribute.Recover;
            }
        // Looks through the members of the teams, not just this character, for affects to
        // announce. These commands only show the buff and carry no loss of HP.
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { } character)
                foreach (var buff in character.Affects.GetPlayBuffList())
                    if (buff.sourceType == DTBuffSourceType.Affect && buff.AddThisTurn(false))
                    {
                        var news = commands.Add<TurnEndCommand>(CommandType.TurnEnd, TurnEndCharacters, member.handle);
                        news.Buff = buff.buffId;
                        news.OnlyShows = true;
                    }
        // Only the setup is there, so nothing happened to anyone. Unless an abnormality shapes his
        // idle pose, the whole phase is dropped, the buff actions below included.
        if (list.Count == 1 && !battle.Presentation.IsAbnormalityIdleAction(Handle))
        {
            list.Clear();
            return;
        }
        // Comes after the check, so a buff with an action does not by itself keep the phase alive.
        foreach (var buff in Affects.GetPlayBuffList())
            if (buff.actionId.Valid)
                commands.Add<BattleCharacterPlayCommand>(CommandType.TurnEnd, TurnEndBuffActCharacters, Handle).hashString = buff.buffId;
    }
}
