using static Qov.dtbattle.DTDamageAttribute;

namespace Qov.dtbattle;

// What its blows do, and what others' do to it. The battle has decided all of it before the first blow: the clip only says when it is seen.
public sealed partial class CharacterProxy
{
    const DTDamageAttribute NoBlow = Recover | Buff | Calmivor | Resurrection | EraceBuff;
    const int DeathPriority = 10;

    /// <summary>A blow that is countered stops here.</summary>
    const float CounteredSec = 10;

    static readonly Dictionary<AttackReactionType, HashString> reactions = new()
    {
        [AttackReactionType.DamageSmall] = GameConst.BattleSmallDamageActionName,
        [AttackReactionType.DamageBig] = GameConst.BattleBigDamageActionName,
        [AttackReactionType.DamageHeavy] = GameConst.BattleHeavyDamageActionName,
        [AttackReactionType.DamageBlow] = GameConst.BattleDamageBlowActionName,
        [AttackReactionType.DIE] = GameConst.BattleDieActionName,
        [AttackReactionType.DIE_DOWN] = GameConst.BattleDieDownActionName,
    };

    /// <summary>Until its knees are on the ground.</summary>
    const float FallSec = 0.62f;

    float secondsToFall;
    readonly List<AttackHitReactionInfo> attackHitReactionRequest = [];
    int attackHitReactionExecCount;
    CharacterUIController? uiController;

    /// <summary>A blow that waits for its time.</summary>
    sealed record AttackHitReactionInfo(AttackHitEventInfo Hit)
    {
        public float SecondsLeft;
    }

    /// <summary>The results of the skill that is being shown.</summary>
    public List<SkillResultInfo>? CurrentSkillResult { get; set; }

    public List<ObjectHandle> CurrentSkillTargetList { get; set; } = [];
    public DamageRactionTableType damageReactionTableType { get; private set; }

    /// <summary>The numbers that appear as it strikes; those of whom it helps.</summary>
    CharacterUIController? Numbers => CharacterProxyManager.Instance.GetCharacterProxy(ParrentHandle)?.Numbers
        ?? (Attribute == CharacterAttribute.Stand && PairProxy is { } main ? main.Numbers : uiController);

    /// <summary>Takes up what a skill has done, before it is played.</summary>
    public void BeginSkill(BattleManager battle, List<SkillResultInfo> results, List<ObjectHandle> targets)
    {
        (CurrentSkillResult, CurrentSkillTargetList) = (results, targets);
        attackHitReactionRequest.Clear();
        attackHitReactionExecCount = 0;
        (uiController ??= new(battle)).Init(results);
    }

    /// <summary>A blow of its clip or bullet lands.</summary>
    public void OnAttackHitEvent(AttackHitEventInfo hit)
    {
        for (int i = 0; i < hit.hitCount; i++)
            attackHitReactionRequest.Add(new(hit) { SecondsLeft = hit.hitIntervalSec * i });
    }

    /// <summary>Splits the damage of the running skill into hits, each so many percent.</summary>
    public void SetSkillDamageDivideRate(int[] rates, bool isCreateCharacterSkill)
    {
        if (isCreateCharacterSkill || rates.Length == 0 || CurrentSkillResult is not { } results)
            return;
        foreach (var result in results)
        {
            if (result.Has(NoBlow))
                continue;
            long left = result.hpDamageTotal;
            var hits = new long[rates.Length];
            for (int i = 0; i < rates.Length; i++)
                left -= hits[i] = Math.Min(left, (long)Math.Round(result.hpDamageTotal * rates[i] * 0.01));
            Numbers?.SetHitRate(result.targetHandle, hits);
        }
    }

    /// <summary>Blows are felt strictly one after the other.</summary>
    void UpdateAttackHitReaction(float deltaTime)
    {
        for (int i = attackHitReactionExecCount; i < attackHitReactionRequest.Count; i++)
        {
            var request = attackHitReactionRequest[i];
            request.SecondsLeft -= deltaTime;
            if (request.SecondsLeft > 0 || i != attackHitReactionExecCount)
                continue;
            if (i == 0 && ExecSkillCanselInvalidAtk())
                return;
            attackHitReactionExecCount++;
            foreach (var target in CurrentActionSetTargetHandleList.ToArray())
                if (CharacterProxyManager.Instance.GetCharacterProxy(target) is { } hit)
                    Strike(hit, request.Hit);
        }
    }

