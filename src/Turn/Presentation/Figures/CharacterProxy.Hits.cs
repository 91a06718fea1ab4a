using System.Collections;
using GwSystem.GwTool;
using static Qov.dtbattle.DTDamageAttribute;

namespace Qov.dtbattle;

// What its blows do, and what others' do to it. The battle has decided all of it before the first blow: the clip only says when it is seen.
public sealed partial class CharacterProxy
{
    const DTDamageAttribute NoBlow = Recover | Buff | Calmivor | Resurrection | EraceBuff;
    const int DeathPriority = 10, BlowsAtOnce = 8, TargetsAtOnce = 10;

    /// <summary>A blow that is countered stops here.</summary>
    const float CounteredSec = 10;

    /// <summary>So long everybody stands in the blow that ends a battle.</summary>
    const float FinishStopSec = 0.32f;

    /// <summary>Until the knees of who falls are on the ground; a boss is seen until he lies, or sits.</summary>
    const float FallSec = 0.62f, BossFallSec = 1.5f;

    readonly List<AttackHitReactionInfo> attackHitReactionRequest = new(BlowsAtOnce);
    int attackHitReactionExecCount;
    float secondsToFall;
    CharacterUIController? uiController;

    /// <summary>A blow that waits for its time.</summary>
    readonly record struct AttackHitReactionInfo(AttackHitEventInfo Hit, bool MultiHitFirst, float SecondsLeft);

    /// <summary>The results of the skill that is being shown.</summary>
    public List<SkillResultInfo>? CurrentSkillResult { get; set; }

    public List<ObjectHandle> CurrentSkillTargetList { get; set; } = [];

    /// <summary>Whom its skills are for, by turns: what a skill has begun may end while the next one is chosen.</summary>
    List<ObjectHandle> targetsOfSkill = new(TargetsAtOnce), targetsBefore = new(TargetsAtOnce);

    /// <summary>An empty list for the targets of its next skill.</summary>
    public List<ObjectHandle> NeedTargetList()
    {
        (targetsOfSkill, targetsBefore) = (targetsBefore, targetsOfSkill);
        targetsOfSkill.Clear();
        return targetsOfSkill;
    }

    /// <summary>The numbers that appear as it strikes. Whom a skill has called shares those of his caller.</summary>
    CharacterUIController? Numbers =>
        (SubAttribute == CharacterSubAttribute.CreateSkill ? Manager.GetCharacterProxy(ParrentHandle)?.Numbers : null)
        ?? (Attribute == CharacterAttribute.Stand && PairProxy is { } main ? main.Numbers : uiController);

    /// <summary>Its numbers and bullets are there before its first skill.</summary>
    public void Expect(BattleManager battle)
    {
        uiController ??= new(battle, Manager);
        bullets ??= new(this);
    }

    /// <summary>Takes up what a skill has done, before it is played.</summary>
    public void BeginSkill(BattleManager battle, List<SkillResultInfo> results, List<ObjectHandle> targets)
    {
        CurrentSkillResult = results;
        CurrentSkillTargetList = targets;
        attackHitReactionRequest.Clear();
        attackHitReactionExecCount = 0;
        Expect(battle);
        uiController!.Init(results);
    }

    /// <summary>A blow of its clip or bullet lands.</summary>
    public void OnAttackHitEvent(AttackHitEventInfo hit)
    {
        for (int i = 0; i < hit.hitCount; i++)
            attackHitReactionRequest.Add(new(hit, MultiHitFirst: i == 0 && hit.hitCount > 1, hit.hitIntervalSec * i));
    }

    // Blows are felt strictly one after the other

    void UpdateAttackHitReaction(float deltaTime)
    {
        for (int i = attackHitReactionExecCount; i < attackHitReactionRequest.Count; i++)
        {
            var request = attackHitReactionRequest[i];
            request = request with { SecondsLeft = request.SecondsLeft - deltaTime };
            attackHitReactionRequest[i] = request;
            if (request.SecondsLeft > 0 || i != attackHitReactionExecCount)
                continue;
            if (i == 0 && ExecSkillCanselInvalidAtk())
            {
                attackHitReactionRequest.Clear(); // nothing more of it is felt
                return;
            }
            attackHitReactionExecCount++;
            if (!Strike(request))
                continue;
            attackHitReactionRequest.Clear();
            Manager.FinishReversal();
            return;
        }
    }

    /// <returns>True when this blow ends a reversal in its own way.</returns>
    bool Strike(in AttackHitReactionInfo request)
    {
        bool finishes = false;
        var targets = CurrentActionSetTargetHandleList;
        for (int i = 0; i < targets.Count; i++)
            if (targets.IndexOf(targets[i]) == i && Manager.GetCharacterProxy(targets[i]) is { } target)
                finishes |= Strike(target, request);
        return finishes;
    }

