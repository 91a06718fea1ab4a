using Qov.dtbattle;

namespace Qov.Content;

/// <summary>What rows of the game's own tables are called, and what they name: texts, halves of skills, buffs, effects.</summary>
sealed class TableNames(Known known, Problems problems)
{
    /// <param name="lines">Where each row stands.</param>
    public void Read(string file, Record table, IReadOnlyDictionary<object, int> lines)
    {
        switch (table)
        {
            case AiDataTable minds:
                Call("turn mind", minds.lines, static line => line.ai, isOnce: false);
                break;
            case BulletParameter bullets:
                Call("bullet", bullets.param, static bullet => $"{bullet.bulletId}", isOnce: false);
                break;
            case AreaPositionPatternTable ways:
                Call("formation", ways.paramList, static way => way.patternName, isOnce: false);
                break;
            case AffectTable affects:
                Call("effect of an ability", affects.param, static affect => affect.affectId);
                break;
            case AbilityDataTable abilities:
                Call("ability", abilities.paramList, static ability => ability.abilityId, isOnce: false);
                abilities.paramList.ForEach(ability => Name(ability, "effect of an ability", ability.affectId));
                break;
            case StateAbnormalityTable states:
                Call("buff", states.param, static state => state.id);
                foreach (var state in states.param)
                {
                    Name(state, "buff", state.nextBuff);
                    Name(state, "ability", [.. state.abilities]);
                }
                break;
            case SkillDataTable skills:
                Call("skill", skills.skillDataList, static skill => skill.skillId);
                skills.skillDataList.ForEach(skill => Name(skill, "text", skill.name, skill.detail));
                break;
            case ActionBranchDataTable ways:
                foreach (var way in ways.dtParamList)
                    foreach (var reaction in Enum.GetValues<AttackReactionType>())
                        known.Add(ActionBook.AskedByTables, way.GetActionName(reaction));
                break;
            case DtBattleDamageRankTable ranks:
                for (int rank = 0; rank < ranks.table.Count; rank++)
                    known.Add("damage rank", $"{rank}");
                break;
            case dtSkillDataTable skills:
                ReadTurns(skills);
                break;
        }

        void ReadTurns(dtSkillDataTable skills)
        {
            Call("skill", skills.skillDataList, static skill => skill.dtSkillId);
            Call("half of a skill", skills.categoryList, static half => half.dtSkillCategoryId);
            Call("buff of turns", skills.buffList, static buff => buff.dtBuffId);
            Call("look of a buff", skills.buffEffList, static look => look.dtBuffEffectId);
            foreach (var skill in skills.skillDataList)
            {
                Name(skill, "text", skill.dtSkillName, skill.dtSkillProfileText);
                Name(skill, "damage rank", $"{skill.damageRank}");
                Name(skill, "half of a skill", skill.mainSkillCategory, skill.subSkillCategory);
                if (skill.dtCamera != "" && !Enum.TryParse<DTSkillAppealType>(skill.dtCamera, out _))
                    problems.Add(new Place(file, lines[skill]), "table",
                        $"dtCamera: nobody films '{skill.dtCamera}', only {string.Join(", ", Enum.GetNames<DTSkillAppealType>())}");
            }
            skills.buffEffList.ForEach(look => known.Add(ActionBook.AskedByTables, look.action));
            foreach (var half in skills.categoryList.Where(static half => half.ProcessType == DTSkillProcessType.BUFF))
                Name(half, "buff of turns", [.. half.paramList]);
            foreach (var buff in skills.buffList)
            {
                Name(buff, "text", buff.dtBuffText);
                Name(buff, "look of a buff", buff.buffEffectId);
                Name(buff, "effect of an ability", buff.affectID);
            }
        }

        void Call<T>(string kind, List<T> rows, Func<T, string> name, bool isOnce = true) where T : Record
        {
            var first = new Dictionary<string, int>();
            foreach (var row in rows)
            {
                known.Add(kind, name(row));
                if (!first.TryAdd(name(row), lines[row]) && isOnce)
                    problems.Add(new Place(file, lines[row]), "table", $"{name(row)} stands in line {first[name(row)]} already");
            }
        }

        void Name(Record row, string kind, params string[] names)
        {
            foreach (string name in names.Where(static name => name != ""))
                known.Want(kind, name, new Place(file, lines[row]));
        }
    }
}
