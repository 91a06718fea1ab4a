namespace Qov.dtbattle;

public enum AI_CONDITION_LOGIC { GREATER_EQUAL, LESS_EQUAL }
public enum AI_TURN_TABLE_CONDITION { HP, ATK, DEF, SPD, HIT, TURN, LOCAL_TURN, AREA_TURN, TEAM_NUM, AUTO_OPE }
public enum AI_ACTION_CONDITION
{
    RANDOM, DAMAGE, STATUE_TYPE, HP, ATK, DEF, HIT, SPD, DAMAGE_RATE, HP_RATE, ATK_RATE, DEF_RATE, BOSS, COUNTER,
}

/// <summary>What a skill does and to whom, for choosing its row.</summary>
public enum AI_CONDITION_TARGET_TYPE
{
    ANY_ANY, ANY_ENEMY, ANY_ENEMY_ALL, ANY_TEAM, ANY_TEAM_ALL, DAMAGE_ENEMY, DAMAGE_ENEMY_ALL, DAMAGE_ANY, HEAL_TEAM_MINE, HEAL_TEAM,
    HEAL_TEAM_ALL, BUFF_ENEMY, BUFF_ENEMY_ALL, BUFF_TEAM_MINE, BUFF_TEAM, BUFF_TEAM_ALL, ERACE_ENEMY, ERACE_ENEMY_ALL, ERACE_TEAM,
    ERACE_TEAM_ALL, AFFECT_ENEMY, AFFECT_ENEMY_ALL, ZENDRITH_ANY, CALVORN_ANY, HEAL_TEAM_OTHER, BUFF_TEAM_OTHER, ERACE_TEAM_OTHER,
}

/// <summary>When a unit goes over to another table of turns.</summary>
public sealed partial class AiDataConditionTable : Record
{
    public sealed partial class ConditionTable : Record
    {
        [Called("condition of a table", Often = true)] public int index;
        [Plain] public string ConditionName = "";
        public AI_TURN_TABLE_CONDITION TableCondition;
        public AI_CONDITION_LOGIC Logic;
        public int Param;
    }

    public List<ConditionTable> ConditionList = [];
}

/// <summary>
/// How the targets of an action are weighed. Of the rows of one index the first that fits the skill counts, else the last.
/// </summary>
public sealed partial class AiDataActionConditionTable : Record
{
    public sealed partial class ConditionData : Record
    {
        [Called("condition of an action", Often = true)] public int index;
        [Plain] public string ConditionLabel = "";
        public AI_CONDITION_TARGET_TYPE MainSkillType, SubSkillType;
        public AI_ACTION_CONDITION Condition;
        public AI_CONDITION_LOGIC Logic;

        /// <summary>The weight of the best targets, and of the others.</summary>
        public int InnerWeight = 100, OutterWeight = 50;
    }

    public List<ConditionData> Condition = [];
}
