/*
 * Gives buffs to a character, resists them and takes them away. SetBuff weighs the resistance,
 * replaces a buff of the same id and adds one effect for each stack, each tied to its buff by
 * buffUniqueId. The Erace methods choose buffs by type or id and pass through EraceWhere, which
 * removes them with their effects and then sums anew. A removed buff waits in goneBuffs until
 * UpdateBuffState moves it to idleBuffs, from where NeedBuff hands it out again.
 */
namespace Qov.dtbattle;

/// <summary>How a buff is given.</summary>
/// <param name="hitRate">Taken from the resistance.</param>
/// <param name="isHitSkill">Its skill has hit.</param>
public readonly record struct BuffGift(ObjectHandle sourceHandle, int durationTurns, DTBuffSourceType sourceType, int hitRate = 100,
    bool selfBuff = false, bool fromAssistStatue = false, StatueType attackerStatueType = StatueType.None,
    StatueType receiverStatueType = StatueType.None, bool isHitSkill = true);

public sealed partial class CharacterAffectGroup
{
    /// <summary>
    /// Shared by all groups and raised before use, so the first id is 1; ResumeBuff relies on this
    /// when it turns away ids below 1.
    /// </summary>
    static int buffUniqueIdCount;

    static bool IsEraceAreaChanged(DTBuffEraceType type) =>
        type is not (DTBuffEraceType.NONE or DTBuffEraceType.UP_TYPE or DTBuffEraceType.HEAL_TYPE);

    static bool IsEraceOverKill(DTBuffEraceType type) => type is DTBuffEraceType.BIND_TYPE or DTBuffEraceType.HEAL_TYPE
        or DTBuffEraceType.COUNTER_TYPE or DTBuffEraceType.SEAL_TYPE or DTBuffEraceType.ZENDRITH_TYPE;

    /// <summary>False when the buff doesn't exist, or was resisted.</summary>
    public bool SetBuff(int buffHash, in BuffGift gift)
    {
        if (gift.durationTurns <= 0 || dtSkillDataTable.GetBuffData(buffHash) is not { } data)
            return false;
        var same = Find(buffHash);
        // What adds to itself is not resisted again.
        if ((same is null || !data.ableStack) && CheckResist(data.resist, gift))
            return false;
        // A buff that stacks is made new as well, with a new id and fresh turns; only its stack
        // number is carried over.
        var buff = NeedBuff();
        buff.Begin(data, ++buffUniqueIdCount, gift.durationTurns, gift.sourceType, gift.sourceHandle, gift.selfBuff, gift.fromAssistStatue);
        if (same is not null)
        {
            // The setter caps the number: with a maximum of 3, a buff at 2 goes to 3 and one at 3
            // stays there. This has to be read before the old buff is let go.
            if (data.ableStack)
                buff.CurrentStackNum = same.CurrentStackNum + 1;
            Remove(same);
        }
        buffs.Add(buff);
        // The old buff's effects went with it, so those of the earlier stacks are added again too:
        // 3 stacks make 3 calls.
        for (int i = 0; i < buff.CurrentStackNum; i++)
            AddAffect(data.affectID, EffectOf(buff, level: -1, data.Params), calcAffect: true);
        return true;
    }

    /// <summary>Buffs that have gone, and those among them that may serve again.</summary>
    readonly List<CharacterAffectBuff> goneBuffs = [];
    readonly Stack<CharacterAffectBuff> idleBuffs = [];

    CharacterAffectBuff NeedBuff() => idleBuffs.TryPop(out var used) ? used : CharacterAffectBuff.Create();

    static CharacterAffectParam EffectOf(CharacterAffectBuff buff, int level, int[] values) => new()
    {
        Row = null!,
        source = AffectSourceType.Buff,
        level = level,
        usableCountMax = buff.Buff.giveLimit,
        buffUniqueId = buff.buffUniqueId,
        generalValues = values,
    };

    /// <summary>Only a resistance that is weighed against the skill leaves it to chance.</summary>
    public bool CheckResist(DTBuffResistCategory category, in BuffGift gift)
    {
        if (category == DTBuffResistCategory.NONE)
            return true;
        if (category == DTBuffResistCategory.HIT)
            return !gift.isHitSkill;
        if (Owner is not { } owner)
            return true;
        int affinity = DtStatueAffinityTable.GetBuffResistParam(gift.attackerStatueType, gift.receiverStatueType, owner.battle.BattleMode);
        // A resistance of 130 against a hitRate of 100 and an affinity of 0 leaves 30, so the buff
        // is resisted when the roll is below 30.
        return owner.Status.GetResistanceValue(category) - gift.hitRate - affinity > owner.battle.GetRandomInteger(0, 100);
    }

    /// <summary>
    /// An eraceNum of 0 or less takes away all that match.
    /// </summary>
    public bool EraceBuff(DTBuffEraceType eraceType, int eraceNum = 0) =>
        eraceType != DTBuffEraceType.NONE
        && EraceWhere((int)eraceType, static (buff, type) => (int)buff.Buff.eraceId == type, eraceNum > 0 ? eraceNum : int.MaxValue);

    public void EraceBuffAreaChanged() => EraceWhere(0, static (buff, _) => IsEraceAreaChanged(buff.Buff.eraceId));
    public void EraceBuffOverKill() => EraceWhere(0, static (buff, _) => IsEraceOverKill(buff.Buff.eraceId));
    public void EraceAllBuff() => EraceWhere(0, static (_, _) => true);

    public void EraceBuffId(HashString buffId)
    {
        // Spares the new summing in EraceWhere when there is no such buff.
        if (Find(buffId.hash) is not null)
            EraceWhere(buffId.hash, static (buff, id) => buff.buffId.hash == id);
    }

    CharacterAffectBuff? Find(int buffHash)
    {
        foreach (var buff in buffs)
            if (buff.buffId.hash == buffHash)
                return buff;
        return null;
    }

    /// <param name="what">What the question is about.</param>
    bool EraceWhere(int what, Func<CharacterAffectBuff, int, bool> isGone, int most = int.MaxValue)
    {
        if (buffs.Count == 0)
            return false;
        int before = buffs.Count;
        // The place moves on only when nothing was removed, since a removal shifts the next buff
        // into it. Buffs without an affectID are passed over and stay.
        for (int i = 0; i < buffs.Count && before - buffs.Count < most;)
            if (buffs[i].Buff.affectID.Length > 0 && isGone(buffs[i], what))
                Remove(buffs[i]);
            else
                i++;
        CalcAffect();
        return buffs.Count < before;
    }

    /// <summary>What the buff does, once for each of its stacks.</summary>
    public IReadOnlyList<CharacterAffect> GetAffectsOf(CharacterAffectBuff buff) =>
        affectList.TryGetValue(HashString.Hash(buff.Buff.affectID), out var same)
            ? same.FindAll(affect => affect.Param.buffUniqueId == buff.buffUniqueId) : [];

    void Remove(CharacterAffectBuff buff)
    {
        RemoveAffects(buff);
        buffs.Remove(buff);
        // Not straight to idleBuffs, or NeedBuff could overwrite it before UpdateBuffState has
        // run.
        goneBuffs.Add(buff);
    }

    void RemoveAffects(CharacterAffectBuff buff) => RemoveAffects(HashString.Hash(buff.Buff.affectID), buff.buffUniqueId);
}