    void Strike(CharacterProxy target, in AttackHitEventInfo hit)
    {
        switch (hit.hitType)
        {
            case DtHitType.Damage when IsCurrentSkillTargetCounter(target.Handle):
                SetHitStop(CounteredSec);
                SetActionDone();
                break;
            case DtHitType.Damage when Numbers?.OnDamageDraw(target.Handle, out bool isLast) == true:
                target.React(hit, Handle, isLast);
                SetHitStop(hit.hitStopSec);
                break;
            case DtHitType.Buff:
                foreach (var helped in CurrentSkillTargetList)
                    Numbers?.OnBuffDraw(helped);
                break;
            case DtHitType.Heal: Numbers?.OnHealDraw(); break;
            case DtHitType.Erace: Numbers?.OnEraceBuffDraw(); break;
            case DtHitType.Recovery: Numbers?.OnResurrectionDraw(); break;
            case DtHitType.Non: Numbers?.OnDamageDrawThrow(target.Handle); break;
        }
    }

    /// <summary>Feels a blow. The last one kills, if the battle has said so.</summary>
    void React(in AttackHitEventInfo hit, ObjectHandle attacker, bool isLast)
    {
        bool dies = isLast && Fighter is { IsDeadForActor: true };
        var reaction = dies ? AttackReactionType.DIE : Weaken(hit.reactionType);
        RequestChangeActionSet(reactions.GetValueOrDefault(reaction, GameConst.BattleSmallDamageActionName), 0, default, [attacker], option: DTBattleActionSetPlayOption.Damage,
            hitBack: reaction == AttackReactionType.DamageHeavy ? hit.hitBackPower : 0, hitStop: hit.hitStopSec, priority: dies ? DeathPriority : 0);
        if (dies)
            OnDead();
        PlayHitEffect(hit);
    }

    /// <summary>Everybody keeps his place in this battle: nobody is blown away.</summary>
    static AttackReactionType Weaken(AttackReactionType type) => type switch
    {
        AttackReactionType.None => AttackReactionType.DamageSmall,
        AttackReactionType.DamageBlow => AttackReactionType.DamageBig,
        _ => type,
    };

    public bool IsCurrentSkillTargetCounter(ObjectHandle target) => CurrentSkillResult?.Exists(result => result.targetHandle == target && result.Has(CounterRevenge)) == true;
    public bool IsCurrentSkillTargetInvalidAtk() => CurrentSkillResult?.Exists(static result => result.Has(GorvemnileInvalidAtk)) == true;

    /// <summary>Ends the skill if nothing can hurt its target. True if it did.</summary>
    public bool ExecSkillCanselInvalidAtk()
    {
        if (!IsCurrentSkillTargetInvalidAtk())
            return false;
        SetHitStop(CounteredSec);
        SetActionDone();
        return true;
    }

    public bool IsOverkill(ObjectHandle target) => false;

    /// <summary>The skill is over: shows what no blow has shown, and who has fallen falls.</summary>
    public void OnEndDamageDraw()
    {
        if (CurrentSkillResult is null || IsCurrentSkillTargetInvalidAtk())
            return;
        foreach (var result in CurrentSkillResult)
        {
            if (CharacterProxyManager.Instance.GetCharacterProxy(result.targetHandle) is not { } target)
                continue;
            if (result.Has(Resurrection) && target.DieActionFlag)
            {
                target.OnResurection();
                target.RequestChangeActionSet(GameConst.BattleGetUpActionName, 0, default, [target.Handle]);
            }
            bool wasHurt = Numbers?.OnEndActiveSkillEffect(result.targetHandle) == true;
            if (target is { DieActionFlag: false, Fighter.IsDeadForActor: true })
                target.StartPlayDead(AttackReactionType.DIE_DOWN);
            else if (wasHurt)
                target.StartPlayDamage(AttackReactionType.DamageSmall);
        }
    }

    public void StartPlayDamage(AttackReactionType type) => RequestChangeActionSet(reactions[type], 0, CurrentActionSetPairHandle, [Handle]);

    public void StartPlayDead(AttackReactionType type)
    {
        RequestChangeActionSet(reactions[type], 0, CurrentActionSetPairHandle, [Handle], priority: DeathPriority);
        OnDead();
    }

    /// <summary>The battle waits until it has left the stage.</summary>
    void OnDead()
    {
        secondsToFall = FallSec;
        CharacterProxyManager.Instance.AddRetire(Handle);
    }

    void UpdateFall(float deltaTime)
    {
        if (secondsToFall > 0 && (secondsToFall -= deltaTime) <= 0)
            FallApart();
    }

    public void OnDeadDisappear()
    {
        SetWexelVisibility(false);
        Retired = true;
    }

    public void OnResurection() => Retired = DieActionFlag = false;

    /// <summary>Lies there as the one who fell before.</summary>
    public void OnResumeDown()
    {
        RequestChangeActionSet(GameConst.BattleStayDownActionName, 0, default, []);
        Retired = true;
    }
}
