using System.Runtime.InteropServices;

namespace Qov.dtbattle;

/// <summary>What the figures add to a number or a text as it appears.</summary>
public interface ISkillEffects
{
    void OnHeal(ObjectHandle target) { }
    void OnErace(ObjectHandle target) { }
    void OnPlayBufEffect(ObjectHandle target, CharacterAffectBuff buff) { }
}

/// <summary>
/// The battle knows at once what a skill has done; this tells it hit by hit, as the character strikes. The numbers of a target
/// add up to what it lost, and the last hit on a team brings the team's sum.
/// </summary>
public sealed class CharacterUIController(BattleManager battle, ISkillEffects? effects = null)
{
    const int ResultsAtOnce = 16;
    const DTDamageAttribute Kinds =
        DTDamageAttribute.Recover | DTDamageAttribute.Buff | DTDamageAttribute.EraceBuff | DTDamageAttribute.Resurrection;
    const DTDamageAttribute Affinities = DTDamageAttribute.AffinityWin | DTDamageAttribute.AffinityLose;

    /// <summary>Of the last skill; they are changed where they lie.</summary>
    readonly List<ActiveSkillParam> results = new(ResultsAtOnce);
    readonly TotalDamageData[] totals = [new(), new(), new()];
    bool isChainDrawn;

    /// <summary>How the damage is spread over the blows.</summary>
    public SkillDamage Damage { get; } = new();

    /// <summary>Holds a skill's results.</summary>
    public bool HasSkill { get; private set; }

    Span<ActiveSkillParam> Results => CollectionsMarshal.AsSpan(results);

    public void Init()
    {
        HasSkill = isChainDrawn = false;
        results.Clear();
        Damage.Clear();
        foreach (var total in totals)
            total.Clear();
    }

    /// <summary>Takes what a skill has done. What was not yet shown of the last one is forgotten.</summary>
    public void Init(List<SkillResultInfo> skillResultList)
    {
        Init();
        HasSkill = true;
        foreach (var result in skillResultList)
        {
            bool isSilent = (result.damageStatus & DTDamageStatus.Affect) != 0 && result.hpDamageTotal == 0;
            if (isSilent || result.Has(DTDamageAttribute.Calmivor | DTDamageAttribute.CounterRevenge))
                continue;
            var shown = new ActiveSkillParam(result, battle.teamManager.GetTeamType(result.targetHandle));
            if (shown.isDamage)
                shown.loss = Damage.Add(shown.totalDamage);
            results.Add(shown);
            totals[(int)shown.teamType].Add(shown);
        }
    }

    /// <summary>Divides the damage of one half of the skill over the hits of an attack.</summary>
    public void SetHitRate(ObjectHandle target, int category, params ReadOnlySpan<long> damages)
    {
        foreach (var result in results)
            if (result.handle == target && result.category == category)
                result.loss?.Split(damages);
    }

    public bool IsDamage(ObjectHandle handle)
    {
        foreach (var result in results)
            if (result.isDamage && result.handle == handle)
                return true;
        return false;
    }

    /// <summary>Shows the target's next hit; false when it has none left.</summary>
    /// <param name="finalHit">Neither half of the skill strikes him once more.</param>
    public bool OnDamageDraw(ObjectHandle handle, out bool finalHit)
    {
        finalHit = false;
        if (NextDamage(handle) is not { } result)
            return false;
        DrawHits(result, all: false);
        finalHit = NextDamage(handle) is null;
        return true;
    }

    /// <summary>A hit that nobody sees.</summary>
    public void OnDamageDrawThrow(ObjectHandle handle) => NextDamage(handle)?.loss!.Skip();

    /// <summary>Shows all hits that the target still has to take, as one.</summary>
    public bool OnAllDamageDraw(ObjectHandle handle)
    {
        if (NextDamage(handle) is not { } result)
            return false;
        DrawHits(result, all: true);
        return true;
    }

    public void OnHealDraw() => DrawAll(DTDamageAttribute.Recover);
    public void OnResurrectionDraw() => DrawAll(DTDamageAttribute.Resurrection);
    public void OnEraceBuffDraw() => DrawAll(DTDamageAttribute.EraceBuff);

    /// <summary>Shows the target's new buffs. What a whole team gets is told in words once.</summary>
    public void OnBuffDraw(ObjectHandle handle)
    {
        bool hasPlayed = false;
        foreach (ref var result in Results)
        {
            if (!result.Waits(handle, DTDamageAttribute.Buff) || battle.GetCharacter(handle) is not { } character)
                continue;
            result.pending &= ~DTDamageAttribute.Buff;
            if (hasPlayed || character.IsDeadForActor)
                continue;
            foreach (var buff in character.Affects.GetPlayBuffList())
            {
                if (buff.sourceType != DTBuffSourceType.Category || !buff.AddThisTurn(false))
                    continue;
                hasPlayed = true;
                effects?.OnPlayBufEffect(handle, buff);
                DrawChain();
                if (result.isShowBuffText && buff.ShortExplainTextLabel.Length > 0)
                    battle.ShowBuffText(character, buff);
            }
        }
        if (!hasPlayed)
            return;
        var team = battle.teamManager.GetTeamType(handle);
        foreach (ref var other in Results)
            other.isShowBuffText &= other.teamType != team;
    }

    /// <summary>Shows that the target resisted, once.</summary>
    public void OnBuffResistDraw(ObjectHandle handle)
    {
        bool hasShown = false;
        foreach (ref var result in Results)
        {
            if (!result.Waits(handle, DTDamageAttribute.RegistBuff) || battle.GetCharacter(handle) is not { } character)
                continue;
            result.pending &= ~DTDamageAttribute.RegistBuff;
            if (hasShown || character.IsDeadForActor)
                continue;
            hasShown = true;
            DrawChain();
            battle.ShowBuffResist(handle);
        }
    }

