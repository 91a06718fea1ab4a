/*
 * Keeps a character's buffs together with the effects they bring. SetBuff stores a BuffParam and
 * adds an affect for each effect of its abilities, tied to it by buffUniqueId; Remove takes both
 * away by that id. After a change the sums are made anew with CalcAffect, and then Tell announces
 * it.
 */
using static Qov.BattleManager;

namespace Qov;

public sealed partial class AffectStatus
{
    /// <summary>
    /// Shared by all characters and raised before use, so the first id is 1 and 0 stays free for
    /// Tell.
    /// </summary>
    static int lastUniqueId;

    readonly List<BuffParam> buffs = new(8);

    /// <summary>Given in this order.</summary>
    public IReadOnlyList<BuffParam> Buffs => buffs;

    /// <summary>A bit for each icon, as <see cref="EnumUtil.IsAbnormalStatus"/> reads them.</summary>
    public int IconBits
    {
        get
        {
            // Icons 1 and 3 give 2 + 8 = 10, and two buffs with one icon set a single bit. Only
            // icons from 0 to 31 have a bit of their own.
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
        // Remove neither sums nor tells, so a replacement causes one recalculation and one event,
        // both after the new buff is in.
        if (IndexOf(buffId) is >= 0 and var same)
            Remove(same);
        var given = new BuffParam(row, ++lastUniqueId, Math.Clamp(level, GameConst.AffectLevelMin, GameConst.AffectLevelMax), dealer, slot);
        buffs.Add(given);
        foreach (string ability in row.abilities)
            foreach (var (effect, values) in AbilityDataTable.EffectsOf(ability, given.Level))
                AddAffect(effect.affectId, EffectOf(given, effect, values, usableCount), calcAffect: false);
        CalcAffect();
        Tell(given.buffUniqueId);
        return true;
    }

    /// <summary>
    /// A count of 0 or more applies to all effects of the buff; a negative one leaves each effect
    /// its own giveLimit.
    /// </summary>
    static CharacterAffectParam EffectOf(in BuffParam buff, AbilityInfo.AbilityParam effect, int[] values, int usableCount) => new()
    {
        Row = null!,
        source = AffectSourceType.Buff,
        level = buff.Level,
        buffUniqueId = buff.buffUniqueId,
        usableCountMax = usableCount < 0 ? effect.giveLimit : usableCount,
        generalValues = values,
    };

    int IndexOf(HashString buffId)
    {
        for (int i = 0; i < buffs.Count; i++)
            if (buffs[i].buffId == buffId)
                return i;
        return -1;
    }

    public bool HasBuff(HashString buffId) => IndexOf(buffId) >= 0;
    public bool HasBuff(int uniqueId) => GetBuffParam(uniqueId) is not null;

    public BuffParam? GetBuffParam(int uniqueId)
    {
        foreach (var buff in buffs)
            if (buff.buffUniqueId == uniqueId)
                return buff;
        return null;
    }

    public void RemoveGroupBuffs(BuffGroup group) => RemoveBuffs(static (buff, group) => buff.buffGroup == group, group);
    public void RemoveAllBuffs() => RemoveBuffs(static (_, _) => true, 0);

    void RemoveBuffs<T>(Func<BuffParam, T, bool> isGone, T asked)
    {
        int before = buffs.Count;
        // After a removal the next buff slides into the same place, so i moves on only when a buff
        // stays.
        for (int i = 0; i < buffs.Count;)
            if (isGone(buffs[i], asked))
                Remove(i);
            else
                i++;
        if (buffs.Count == before)
            return;
        CalcAffect();
        Tell(0);
    }

    /// <summary>
    /// Whoever calls this must run CalcAffect afterwards. Going backwards keeps the remaining
    /// indexes right if a key disappears with its last effect.
    /// </summary>
    void Remove(int place)
    {
        int uniqueId = buffs[place].buffUniqueId;
        buffs.RemoveAt(place);
        for (int i = affectList.keyList.Count - 1; i >= 0; i--)
            RemoveAffects(affectList.keyList[i], uniqueId);
    }

    /// <summary>
    /// One used-up effect ends its whole buff, including the buff's other effects.
    /// </summary>
    protected override void OnUsedUp(AffectParam affect) =>
        RemoveBuffs(static (buff, used) => buff.buffUniqueId == used, affect.buffUniqueId);

    /// <param name="uniqueId">Of the buff that was given; 0 if some went.</param>
    void Tell(int uniqueId) => BattleManager.Instance?.PushEvent(BattleEventType.AbnormalStatusUpdate, character, IconBits, uniqueId);
}
