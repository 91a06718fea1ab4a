using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

public enum DTSkillAppealType { None, A, A2, B, B2, C, C2, D, D2 }

/// <summary>Turns the results of a turn into what is to be played.</summary>
public sealed partial class Character
{
    /// <summary>Basic attacks, those of enemies among them, share one action set.</summary>
    public static HashString GetActionSetNameFromSkillManageId(int skillManageId)
    {
        bool isBasic = skillManageId is 0 or (>= 90 and <= 99);
        return isBasic ? GameConst.BattleAttackActionName : HashString.Create($"{GameConst.BattleSkillActionNamePrefix}{skillManageId:D2}");
    }

    void CreateCommands(BattleCommandList commands, Character user, SkillParameter? skill, SkillParameter? counterSkill)
    {
        int charge = ChargeMask && ChargeCount > 0 ? 0 : ChargeCount;
        if (skill is not null && skillResultInfo.Count > 0)
        {
            if (user != this)
                battle.Presentation.StartAssistCharacter(Handle, user.Handle);
            var play = Play(user, skill, skillResultInfo, charge, ActionTargetHandle, isAssist: user != this);
            commands.Set(CommandType.Skill, play, Handles([user.Handle, .. skillResultInfo.Select(static result => result.targetHandle)]));
        }
        commands.Set(CommandType.SkillResult, CreateResults(skillResultInfo));
        if (counterSkill is not null && skillCounterResultInfo is [var counter, ..]
            && battle.GetCharacter(counter.sourceHandle) is { } answering)
        {
            var play = Play(answering, counterSkill, skillCounterResultInfo, GameConst.DtCharacterChargeCountNoSend,
                counter.targetHandle, counterOf: this);
            var taking = skillCounterResultInfo.SelectMany(static result => (ObjectHandle[])[result.sourceHandle, result.targetHandle]);
            commands.Set(CommandType.Counter, play, Handles(taking));
            battle.LastCounterActionHandle = counter.sourceHandle;
        }
        commands.Set(CommandType.CounterResult, CreateResults(skillCounterResultInfo));
        CreateInvalidAttack(commands);
        commands.Set(CommandType.TurnEnd, CreateTurnEnd());
    }

    static List<ObjectHandle> Handles(IEnumerable<ObjectHandle> handles) => [.. handles.Distinct()];

    /// <summary>Announcement, approach, the skill itself, and the camera between them. Assists neither announce nor approach.</summary>
    static List<BattleCharacterPlayCommandInfo> Play(Character user, SkillParameter skill, List<SkillResultInfo> results, int charge,
        ObjectHandle aim, bool isAssist = false, Character? counterOf = null)
    {
        var data = skill.dtSkillData!;
        var appeal = EnumUtil.Parse<DTSkillAppealType>(data.dtCamera);
        var list = new List<BattleCharacterPlayCommandInfo>
        {
            new(SkillActSetup, new SkillSetupCommand
            {
                handle = user.Handle,
                skillResultList = results,
                Appeal = appeal,
                Moves = data.dtPositioning == BoolType.True,
                Charge = charge,
                RangeMin = data.dtRangeMin,
                RangeMax = data.dtRangeMax,
            }, isWait: false),
        };
        if (appeal != DTSkillAppealType.None && !isAssist && counterOf is null)
            list.Add(Skill(GameConst.BattleSkillCutInActionName, 0, 0, [], GameConst.InvalidSkillId));
        if (counterOf is null)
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
                pairHandle = (counterOf ?? user).PairHandle,
                targetHandle = counterOf?.ActionTargetHandle ?? aim,
            }));
        list.Add(ScriptCamera(data.forceNormalCamera != 1));
        int entry = counterOf is null ? 0 : GameConst.OnBattleCounterActionSetEntryId;
        list.Add(Skill(GetActionSetNameFromSkillManageId(skill.SkillManageId), entry, skill.Range, results, skill.SkillManageId));
        list.Add(ScriptCamera(true));
        return list;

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
        new(SetScriptCamera, new ScriptCameraCommand { Enables = enable }, isWait: false);

    static List<BattleCharacterPlayCommandInfo>? CreateResults(List<SkillResultInfo> results)
    {
        var source = results.Find(static result => result.sourceHandle.Valid).sourceHandle;
        return source.Valid ? [new(ActResultCharacters, new() { handle = source })] : null;
    }

    /// <summary>The one who skips time shows why the attack came to nothing.</summary>
    void CreateInvalidAttack(BattleCommandList commands)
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
        commands.Set(CommandType.InvalidAtk,
        [
            new(SkillActSetup, new SkillSetupCommand { handle = skipper, skillResultList = shown }, isWait: false),
            ScriptCamera(true),
            PlaySkill(answering, GameConst.BattleDtInvalidAtkActionName, 0, default, aim, 0, shown, 0),
            ScriptCamera(true),
        ], [skipper, aim]);
        battle.LastCounterActionHandle = skipper;

        static bool IsInvalid(SkillResultInfo result) => result.Has(DTDamageAttribute.GorvemnileInvalidAtk);
    }

    List<BattleCharacterPlayCommandInfo>? CreateTurnEnd()
    {
        var list = new List<BattleCharacterPlayCommandInfo> { new(TurnEndSetup, new(), isWait: false) };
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
            foreach (var buff in battle.GetCharacter(member.handle)?.Affects.GetPlayBuffList() ?? [])
                if (buff.sourceType == DTBuffSourceType.Affect && buff.AddThisTurn(false))
                    list.Add(new(TurnEndCharacters, new TurnEndCommand { handle = member.handle, Buff = buff.buffId, OnlyShows = true }));
        if (list.Count == 1 && !battle.Presentation.IsAbnormalityIdleAction(Handle))
            return null;
        foreach (var buff in Affects.GetPlayBuffList())
            if (buff.actionId.Valid)
                list.Add(new(TurnEndBuffActCharacters, new() { handle = Handle, hashString = buff.buffId }));
        return list;
    }
}
