/*
 * Answers two questions of the AI from two rule tables: whether a condition for changing the table
 * of turns holds, and how heavily each possible target weighs. The Use methods fill static
 * dictionaries that everyone who asks shares; until they have run no condition holds and no
 * weights are added. CharacterAiObserver calls IsMatch to pick a table and GetCoefficientTarget to
 * pick a target, then draws from the weights.
 */
namespace Qov.dtbattle.AI;

/// <summary>What the AI asks of the battle: does a condition hold, and whom is it best to aim at?</summary>
public static class AiConditionCheck
{
    static Dictionary<int, AiDataConditionTable.ConditionTable> conditions = [];
    static Dictionary<int, List<AiDataActionConditionTable.ConditionData>> targets = [];
    static int? autoTargetIndex;

    [MasterTable("dtbattle_ai_condition_settings")]
    public static void Use(AiDataConditionTable table) => conditions = table.ConditionList.ToDictionary(static row => row.index);

    [MasterTable("dtbattle_ai_action_condition_settings")]
    public static void Use(AiDataActionConditionTable table)
    {
        // GroupBy keeps the rows of an index in table order, which GetCoefficientTarget depends
        // on: the first that fits wins and the last is the fallback.
        targets = table.Condition.GroupBy(static row => row.index).ToDictionary(static rows => rows.Key, static rows => rows.ToList());
        // Without a row whose label contains the constant this is null, and
        // GetCoefficientTarget4Auto adds no weights.
        autoTargetIndex = table.Condition.Find(static row =>
            row.ConditionLabel.Contains(GameConst.autoTargetConditionLabel, StringComparison.Ordinal))?.index;
    }

    public static bool IsMatch(Character character, int conditionId)
    {
        if (!conditions.TryGetValue(conditionId, out var row))
            return false;
        var status = character.Status;
        var board = character.battle.Blackboard;
        // AUTO_OPE leaves Logic and Param aside: it holds when an effect names a table, by its
        // hash, that this unit has.
        return row.TableCondition switch
        {
            AI_TURN_TABLE_CONDITION.HP => Compare(status.LeftHpRate * 100),
            AI_TURN_TABLE_CONDITION.ATK => Compare((float)status.Offense / status.InitialStatus.offense),
            AI_TURN_TABLE_CONDITION.DEF => Compare((float)status.Defense / status.InitialStatus.defense),
            AI_TURN_TABLE_CONDITION.SPD => Compare(status.Speed),
            AI_TURN_TABLE_CONDITION.HIT => Compare(status.HitRate),
            AI_TURN_TABLE_CONDITION.TURN => Compare(board.TotalTurnNum),
            AI_TURN_TABLE_CONDITION.LOCAL_TURN => Compare(character.LocalTurnCount),
            AI_TURN_TABLE_CONDITION.AREA_TURN => Compare(board.CurrentAreaTurnNum),
            AI_TURN_TABLE_CONDITION.TEAM_NUM => Compare(board.GetMyTeamList(character.Handle)?.Count(static member => !member.IsDead) ?? 0),
            AI_TURN_TABLE_CONDITION.AUTO_OPE =>
                status.Affects.GetBaseAffectParameter(BaseAffectType.BASE_DT_CHANGE_AI_TABLE) is [var table, ..]
                    && character.AiObserver.HasTable(table),
            _ => Compare(0),
        };

        // Both ends are inclusive: half of the HP left gives 50, and a Param of 50 then holds with
        // either logic.
        bool Compare(float value) => row.Logic == AI_CONDITION_LOGIC.GREATER_EQUAL ? value >= row.Param : value <= row.Param;
    }

    /// <summary>Somebody whom others can reach: alive, in front, and no assist.</summary>
    public static bool CheckValid(Character target) => !target.IsDeadForActor
        && target.Member is
        {
            attribute: not InTeamAttribute.Assist,
            TeamCharacterState.FormationPositionType: not FormationPositionType.Back
        };