    bool Strike(CharacterProxy target, in AttackHitReactionInfo request)
    {
        var hit = request.Hit;
        switch (hit.hitType)
        {
            case DtHitType.Damage when IsCurrentSkillTargetCounter(target.Handle):
                SetHitStop(CounteredSec);
                SetActionDone();
                return false;
            case DtHitType.Damage when Numbers?.OnDamageDraw(target.Handle, out bool isLast) == true:
                var (ends, stillSec) = target.ExecAttackHitReaction(request, this, isLast);
                SetHitStop(MathF.Max(stillSec, actionController.HitStopSec)); // the heaviest of a blow on several
                CameraManager.Instance.RequestShake(ShakeOf(hit, isLast, ends: target.IsFinishTarget));
                return ends;
            case DtHitType.Damage:
                if (Numbers?.IsDamage(target.Handle) == true && target.Fighter is not { IsDeadForActor: true })
                    target.ExecAttackHitReaction(request, this, isLast: false); // all numbers have been shown
                ShowHelp(target.Handle);
                return false;
            case DtHitType.Buff: ShowBuffs(); break;
            case DtHitType.Heal: Numbers?.OnHealDraw(); break;
            case DtHitType.Erace: Numbers?.OnEraceBuffDraw(); return false;
            case DtHitType.Recovery: Numbers?.OnResurrectionDraw(); break;
            case DtHitType.Non: Numbers?.OnDamageDrawThrow(target.Handle); break;
        }
        target.timelineController?.PlayHitEffect(hit, request.MultiHitFirst);
        return false;
    }

    static CAMERA_SHAKE_LV ShakeOf(in AttackHitEventInfo hit, bool isLast, bool ends)
    {
        if (ends)
            return CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_3;
        if (!isLast)
            return CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_0;
        return hit.reactionType >= AttackReactionType.DamageBig ? CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_2 : CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_1;
    }

    /// <summary>A gesture that doesn't hurt: what it gives comes at its height.</summary>
    void ShowHelp(ObjectHandle target)
    {
        if (!HasResult(target, NoBlow))
            return;
        Numbers?.OnHealDraw();
        Numbers?.OnResurrectionDraw();
        Numbers?.OnEraceBuffDraw();
        ShowBuffs();
    }

    /// <summary>On all whom its skill has helped or weakened. If it does both, what friends get comes after the blow.</summary>
    public void ShowBuffs()
    {
        touched.Clear();
        int friends = 0;
        if (CurrentSkillResult is not null)
            foreach (var result in CurrentSkillResult)
                if (result.Has(Buff | RegistBuff) && !touched.Contains(result.targetHandle))
                {
                    touched.Add(result.targetHandle);
                    friends += IsFriend(result.targetHandle) ? 1 : 0;
                }
        bool isForBoth = friends > 0 && friends < touched.Count;
        foreach (var handle in touched)
        {
            if (isForBoth && IsFriend(handle))
                continue;
            Numbers?.OnBuffDraw(handle);
            Numbers?.OnBuffResistDraw(handle);
        }
    }

    readonly List<ObjectHandle> touched = new(TargetsAtOnce);

    bool IsFriend(ObjectHandle other) =>
        Battle is { teamManager: var teams } && teams.GetTeamType(other) == teams.GetTeamType(User?.Handle ?? Handle);

    /// <summary>Its skill has done something like this to somebody.</summary>
    bool HasResult(ObjectHandle target, DTDamageAttribute attribute)
    {
        if (CurrentSkillResult is not null)
            foreach (var result in CurrentSkillResult)
                if (result.targetHandle == target && result.Has(attribute))
                    return true;
        return false;
    }

    // It is struck

