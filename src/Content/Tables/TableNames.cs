using Qov.dtbattle;

namespace Qov.Content;

/// <summary>What rows of the game's own tables are called, and what they name: texts, halves of skills, buffs, effects.</summary>
sealed class TableNames(Known known, Problems problems)
{
    /// <summary>Behind an @ in the values of effects: a skill, what a counter answers, a buff, an effect, a way to take blows.</summary>
    const string Hashed = "value";

    /// <summary>Figures and hazards; figures and towns.</summary>
    public const string Thrower = "figure or hazard", InTown = "figure or town";

    /// <summary>What a column of this name names, in whichever table it stands; * is the cell where only a part of the name does.</summary>
    static readonly Dictionary<string, (string Kind, string Name)> columns = new()
    {
        ["statueId"] = ("statue", "*"), ["additionalStatueIdList"] = ("statue", "*"), ["spSkillSceneParam1"] = ("statue", "*"),
        ["modelId"] = ("figure", "*"), ["spSkillSceneParam2"] = ("figure", "*"), ["ownerModelIdHash"] = (Thrower, "*"),
        ["clanObjectmodel"] = (InTown, "*"),
        ["actionSetName"] = ("action set", "*"), ["action"] = ("action set", "*"), ["actionId_DamageSmall"] = ("action set", "*"),
        ["actionId_DamageBig"] = ("action set", "*"), ["actionId_DamageHeavy"] = ("action set", "*"),
        ["abilities"] = ("ability", "*"), ["assistAbilityId"] = ("ability", "*"), ["affectId"] = ("effect of an ability", "*"),
        ["affectID"] = ("effect of an ability", "*"), ["nextBuff"] = ("buff", "*"), ["highModeBuff"] = ("buff", "*"),
        ["buffEffectId"] = ("look of a buff", "*"), ["damageRank"] = ("damage rank", "*"), ["skillClass"] = ("class of skills", "*"),
        ["mainSkillCategory"] = ("half of a skill", "*"), ["subSkillCategory"] = ("half of a skill", "*"),
        ["effectName"] = ("effect", "*"), ["scriptPackName"] = ("story", "*"), ["story"] = ("story", "*"), ["after"] = ("stage", "*"),
        ["hint"] = ("flag", "*"), ["picture"] = ("sprite", "bg/*"), ["yogo_Picture"] = ("sprite", "glossary/*"),
        ["dtSkillName"] = ("text", "*"), ["dtSkillProfileText"] = ("text", "*"), ["dtBuffText"] = ("text", "*"),
        ["detail"] = ("text", "*"), ["text"] = ("text", "*"), ["textBelowZero"] = ("text", "*"),
        ["yogo_Title"] = ("text", "*"), ["yogo_Yomi"] = ("text", "*"), ["yogo_Text"] = ("text", "*"),
        ["battleResultComment"] = ("text", "*"), ["function_Id"] = ("right of a clan", "*"),
    };