    /// <summary>Adds a weight for each candidate, or nothing at all.</summary>
    public static void GetCoefficientTarget(List<int> weights, int conditionId, Character owner, List<Character> candidates,
        DTBattleButtonType button)
    {
        // The list stays as it was when the button has no skill or the id no rows. Otherwise the
        // weights follow the order of the candidates, because the caller uses the index it draws
        // to pick one of them.
        if (owner.GetSkillParameter(button) is not { } skill || !targets.TryGetValue(conditionId, out var rows))
            return;
        int at = 0;
        while (at < rows.Count - 1 && !FitsSkill(rows[at])) // the last one holds for all other skills
            at++;
        var row = rows[at];
        bool isMost = row.Logic == AI_CONDITION_LOGIC.GREATER_EQUAL;
        // A target out of reach reads as worst, so it can't beat a better reading. With LESS_EQUAL
        // on HP and 300, 120 and 500 left, best becomes 120 and the default weights 50, 100 and
        // 50.
        float worst = isMost ? 0 : float.MaxValue, best = isMost ? float.MinValue : float.MaxValue;
        foreach (var target in candidates)
            best = isMost ? Math.Max(best, Measure(target)) : Math.Min(best, Measure(target));
        foreach (var target in candidates)
            weights.Add(CheckValid(target) ? Weight(target) : 0);

        bool FitsSkill(AiDataActionConditionTable.ConditionData row) =>
            Fits(row.MainSkillType, skill.MainCategory) && FitsSub(row.SubSkillType, skill.SubCategory);

        int Weight(Character target)
        {
            // For COUNTER the logic chooses between those for whom CounterCheck is true and those
            // for whom it is false. Otherwise all who tie for best get InnerWeight.
            bool isBest = row.Condition == AI_ACTION_CONDITION.COUNTER
                ? owner.CounterCheck(target, button) == isMost : Measure(target) == best;
            // Nothing is measured for these three: valid targets get an even chance and the row's
            // own weights go unused.
            if (row.Condition is AI_ACTION_CONDITION.RANDOM or AI_ACTION_CONDITION.DAMAGE or AI_ACTION_CONDITION.DAMAGE_RATE)
                return 100;
            return isBest ? row.InnerWeight : row.OutterWeight;
        }

        float Measure(Character target) => CheckValid(target) && owner.CheckSkillTarget(target.Handle, skill) ? Read(target) : worst;

        // HP_RATE raises MaxHp to at least 1 so as not to divide by zero. A boss comes out best
        // with either logic: it reads as float.MaxValue where the largest wins and as 0 where the
        // smallest does.
        float Read(Character target) => row.Condition switch
        {
            AI_ACTION_CONDITION.STATUE_TYPE => target.Status.CalcStatueTypeAffinity(owner.Status, out _),
            AI_ACTION_CONDITION.HP => target.Status.Hp,
            AI_ACTION_CONDITION.ATK => target.Status.Offense,
            AI_ACTION_CONDITION.DEF => target.Status.Defense,
            AI_ACTION_CONDITION.HIT => target.Status.HitRate,
            AI_ACTION_CONDITION.SPD => target.Status.Speed,
            AI_ACTION_CONDITION.HP_RATE => (float)target.Status.Hp / Math.Max(target.Status.MaxHp, 1),
            AI_ACTION_CONDITION.ATK_RATE => (float)target.Status.Offense / target.Status.InitialStatus.offense,
            AI_ACTION_CONDITION.DEF_RATE => (float)target.Status.Defense / target.Status.InitialStatus.defense,
            AI_ACTION_CONDITION.BOSS => target.Member is { attribute: InTeamAttribute.Boss } == isMost ? float.MaxValue : 0,
            _ => 0,
        };
    }

    /// <summary>How the player's attacks choose for him.</summary>
    public static void GetCoefficientTarget4Auto(List<int> weights, Character owner, List<Character> candidates, DTBattleButtonType button)
    {
        if (autoTargetIndex is { } index)
            GetCoefficientTarget(weights, index, owner, candidates, button);
    }

    /// <summary>A row's kind says in its name what the skill does and to whom; nothing stands for any.</summary>
    static readonly (DTSkillProcessType? Does, DTSkillTargetType? Whom)[] kinds =
        Array.ConvertAll(Enum.GetValues<AI_CONDITION_TARGET_TYPE>(), static type =>
        {
            // HEAL_TEAM_MINE becomes HEAL and TEAM_MINE. Fits uses the enum's number as index into
            // the array, so the members must count up from 0 without gaps, and each name needs an
            // underscore.
            string name = type.ToString();
            int end = name.IndexOf('_');
            string does = name[..end], whom = name[(end + 1)..];
            if (does == "ZENDRITH")
                does = nameof(DTSkillProcessType.WORLD);
            return (Named<DTSkillProcessType>(does), Named<DTSkillTargetType>(whom));
        });

    /// <summary>
    /// A name that T doesn't have throws while the static fields are being set, which makes the
    /// whole class unusable.
    /// </summary>
    static T? Named<T>(string name) where T : struct, Enum => name == "ANY" ? null : Enum.Parse<T>(name);

    static bool Fits(AI_CONDITION_TARGET_TYPE type, dtSkillCategory? category)
    {
        // A null part takes the skill's own value and so matches; a given one must be equal, so
        // TEAM doesn't cover TEAM_ALL. Without a category not even ANY_ANY fits.
        var (does, whom) = kinds[(int)type];
        return category is not null && (does ?? category.ProcessType) == category.ProcessType
            && (whom ?? category.TargetType) == category.TargetType;
    }

    /// <summary>
    /// A skill without a second effect fits whatever the row asks here; with one, only ANY_ANY or a
    /// matching kind of damage does.
    /// </summary>
    static bool FitsSub(AI_CONDITION_TARGET_TYPE type, dtSkillCategory? category) =>
        category is null or { ProcessType: DTSkillProcessType.NONE } || type switch
        {
            AI_CONDITION_TARGET_TYPE.ANY_ANY => true,
            AI_CONDITION_TARGET_TYPE.DAMAGE_ENEMY or AI_CONDITION_TARGET_TYPE.DAMAGE_ENEMY_ALL or AI_CONDITION_TARGET_TYPE.DAMAGE_ANY =>
                Fits(type, category),
            _ => false,
        };
}
