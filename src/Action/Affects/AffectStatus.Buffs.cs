using static Qov.BattleManager;

namespace Qov;

public sealed partial class AffectStatus
{
    static readonly Predicate<BuffParam> isOver = static buff => buff.SecondsLeft <= 0;
    static int lastUniqueId;

    readonly List<BuffParam> buffs = new(8);

    /// <summary>Given in this order.</summary>
    public IReadOnlyList<BuffParam> Buffs => buffs;

    /// <summary>A bit for each icon, as <see cref="EnumUtil.IsAbnormalStatus"/> reads them.</summary>
    public int IconBits
    {
        get
        {
            int bits = 0;
            foreach (var buff in buffs)
                bits |= 1 << (int)buff.Row.icon;
            return bits;
        }
    }

    /// <summary>The same buff once more takes the place of the first. False if there is no such buff.</summary>
    /// <param name="usableCount">-1: no limit.</param>
    public bool SetBuff(HashString buffId, int level, int usableCount, ObjectHandle dealer, SkillSlotType slot)
    {
        if (StateAbnormalityTable.GetParameter(buffId) is not { } row)
            return false;
        Remove(Find(buffId));
        var given = new BuffParam(row, ++lastUniqueId, Math.Clamp(level, GameConst.AffectLevelMin, GameConst.AffectLevelMax), dealer, slot);
        buffs.Add(given);
        foreach (string ability in row.abilities)
            foreach (var (effect, pairs) in AbilityDataTable.EffectsOf(ability))
                AddAffect(effect.affectId, EffectOf(given, effect, pairs, usableCount), calcAffect: false);
        CalcAffect();
        Tell(given.buffUniqueId);
        return true;
    }

    static CharacterAffectParam EffectOf(BuffParam buff, AbilityInfo.AbilityParam effect, int[] pairs, int usableCount)
    {
        int[] values = new int[pairs.Length / 2];
        for (int i = 0; i < values.Length; i++)
            values[i] = CharacterAffectParam.GetAffectParamValue(buff.Level, pairs[2 * i], pairs[2 * i + 1]);
        return new()
        {
            Row = null!,
            source = AffectSourceType.Buff,
            level = buff.Level,
            buffUniqueId = buff.buffUniqueId,
            usableCountMax = usableCount < 0 ? effect.giveLimit : usableCount,
            generalValues = values,
        };
    }

    BuffParam? Find(HashString buffId)
    {
        foreach (var buff in buffs)
            if (buff.buffId == buffId)
                return buff;
        return null;
    }

    public bool HasBuff(HashString buffId) => Find(buffId) is not null;
    public bool HasBuff(int uniqueId) => GetBuffParam(uniqueId) is not null;

    public BuffParam? GetBuffParam(int uniqueId)
    {
        foreach (var buff in buffs)
            if (buff.buffUniqueId == uniqueId)
                return buff;
        return null;
    }

    public void RemoveGroupBuffs(BuffGroup group) => RemoveBuffs(buff => buff.buffGroup == group);
    public void RemoveAllBuffs() => RemoveBuffs(static _ => true);

    void RemoveBuffs(Predicate<BuffParam> isGone)
    {
        int before = buffs.Count;
        for (int i = 0; i < buffs.Count;)
            if (isGone(buffs[i]))
                Remove(buffs[i]);
            else
                i++;
        if (buffs.Count == before)
            return;
        CalcAffect();
        Tell(0);
    }

    void Remove(BuffParam? buff)
    {
        if (buff is null)
            return;
        buffs.Remove(buff);
        for (int i = affectList.keyList.Count - 1; i >= 0; i--)
            RemoveAffects(affectList.keyList[i], buff.buffUniqueId);
    }

    protected override void OnUsedUp(AffectParam affect) => RemoveBuffs(buff => buff.buffUniqueId == affect.buffUniqueId);

    /// <param name="uniqueId">Of the buff that was given; 0 if some went.</param>
    void Tell(int uniqueId) => BattleManager.Instance?.PushEvent(BattleEventType.AbnormalStatusUpdate, character, IconBits, uniqueId);
}
