/*
 * Builds the statues and minds of the world by joining several tables on their ids. ReadStatues
 * and ReadMinds first read the table that defines the ids, where Named fills in the text keys, and
 * then add the rows of the other tables to the unit they belong to. Rows for unknown ids are
 * passed over, since tables are shared: "abilities" serves both methods, and World calls
 * ReadStatues once for statues and once for foes. In ReadStatues the forms must come last, because
 * Inherit takes over what the earlier steps have gathered.
 */
namespace Qov.Server;

/// <summary>Puts statues and minds together from the tables that each have a part of them.</summary>
static class Units
{
    /// <summary>Nobody loses a turn for certain: it happens as often in a hundred as the skill's hitRate says.</summary>
    static readonly StEffRateInfo resistances = new() { stun = 100 };

    public static Dictionary<string, BaseStatueInfo> ReadStatues(TableFiles files, string table)
    {
        // If an id stands twice, the first row stays and the second is reported as a slip.
        var statues = files.Read(table, static (BaseStatueInfo statue) => statue.statueId, Named);
        foreach (var row in files.Read<Growth>("statue_level_table"))
            if (statues.TryGetValue(row.statueId, out var newborn))
                row.Begin(newborn);
        foreach (var row in files.Read<UnitSkill>("skills"))
            if (statues.TryGetValue(row.unitId, out var owner))
            {
                // The lists gather skills, but there is one place for an assist skill of each
                // kind, so a later row replaces an earlier one.
                if (row.isAssist && row.IsOfTurns)
                    owner.dtAssistSkillInfo = row.Info;
                else if (row.isAssist)
                    owner.assistSkillInfo = row.Info;
                else
                    (row.IsOfTurns ? owner.dtSkillList : owner.skillList).Add(row.Info);
            }
        foreach (var row in files.Read<Nature>("natures"))
            foreach (var statue in statues.Values.Where(statue => statue.statueId.StartsWith(row.person + "_", StringComparison.Ordinal)))
                statue.characteristicList.Add(new() { id = row.characteristic, level = row.level });
        foreach (var row in files.Read<Shy>("shy"))
            foreach (var statue in statues.Values.Where(statue => statue.statueId.StartsWith(row.person + "_", StringComparison.Ordinal)))
            {
                statue.tribeTypeList.Add(new() { tribeTypeId = row.tribe });
                // A new object, because Named gave the statues one shared object and writing into
                // it would change them all. The weakness is stored negated: 20 becomes -20. With
                // several rows for a person the tribes add up, but the last weakness counts.
                statue.stEffRateInfo = new() { stun = resistances.stun, ruzelAttack = -row.weakness };
            }
        foreach (var row in files.Read<UnitAbility>("assist_abilities"))
            statues.GetValueOrDefault(row.unitId)?.assistAbilityList
                .Add(new() { abilityId = row.abilityId, abilityLevel = row.abilityLevel });
        foreach (var row in files.Read<UnitAbility>("abilities"))
        {
            if (!statues.TryGetValue(row.unitId, out var statue))
                continue;
            // DtAbilityInfo is asked for first, since var matches whatever is left.
            switch (row.Info, row.isLeader)
            {
                case (DtAbilityInfo info, true): statue.dtLeaderAbilityInfo = info; break;
                case (DtAbilityInfo info, false): statue.dtAbilityList.Add(info); break;
                case (var info, true): statue.leaderAbilityInfo = info; break;
                case (var info, false): statue.abilityList.Add(info); break;
            }
        }
        // Rows work in table order: where a becomes b and b becomes c, the row of a must stand
        // first for c to get the skills of a.
        foreach (var form in files.Read<Form>("forms").Where(static form => form.becomes != ""))
            if (statues.TryGetValue(form.becomes, out var statue) && statues.TryGetValue(form.statueId, out var before))
                Inherit(statue, before);
        return statues;
    }

    /// <summary>Whoever evolves can still do what he could.</summary>
    static void Inherit(BaseStatueInfo statue, BaseStatueInfo from)
    {
        // This replaces and does not merge: skills and abilities from the later form's own rows
        // give way. Characteristics, tribes and resistances stay as they are, since they go by
        // person.
        var known = from.Copy<BaseStatueInfo>();
        statue.skillList = known.skillList;
        statue.dtSkillList = known.dtSkillList;
        statue.assistSkillInfo = known.assistSkillInfo;
        statue.dtAssistSkillInfo = known.dtAssistSkillInfo;
        statue.abilityList = known.abilityList;
        statue.dtAbilityList = known.dtAbilityList;
        statue.assistAbilityList = known.assistAbilityList;
        statue.leaderAbilityInfo = known.leaderAbilityInfo;
        statue.dtLeaderAbilityInfo = known.dtLeaderAbilityInfo;
    }

    public static Dictionary<string, BaseMindInfo> ReadMinds(TableFiles files)
    {
        var minds = files.Read("minds", static (BaseMindInfo mind) => mind.mindId, Named);
        foreach (var row in files.Read<UnitAbility>("abilities").Where(row => minds.ContainsKey(row.unitId)))
            if (row.bonusFrom != "")
                AddBonus(minds[row.unitId], row);
            else if (row.Info is DtAbilityInfo ofTurns)
                minds[row.unitId].dtAbilityInfo = ofTurns;
            else
                minds[row.unitId].abilityInfo = row.Info;
        foreach (var row in files.Read<MindSkill>("mind_skills").Where(row => minds.ContainsKey(row.mindId)))
        {
            var taught = new SkillInfo { skillId = row.skillId, skillLevel = row.skillLevel, skillType = row.skillType };
            // Here the beginning of the id decides the kind, in exactly this case, and not
            // IsOfTurns as for statues.
            if (row.skillId.StartsWith("DTSK", StringComparison.Ordinal))
                minds[row.mindId].dtSkillInfo = taught;
            else
                minds[row.mindId].skillInfo = taught;
        }
        return minds;
    }

    static void AddBonus(BaseMindInfo mind, UnitAbility row)
    {
        var (id, level) = (row.abilityId, row.abilityLevel);
        // The type of Info only chooses the place; both get the same four values.
        if (row.Info is DtAbilityInfo)
            mind.dtTokkouInfo = new() { abilityId = id, abilityLevel = level, tokkouStart = row.bonusFrom, tokkouEnd = row.bonusTo };
        else
            mind.tokkouInfo = new() { abilityId = id, abilityLevel = level, tokkouStart = row.bonusFrom, tokkouEnd = row.bonusTo };
    }

    /// <summary>
    /// Runs on each row as it is read, before other tables are joined, so that a row of "shy" can
    /// still replace the shared resistances.
    /// </summary>
    static BaseStatueInfo Named(BaseStatueInfo statue)
    {
        statue.name = $"STATUE_NAME_{statue.statueId}";
        statue.description = $"STATUE_DETAIL_{statue.statueId}";
        statue.stEffRateInfo = resistances;
        return statue;
    }

    static BaseMindInfo Named(BaseMindInfo mind)
    {
        mind.name = $"{mind.mindId}_NAME";
        mind.description = $"{mind.mindId}_DETAIL";
        return mind;
    }
}