    /// <summary>Feels a blow. The last one kills, if the battle has said so.</summary>
    /// <returns>Whether it ends a reversal in its own way, and how long both stand still in it.</returns>
    (bool Ends, float StillSec) ExecAttackHitReaction(in AttackHitReactionInfo request, CharacterProxy attacker, bool isLast)
    {
        var hit = request.Hit;
        bool dies = isLast && Fighter is { IsDeadForActor: true };
        if (isLast && !dies && Fighter is { IsDead: true })
            OnDeadEffect();
        bool isPlain = hit.sourceActionSetId == GameConst.BattleAttackActionName;
        bool misses = attacker.HasResult(Handle, Miss);
        float stillSec = (isPlain && !isLast) || misses ? 0 : hit.hitStopSec;
        var reaction = ChangeReaction(hit.reactionType, throws: !isPlain && CameraManager.Instance.GetScriptCameraEnable());
        if (dies)
            reaction = AttackReactionType.DIE;
        else if (misses)
            reaction = AttackReactionType.DamageSmall; // he leans out of its way
        if (dies)
        {
            OnDead();
            if (SetChangeFinishCamera(attacker, DTStageFinishCameraType.BlowFinish))
            {
                stillSec = FinishStopSec;
                GameSoundUtil.PlayBattleSE(SoundCueSheet.battle.CMN_LAST_HIT);
            }
        }
        var answer = dies ? AnswerTo(reaction) : Answer(reaction, attacker, isLast);
        RequestChangeActionSet(answer, 0, default, attacker.Self, option: DTBattleActionSetPlayOption.Damage,
            hitBack: IsPushed(reaction) ? hit.hitBackPower : 0, hitStop: stillSec, priority: dies ? DeathPriority : 0);
        if (!misses)
        {
            look.OnStruck(GetCharacterObject());
            timelineController?.PlayHitEffect(hit, request.MultiHitFirst);
            timelineController?.Stop(CharacterTimelineController.SequentialTimelineType.Aura, outPlay: false);
        }
        return (isLast && OnDamageReversalMode(), stillSec);
    }

    /// <summary>A plain attack throws nobody off his feet, nor does a skill whose picture has to stay as it is.</summary>
    static AttackReactionType ChangeReaction(AttackReactionType type, bool throws) => type switch
    {
        AttackReactionType.None => AttackReactionType.DamageSmall,
        AttackReactionType.DamageBlow when !throws => AttackReactionType.DamageBig,
        _ => type,
    };

    /// <summary>Some buffs let their owner answer an attack in his own way.</summary>
    /// <returns>An invalid set if he has answered it already.</returns>
    HashString Answer(AttackReactionType reaction, CharacterProxy attacker, bool isLast)
    {
        const int AtLastBlow = 1;
        var usual = AnswerTo(reaction);
        if (Battle is { timeStopManager.TimeStopRunning: true }
            || Fighter?.Affects is not { } affects
            || affects.GetBaseAffectParameter(BaseAffectType.BASE_DT_ACT_UNDERATTACK) is not [var branch, var time, var condition, ..]
            || ActionBranchDataTable.GetActionName(branch, reaction) is not { Length: > 0 } own || !IsMet(condition))
            return usual;
        if (time != 0)
            return time == AtLastBlow && isLast ? HashString.Create(own) : usual;
        return attacker.attackHitReactionExecCount > 1 ? default : HashString.Create(own);

        bool IsMet(int condition) => condition switch
        {
            0 => true,
            1 => attacker.DamageType != DtDamageType.Miss,
            2 => attacker.DamageType == DtDamageType.Miss,
            3 => attacker.DamageType == DtDamageType.Critical,
            _ => false,
        };
    }

    /// <summary>What its skill has come to.</summary>
    DtDamageType DamageType
    {
        get
        {
            var telling = CurrentSkillResult?.Find(static result => result.Has(Miss | Critical)) ?? default;
            if (telling.Has(Miss))
                return DtDamageType.Miss;
            return telling.Has(Critical) ? DtDamageType.Critical : DtDamageType.Normal;
        }
    }

    /// <summary>The set with which its build answers a blow; an invalid one if that doesn't move it.</summary>
    HashString AnswerTo(AttackReactionType type)
    {
        if (type is AttackReactionType.DIE or AttackReactionType.DIE_DOWN)
            return type == AttackReactionType.DIE ? GameConst.BattleDieActionName : GameConst.BattleDieDownActionName;
        var build = ModelTable.GetParameter(HashString.Create(CharacterId))?.damageReactionTableType ?? default;
        if (ReactionTable.GetReactionParam(build, HitReceiver.Status.Default, type) is not { } answer)
            return default;
        bool vanishes = answer.wexelVanish && Attribute == CharacterAttribute.Stand;
        return vanishes ? GameConst.BattleDamageVanishActionName : HashString.Create(answer.actionSetName);
    }

    /// <summary>Whom an overkill holds stays where he is.</summary>
    static bool IsPushed(AttackReactionType type) => Battle?.reversalManager.IsOverKill() != true
        && type is AttackReactionType.DamageHeavy or AttackReactionType.DamageBlow or AttackReactionType.DamagePull;

    public bool IsCurrentSkillTargetCounter(ObjectHandle target) => HasResult(target, CounterRevenge);
    public bool IsCurrentSkillTargetInvalidAtk() => CurrentSkillResult?.Exists(static result => result.Has(GorvemnileInvalidAtk)) == true;

