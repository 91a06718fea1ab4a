/*
 * Saves the effects and buffs of a character as plain records and builds them up again from these.
 * The TakeDown methods fill the records. On the way back the order matters: ResumeAffect matches
 * saved effects with those present and removes stored ones without a match, ResumeBuff then makes
 * the buffs with their effects, and ResumeConditions comes last to restore what was at work and
 * sum it up. If ResumeBuff ran before ResumeAffect, the effects it had just added would be removed
 * again.
 */
namespace Qov.dtbattle;

/// <summary>An effect's state as saved with the battle. What it does comes from the tables again.</summary>
public sealed class CharacterAffectResumeData
{
    public int sourceAffectIdHashCode { get; set; }
    public int level { get; set; }
    public int sourceAbilityIdHashCode { get; set; }
    public int abilityAffectListIndex { get; set; }
    /// <summary>
    /// Part of what tells one effect from another in IsOf, next to the source and the ids.
    /// </summary>
    public int resumeCheckKey { get; set; }
    public int[] generalValues { get; set; } = [];
    public int buffUniqueId { get; set; }
    public AffectSourceType source { get; set; }
    public int usableCount { get; set; }
    public long reciveDamageLog { get; set; }
    public long reciveBarrierLog { get; set; }
    /// <summary>
    /// Still the initial value when the effect has never been at work.
    /// </summary>
    public int durationTurns { get; set; }

    /// <summary>How often it was at work, 0 for not at all; null in older records.</summary>
    public int? atWork { get; set; }
}

/// <summary>A buff's state as saved with the battle.</summary>
public sealed class CharacterAffectBuffResumeData
{
    /// <summary>
    /// Finds the buff's table row again; a buff whose row is gone is dropped on the way back.
    /// </summary>
    public int buffHash { get; set; }
    public int buffUniqueId { get; set; }
    public int durationTurns { get; set; }
    /// <summary>
    /// The turns it was given for, where durationTurns holds those that have passed.
    /// </summary>
    public int durationTurnsMax { get; set; }
    public bool selfSelf { get; set; }
    public bool fromAssistStatue { get; set; }
    public DTBuffSourceType sourceType { get; set; }
    public ObjectHandle sourceHandle { get; set; }
    public int currentStackNum { get; set; }
}

public sealed partial class CharacterAffectGroup
{
    readonly Stock<CharacterAffectResumeData> effectRecords = new();
    readonly Stock<CharacterAffectBuffResumeData> buffRecords = new();

    public void TakeDown(List<CharacterAffectResumeData> records)
    {
        // Runs on across all the lists, so the records fill up without gaps and its final value is
        // where they end.
        int count = 0;
        foreach (var same in affectList.valueList)
            foreach (var affect in Spread(same))
                if (IsStored(affect.Param.source))
                    TakeDown(affect, records.Need(count++, effectRecords));
        records.EndAt(count, effectRecords);
    }

    static void TakeDown(CharacterAffect affect, CharacterAffectResumeData record)
    {
        ref readonly var param = ref affect.Param;
        record.sourceAffectIdHashCode = param.sourceAffectIdHash;
        record.level = param.level;
        record.sourceAbilityIdHashCode = param.sourceAbilityIdHash;
        record.abilityAffectListIndex = param.abilityAffectListIndex;
        record.resumeCheckKey = param.resumeCheckKey;
        record.generalValues = param.generalValues;
        record.buffUniqueId = param.buffUniqueId;
        record.source = param.source;
        record.usableCount = affect.UsableCount;
        record.reciveDamageLog = affect.reciveDamageLog;
        record.reciveBarrierLog = affect.reciveBarrierLog;
        record.durationTurns = affect.DurationTurns;
        // One number holds both facts: 0 for idle, 1 for at work without a count, and 3 for an
        // effect that counts three times.
        record.atWork = affect.IsPrvs ? Math.Max(1, affect.AmpliAffectNum) : 0;
    }

    public void TakeDown(List<CharacterAffectBuffResumeData> records)
    {
        for (int i = 0; i < buffs.Count; i++)
        {
            var (buff, record) = (buffs[i], records.Need(i, buffRecords));
            record.buffHash = buff.buffId.hash;
            record.buffUniqueId = buff.buffUniqueId;
            record.durationTurns = buff.DurationTurns;
            record.durationTurnsMax = buff.turns;
            record.selfSelf = buff.SelfBuff;
            record.fromAssistStatue = buff.FromAssistStatue;
            record.sourceType = buff.sourceType;
            record.sourceHandle = buff.sourceHandle;
            record.currentStackNum = buff.CurrentStackNum;
        }
        records.EndAt(buffs.Count, buffRecords);
    }

