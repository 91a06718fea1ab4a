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

    readonly BattleCommandList commands = new();

    public static HashString GetActionSetNameFromSkillManageId(int skillManageId) => skillSets.ElementAtOrDefault(skillManageId);

    void CreateCommands(Character user, SkillParameter? skill, SkillParameter? counterSkill)
    {
        int charge = ChargeMask && ChargeCount > 0 ? 0 : ChargeCount;
        if (skill is not null && skillResultInfo.Count > 0)
        {
            if (user != this)
                battle.Presentation.StartAssistCharacter(Handle, user.Handle);
            Play(CommandType.Skill, user, skill, skillResultInfo, charge, ActionTargetHandle);
            commands.Join(CommandType.Skill, user.Handle);
            foreach (var result in skillResultInfo)
                commands.Join(CommandType.Skill, result.targetHandle);
        }
        CreateResults(CommandType.SkillResult, skillResultInfo);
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
            battle.LastCounterActionHandle = counter.sourceHandle;
        }
        CreateResults(CommandType.CounterResult, skillCounterResultInfo);
        CreateInvalidAttack();
        CreateTurnEnd();
    }

    /// <summary>Announcement, approach, the skill itself, and the camera between them. Assists neither announce nor approach.</summary>
    void Play(CommandType phase, Character user, SkillParameter skill, List<SkillResultInfo> results, int charge, ObjectHandle aim)
    {
        bool isCounter = phase == CommandType.Counter, isAssist = !isCounter && user != this;
        var list = commands.GetCommandList(phase);
        var data = skill.dtSkillData!;
        var appeal = EnumUtil.Parse<DTSkillAppealType>(data.dtCamera);
        list.Add(new(SkillActSetup, new SkillSetupCommand
        {
            handle = user.Handle,
            skillResultList = results,
            Appeal = appeal,
            Moves = data.dtPositioning == BoolType.True,
            Charge = charge,
            RangeMin = data.dtRangeMin,
            RangeMax = data.dtRangeMax,
        }, isWait: false));
        if (appeal != DTSkillAppealType.None && !isAssist && !isCounter)
            list.Add(Skill(GameConst.BattleSkillCutInActionName, 0, 0, [], GameConst.InvalidSkillId));
        if (!isCounter)
            list.Add(new(ChangeCamera, new CameraChangeCommand
            {
                handle = user.Handle,
                Mode = DTCameraMode.Overview,
                Interpolation = CameraInterpolationMode.Default,
            }, isWait: false));
        if (!isAssist)
            list.Add(new(MoveSkillActCharacter, new ActionSetCommand
            {
                handle = user.Handle,
                ActionSet = GameConst.BattleDtMachPosSkillActionName,
                pairHandle = (isCounter ? this : user).PairHandle,
                targetHandle = isCounter ? ActionTargetHandle : aim,
            }));
        list.Add(ScriptCamera(data.forceNormalCamera != 1));
        int entry = isCounter ? GameConst.OnBattleCounterActionSetEntryId : 0;
        list.Add(Skill(GetActionSetNameFromSkillManageId(skill.SkillManageId), entry, skill.Range, results, skill.SkillManageId));
        list.Add(ScriptCamera(true));

        BattleCharacterPlayCommandInfo Skill(HashString actionSet, int entry, float range, List<SkillResultInfo> shown, int manageId) =>
            PlaySkill(user, actionSet, entry, user.PairHandle, aim, range, shown, manageId);
    }

    static BattleCharacterPlayCommandInfo PlaySkill(Character user, HashString actionSet, int entry, ObjectHandle pair, ObjectHandle aim,
        float range, List<SkillResultInfo> results, int manageId) =>
        new(ActCharacter, new ActionSetCommand
        {
            handle = user.Handle,
            ActionSet = actionSet,
            Entry = entry,
            SkillManageId = manageId,
            pairHandle = pair,
            targetHandle = aim,
            SkillRange = range,
            skillResultList = results,
        });

    static BattleCharacterPlayCommandInfo ScriptCamera(bool enable) =>
        new(SetScriptCamera, enable ? shotsPlay : shotsRest, isWait: false);

    void CreateResults(CommandType phase, List<SkillResultInfo> results)
    {
        var source = results.Find(static result => result.sourceHandle.Valid).sourceHandle;
        if (source.Valid)
            commands.GetCommandList(phase).Add(new(ActResultCharacters, new() { handle = source }));
    }

    /// <summary>The one who skips time shows why the attack came to nothing.</summary>
    void CreateInvalidAttack()
    {
        int own = skillResultInfo.FindIndex(IsInvalid), counter = skillCounterResultInfo.FindIndex(IsInvalid);
        if (own < 0 && counter < 0)
            return;
        var skip = battle.timeSkipManager;
        var skipper = own >= 0 ? skip.GetTimeSkipEnemyTeamCharacter(Handle) : skip.GetTimeSkipPartyTeamCharacter(Handle);
        var aim = own >= 0 ? Handle : skillCounterResultInfo[counter].sourceHandle;
        if (battle.GetCharacter(skipper) is not { } answering)
            return;
        List<SkillResultInfo> shown = [new() { sourceHandle = skipper, targetHandle = aim }];
        commands.GetCommandList(CommandType.InvalidAtk).AddRange(
        [
            new(SkillActSetup, new SkillSetupCommand { handle = skipper, skillResultList = shown }, isWait: false),
            ScriptCamera(true),
            PlaySkill(answering, GameConst.BattleDtInvalidAtkActionName, 0, default, aim, 0, shown, 0),
            ScriptCamera(true),
        ]);
        commands.Join(CommandType.InvalidAtk, skipper);
        commands.Join(CommandType.InvalidAtk, aim);
        battle.LastCounterActionHandle = skipper;

        static bool IsInvalid(SkillResultInfo result) => result.Has(DTDamageAttribute.GorvemnileInvalidAtk);
    }

    void CreateTurnEnd()
    {
        var list = commands.GetCommandList(CommandType.TurnEnd);
        list.Add(new(TurnEndSetup, turnEnds, isWait: false));
        foreach (var slip in slipDamageResultInfo)
            if (slip.targetHandle == Handle)
                list.Add(new(TurnEndCharacters, new TurnEndCommand
                {
                    handle = Handle,
                    Buff = slip.buffId,
                    HpLoss = (int)Math.Min(slip.hpDamageTotal, int.MaxValue),
                    Heals = slip.damageAttribute == DTDamageAttribute.Recover,
                }));
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { } character)
                foreach (var buff in character.Affects.GetPlayBuffList())
                    if (buff.sourceType == DTBuffSourceType.Affect && buff.AddThisTurn(false))
                        list.Add(new(TurnEndCharacters, new TurnEndCommand
                        {
                            handle = member.handle, Buff = buff.buffId, OnlyShows = true,
                        }));
        if (list.Count == 1 && !battle.Presentation.IsAbnormalityIdleAction(Handle))
        {
            list.Clear();
            return;
        }
        foreach (var buff in Affects.GetPlayBuffList())
            if (buff.actionId.Valid)
                list.Add(new(TurnEndBuffActCharacters, new() { handle = Handle, hashString = buff.buffId }));
    }
}