    /// <summary>Ends the skill if nothing can hurt its target. True if it did.</summary>
    public bool ExecSkillCanselInvalidAtk()
    {
        if (!IsCurrentSkillTargetInvalidAtk())
            return false;
        foreach (var stopped in (ReadOnlySpan<ObjectHandle>)[ParrentHandle, CurrentActionSetPairHandle, Handle])
        {
            Manager.GetCharacterProxy(stopped)?.SetHitStop(CounteredSec);
            Manager.GetCharacterProxy(stopped)?.SetActionDone();
        }
        Manager.Each(static proxy => proxy.PauseBullets());
        Manager.SetForcusCamera();
        return true;
    }

    // The skill is over

    /// <summary>Shows what no blow has shown; who has fallen falls.</summary>
    public void OnEndDamageDraw()
    {
        if (IsCurrentSkillTargetInvalidAtk())
            Manager.Each(static proxy => proxy.EraseBullets()); // they have hung there since
        if (CurrentSkillResult is null || IsCurrentSkillTargetInvalidAtk())
            return;
        bool wasAnyHurt = false;
        foreach (var result in CurrentSkillResult)
        {
            if (Manager.GetCharacterProxy(result.targetHandle) is not { } target)
                continue;
            if (result.Has(Resurrection) && target.DieActionFlag)
            {
                target.OnResurection(effectDraw: true);
                target.RequestChangeActionSet(GameConst.BattleGetUpActionName, 0, default, target.Self);
            }
            bool wasHurt = Numbers?.OnEndActiveSkillEffect(result.targetHandle) == true;
            bool falls = target is { DieActionFlag: false, Fighter.IsDeadForActor: true };
            if (falls)
            {
                target.StartPlayDead(AttackReactionType.DIE_DOWN);
                target.SetChangeFinishCamera(this, DTStageFinishCameraType.CheapFinish);
            }
            else if (wasHurt)
            {
                if (target.Fighter is { IsDead: true })
                    target.OnDeadEffect();
                target.StartPlayDamage(AttackReactionType.DamageSmall);
            }
            wasAnyHurt |= wasHurt || falls;
        }
        if (wasAnyHurt && OnDamageReversalMode())
            Manager.FinishReversal();
        bool standsStill = Battle is { timeStopManager.TimeStopRunning: true, battleState: not BattleState.Result }; // a last blow ends it
        if (standsStill && CurrentSkillResult.Exists(static result => result.Has(World)))
            Battle?.timeStopManager.StartTimeStopEffect(Handle, tempTimeStopWait: 0, effectDraw: true);
    }

    public void StartPlayDamage(AttackReactionType type) =>
        RequestChangeActionSet(AnswerTo(type), 0, CurrentActionSetPairHandle, Self);

    public void StartPlayDead(AttackReactionType type)
    {
        RequestChangeActionSet(AnswerTo(type), 0, CurrentActionSetPairHandle, Self, priority: DeathPriority);
        OnDead();
    }

    // It falls, and stands up

    /// <summary>The battle waits until it has left the stage.</summary>
    void OnDead()
    {
        OnDeadEffect();
        bool isBoss = Fighter?.Member is { attribute: InTeamAttribute.Boss };
        secondsToFall = StatueActionResourceManager.Instance.FindBreakingFall(CharacterId)?.Length ?? (isBoss ? BossFallSec : FallSec);
        Manager.AddRetire(Handle);
    }

    /// <summary>A defeated enemy falls apart; those of the player's team lie there until somebody brings them back.</summary>
    void UpdateFall(float deltaTime)
    {
        if (secondsToFall <= 0 || ActionPause || (secondsToFall -= deltaTime) > 0 || Fighter?.Member is not { teamType: TeamType.Enemy })
            return;
        timelineController?.OnDeadDisappear();
        SetVisibility(false);
    }

    void OnDeadEffect()
    {
        ClearAbnormalityIdle(outPlay: true);
        timelineController?.OnDead();
    }

    public void OnDeadDisappear()
    {
        if (visibleFlag)
            timelineController?.OnDeadDisappear();
        SetWexelVisibility(false);
        Retired = true;
    }

    public void OnResurection(bool effectDraw = false)
    {
        if (effectDraw)
            timelineController?.OnHeal();
        Retired = DieActionFlag = false;
        secondsToFall = 0;
        if (Fighter?.Member is { IsFront: true })
            SetVisibility(true); // a defeated enemy had fallen apart
    }

    /// <summary>Lies there as the one who fell before.</summary>
    public void OnResumeDown()
    {
        RequestChangeActionSet(GameConst.BattleStayDownActionName, 0, default, Nobody);
        Retired = true;
    }
}
