/*
 * Stores buffs and the uses left of ability effects, and puts them back. Resume looks ability
 * effects up by id and creates none, so they must be in place before it runs.
 */
using System.Runtime.InteropServices;

namespace Qov;

public sealed partial class AffectStatus
{
    /// <summary>
    /// A buff without an end is stored with 0 seconds, which Resume takes as leaving the row's own
    /// time.
    /// </summary>
    public List<BuffResumeData> CreateBuffData() => buffs.ConvertAll(static buff => new BuffResumeData
    {
        buffId = buff.Row.id, level = buff.Level, seconds = float.IsFinite(buff.SecondsLeft) ? buff.SecondsLeft : 0,
    });

    /// <summary>Of abilities; buffs that can be used up begin anew.</summary>
    public List<AffectResumeData> CreateUseData() =>
    [
        .. affectList.valueList.SelectMany(static same => same).Distinct()
            .Where(static affect => !affect.IsFromBuff && affect.Param.usableCountMax >= 0)
            .Select(static affect => new AffectResumeData { affectId = affect.Param.Row.affectId, usableCount = affect.UsableCount }),
    ];

    public void Resume(CharacterStatusResumeData data)
    {
        foreach (var use in data.affectList)
            if (affectList.TryGetValue(HashString.Hash(use.affectId), out var same))
                same.Find(static affect => !affect.IsFromBuff)?.Restore(use.usableCount);
        RemoveAllBuffs();
        // SetBuff appends, so the last place is the buff just given. The span is needed to change
        // the struct in the list and not a copy.
        foreach (var stored in data.abnormal)
            if (SetBuff(HashString.Create(stored.buffId), stored.level, -1, default, SkillSlotType.Count) && stored.seconds > 0)
                CollectionsMarshal.AsSpan(buffs)[^1].SecondsLeft = stored.seconds;
        // Needed even without stored buffs, as restored uses may have marked effects as gone.
        CalcAffect();
    }
}