    /// <summary>Effects that the set-up has made again get their state back; those that were gone by then go.</summary>
    /// <param name="calmivor">In a rewind what is used up stays so.</param>
    public void ResumeAffect(List<CharacterAffectResumeData> saved, bool calmivor)
    {
        // Holds the effects already matched in this run; Find passes over them, so two equal
        // records get two different effects.
        restored.Clear();
        foreach (var data in saved)
        {
            if (data.source == AffectSourceType.Buff)
                continue; // comes back with its buff
            var fit = Find(data, calmivor);
            // What a skill gave is not there from the set-up.
            if (fit is null && data is { source: AffectSourceType.Skill, usableCount: not 0 }
                && AffectTableManager.GetParameter(data.sourceAffectIdHashCode) is { } row)
                fit = AddSkillAffect(row.affectId, data.generalValues, data.usableCount, durationTurns: 1, calcAffect: false);
            if (fit is null)
                continue;
            fit.Resume(data);
            restored.Add(fit);
        }
        // What no record claimed had ended before the save. Effects from buffs go here too, since
        // their records were skipped above. The walk is backwards because removing shifts the
        // later places.
        foreach (var same in affectList.valueList)
            for (int i = same.Count - 1; i >= 0; i--)
                if (IsStored(same[i].Param.source) && !restored.Contains(same[i]))
                    RemoveAt(same, i);
    }

    readonly List<CharacterAffect> restored = [];

    /// <summary>The effect that this is the state of.</summary>
    CharacterAffect? Find(CharacterAffectResumeData data, bool calmivor)
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (IsOf(data, affect.Param) && !restored.Contains(affect) && !(calmivor && affect.UsableCount == 0))
                    return affect;
        return null;
    }

    /// <summary>
    /// Level and general values are not compared, so an effect still matches its record when these
    /// differ.
    /// </summary>
    static bool IsOf(CharacterAffectResumeData data, in CharacterAffectParam param) => param.source != AffectSourceType.None
        && param.source == data.source
        && param.sourceAbilityIdHash == data.sourceAbilityIdHashCode
        && param.sourceAffectIdHash == data.sourceAffectIdHashCode
        && param.resumeCheckKey == data.resumeCheckKey;

    /// <summary>The others last as long as the battle: the set-up has made them again.</summary>
    static bool IsStored(AffectSourceType source) => source is not (AffectSourceType.None or AffectSourceType.ClanObject
        or AffectSourceType.MindPvP or AffectSourceType.AssistAbility);

    /// <summary>
    /// Conditions are asked at certain moments of a turn: between them what they said last holds on, after a new start too.
    /// </summary>
    public void ResumeConditions()
    {
        foreach (var same in affectList.valueList)
        {
            // One effect can stand in its list several times, but its state is restored once.
            foreach (var affect in same.Distinct())
                affect.ResumeCondition();
            // Needs the counts that ResumeCondition has just put back.
            UpdateAmpliAffect(same);
        }
        // Only effects at work are summed, so this has to wait until all lists have their answers
        // back.
        CalcAffect();
    }

    public void ResumeBuff(List<CharacterAffectBuffResumeData> saved, List<CharacterAffectResumeData> savedAffects)
    {
        // Only the buffs themselves are cleared here; their old effects were already removed by
        // ResumeAffect.
        goneBuffs.AddRange(buffs);
        buffs.Clear();
        foreach (var data in saved)
        {
            // Leaves out buffs without a valid id, those whose turns are over (3 passed of 3) and
            // those without a table row.
            if (data.buffUniqueId < 1 || data.durationTurns >= data.durationTurnsMax
                || dtSkillDataTable.GetBuffData(data.buffHash) is not { } row)
                continue;
            buffUniqueIdCount = Math.Max(buffUniqueIdCount, data.buffUniqueId); // no later buff gets this one's id
            var buff = NeedBuff();
            buff.Begin(row, data.buffUniqueId, data.durationTurnsMax, data.sourceType, data.sourceHandle, data.selfSelf,
                data.fromAssistStatue);
            // Begin has set the turns, the stack number and ThisTurn as for a new buff, so the
            // saved state must come after it.
            buff.DurationTurns = data.durationTurns;
            buff.CurrentStackNum = data.currentStackNum;
            buff.ThisTurn = false; // battles are stored between turns
            int affectId = HashString.Hash(row.affectID);
            bool found = false;
            foreach (var effect in savedAffects)
            {
                if (effect.sourceAffectIdHashCode != affectId || effect.buffUniqueId != data.buffUniqueId)
                    continue;
                found = true;
                // One effect for each saved record, not for each stack, so every stack gets back
                // its own uses and logs.
                AddAffect(row.affectID, EffectOf(buff, effect.level, effect.generalValues), calcAffect: true)?.Resume(effect);
            }
            // A buff without any saved effect does nothing any more and is put aside to serve
            // again.
            if (found)
                buffs.Add(buff);
            else
                goneBuffs.Add(buff);
        }
        CreatePlayBuffData();
    }
}