    /// <summary>The skill is over: shows whatever the target has not been shown yet. True if there was damage.</summary>
    public bool OnEndActiveSkillEffect(ObjectHandle handle)
    {
        if (!HasSkill)
            return false;
        bool hasDamage = false;
        while (OnAllDamageDraw(handle))
            hasDamage = true;
        OnHealDraw();
        OnBuffDraw(handle);
        OnBuffResistDraw(handle);
        OnEraceBuffDraw();
        OnResurrectionDraw();
        return hasDamage;
    }

    /// <summary>Everybody whom the skill reached.</summary>
    public IEnumerable<ObjectHandle> Targets => results.Select(static result => result.handle).Distinct();

    /// <summary>Damage at the end of a turn, without a skill.</summary>
    public void OnDamageDrawOnly(ObjectHandle handle, long hpDamage) => ShowDamage(handle, hpDamage, hpDamage, DTDamageAttribute.None);

    public void OnHealDrawOnly(ObjectHandle handle, long healNum) => ShowDamage(handle, healNum, healNum, DTDamageAttribute.Recover);

    ActiveSkillParam? NextDamage(ObjectHandle handle)
    {
        foreach (var result in results)
            if (result.HasHits && result.handle == handle)
                return result;
        return null;
    }

    void DrawAll(DTDamageAttribute kind)
    {
        foreach (ref var result in Results)
        {
            if ((result.pending & kind) == 0)
                continue;
            result.pending &= ~kind;
            DrawChain();
            if (kind == DTDamageAttribute.Recover)
                effects?.OnHeal(result.handle);
            if (kind != DTDamageAttribute.EraceBuff)
                ShowWhole(result);
            else if (battle.GetCharacter(result.handle) is { IsDeadForActor: false })
                effects?.OnErace(result.handle);
        }
    }

    void DrawHits(in ActiveSkillParam result, bool all)
    {
        var (sum, damage) = result.loss!.Strike(all);
        ShowDamage(result.handle, LostBefore(result) + sum, damage, result.damageAttribute);
        DrawChain();
        var total = totals[(int)result.teamType];
        foreach (var other in results)
            if (other.HasHits && other.teamType == result.teamType)
                return;
        if (total.isDrawn)
            return;
        total.isDrawn = true;
        battle.ShowHud(BattleUIEventType.ShowTurnMaxDamage,
            new TeamDamage(result.teamType, total.totalDamage, total.originalTotalDamage, total.damageAttribute, total.num));
    }

    /// <summary>By the skill's other half, which has struck the same one.</summary>
    long LostBefore(in ActiveSkillParam current)
    {
        long sum = 0;
        foreach (var other in results)
            if (other.loss != current.loss && other.handle == current.handle && other.loss is { IsOver: true })
                sum += other.totalDamage;
        return sum;
    }

    void DrawChain()
    {
        if (isChainDrawn)
            return;
        isChainDrawn = true;
        battle.ShowHud(BattleUIEventType.SetAndShowChainInfo);
    }

    void ShowWhole(in ActiveSkillParam result) => ShowDamage(result.handle, result.totalDamage, result.totalDamage, result.damageAttribute);

    void ShowDamage(ObjectHandle handle, long sum, long damage, DTDamageAttribute attribute) =>
        battle.ShowHud(BattleUIEventType.ShowDamage, new ShownDamage(handle, sum, damage, attribute));

    /// <summary>What one half of the skill did to one target.</summary>
    struct ActiveSkillParam(in SkillResultInfo result, TeamType team)
    {
        public readonly ObjectHandle handle = result.targetHandle;
        public readonly TeamType teamType = team;
        public readonly int category = result.category;
        public readonly DTDamageAttribute damageAttribute = result.damageAttribute;
        public readonly long totalDamage = result.hpDamageTotal, originalTotalDamage = result.hpDamageTotalWithoutChain;

        /// <summary>None for what hurts nobody.</summary>
        public SkillDamage.Loss? loss;

        /// <summary>The kinds of results that are still to be shown.</summary>
        public DTDamageAttribute pending = result.damageAttribute & (Kinds | DTDamageAttribute.RegistBuff);

        public bool isShowBuffText = true;

        public readonly bool isDamage => (damageAttribute & Kinds) == 0;
        public readonly bool HasHits => loss is { IsOver: false };
        public readonly bool Waits(ObjectHandle target, DTDamageAttribute kind) => handle == target && (pending & kind) != 0;
    }

    sealed class TotalDamageData
    {
        public long totalDamage, originalTotalDamage;
        public DTDamageAttribute damageAttribute;
        public int num;
        public bool isDrawn;
        ObjectHandle last, lastHurt;

        public void Clear()
        {
            totalDamage = originalTotalDamage = num = 0;
            damageAttribute = DTDamageAttribute.None;
            isDrawn = false;
            last = lastHurt = default;
        }

        public void Add(in ActiveSkillParam result)
        {
            totalDamage += result.totalDamage;
            originalTotalDamage += result.originalTotalDamage;
            if (!last.Valid)
                damageAttribute = result.damageAttribute;
            else if (result.handle != last && (damageAttribute & Affinities & ~result.damageAttribute) != 0)
                damageAttribute = DTDamageAttribute.None; // only what holds for all of them is told
            last = result.handle;
            if (result.totalDamage == 0 || result.handle == lastHurt)
                return; // a sum is told of those who have lost something
            lastHurt = result.handle;
            num++;
        }
    }
}