    /// <param name="written">Where each cell and row stands.</param>
    public void Read(string file, Record table, RecordTable written)
    {
        foreach (var (field, text, line) in written.Cells)
            foreach (string word in text.Split(' '))
                if (NamedBy(field.Name, word) is var (kind, name))
                    known.Want(kind, name, new Place(file, line));
        switch (table)
        {
            case AiDataTable minds:
                Call("turn mind", minds.lines, static line => line.ai, isOnce: false);
                foreach (var line in minds.lines)
                {
                    Name(line, "condition of an action", $"{line.condition}");
                    Name(line, "condition of a table", line.tableCondition == 0 ? "" : $"{line.tableCondition}");
                }
                known.Want("turn mind", GameConst.DT_BATTLE_AUTO_PLAY_AIID, new Place(file));
                known.Want("turn mind", GameConst.DT_BATTLE_AUTO_PLAYER_ARENA_AIID, new Place(file));
                break;
            case AiDataActionConditionTable conditions:
                Call("condition of an action", conditions.Condition, static row => $"{row.index}", isOnce: false);
                break;
            case AiDataConditionTable conditions:
                Call("condition of a table", conditions.ConditionList, static row => $"{row.index}", isOnce: false);
                break;
            case BulletParameter bullets:
                Call("bullet", bullets.param, static bullet => $"{bullet.bulletId}", isOnce: false);
                break;
            case AreaPositionPatternTable ways:
                Call("formation", ways.paramList, static way => way.patternName, isOnce: false);
                break;
            case MapGimmickPatternTable places:
                Call("pattern of a hazard", places.paramList, static way => way.patternName);
                break;
            case CharacteristicTable natures:
                Call("characteristic", natures.param, static nature => $"{nature.id}");
                break;
            case TutorialFlagTable flags:
                Call("flag", flags.paramList, static flag => flag.flagLabel);
                break;
            case ClanTable:
                foreach (string right in Enum.GetNames<ClanCommonUtility.ClanFunctionType>())
                    known.Add("right of a clan", right);
                break;
            case StoryBookTable books:
                foreach (var book in books.paramList)
                    Name(book, "text", book.Title, $"{book.Title}_Text");
                break;
            case AffectTable affects:
                Call("effect of an ability", affects.param, static affect => affect.affectId);
                Call(Hashed, affects.param, static affect => affect.affectId);
                break;
            case AbilityDataTable abilities:
                Call("ability", abilities.paramList, static ability => ability.abilityId, isOnce: false);
                break;
            case StateAbnormalityTable states:
                Call("buff", states.param, static state => state.id);
                break;
            case SkillDataTable skills:
                Call("skill", skills.skillDataList, static skill => skill.skillId);
                foreach (var skill in skills.skillDataList)
                {
                    Name(skill, "text", skill.name);
                    known.Add(ActionBook.SkillByHand, SetOf(skill.skillId));
                }
                break;
            case ActionBranchDataTable ways:
                Call(Hashed, ways.dtParamList, static way => way.branchId);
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
            Call(Hashed, skills.counterList, static counter => counter.dtCounterId);
            foreach (string name in skills.skillDataList.Select(static skill => skill.dtSkillId)
                .Concat(skills.buffList.Select(static buff => buff.dtBuffId)).Concat(dtSkillData.Classes))
                known.Add(Hashed, name);
            foreach (var skill in skills.skillDataList)
                known.Add(ActionBook.SkillInTurns, SetOf(skill.dtSkillId));
            foreach (string name in dtSkillData.Classes)
                known.Add("class of skills", name);
            foreach (var skill in skills.skillDataList)
                if (skill.dtCamera != "" && !Enum.TryParse<DTSkillAppealType>(skill.dtCamera, out _))
                    problems.Add(new Place(file, written.Lines[skill]), "table",
                        $"dtCamera: nobody films '{skill.dtCamera}', only {string.Join(", ", Enum.GetNames<DTSkillAppealType>())}");
            skills.buffEffList.ForEach(look => known.Add(ActionBook.AskedByTables, look.action));
            foreach (var half in skills.categoryList.Where(static half => half.ProcessType == DTSkillProcessType.BUFF))
                Name(half, "buff of turns", [.. half.paramList]);
        }

        // "DTSK_4000_03": whose it is, and the set that he plays.
        static string SetOf(string skill) => skill.Split('_') is [_, var person, .., var number] ? $"{person} SKILL_{number}" : "";

        static (string Kind, string Name)? NamedBy(string column, string word)
        {
            if (columns.TryGetValue(column, out var named))
                return (named.Kind, named.Name.Replace("*", word.TrimStart('@'), StringComparison.Ordinal));
            bool isTimeline = column.Contains("imeline", StringComparison.Ordinal)
                || column.StartsWith("frameEvent", StringComparison.Ordinal);
            return word.StartsWith('@') ? (isTimeline ? "timeline" : Hashed, word[1..]) : null;
        }

        void Call<T>(string kind, List<T> rows, Func<T, string> name, bool isOnce = true) where T : Record
        {
            var first = new Dictionary<string, int>();
            foreach (var row in rows)
            {
                known.Add(kind, name(row));
                if (!first.TryAdd(name(row), written.Lines[row]) && isOnce)
                    problems.Add(new Place(file, written.Lines[row]), "table", $"{name(row)} stands in line {first[name(row)]} already");
            }
        }

        void Name(Record row, string kind, params string[] names)
        {
            foreach (string name in names.Where(static name => name != ""))
                known.Want(kind, name, new Place(file, written.Lines[row]));
        }
    }
}
