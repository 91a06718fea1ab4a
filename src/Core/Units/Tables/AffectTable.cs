namespace Qov;

/// <summary>When an effect is at work.</summary>
public enum AffectCondition
{
    PRVS_NONE, PRVS_KIVAKI, PRVS_DYING, PRVS_ALONE, PRVS_DEAD, PRVS_CHANGE, PRVS_HALF_HP, PRVS_FULL_HP, PRVS_DEFEAT, PRVS_CHARA, PRVS_ATRBT,
    PRVS_ASSIST_USE, PRVS_SP_SKILL_USE_COUNT, PRVS_OVER_HP, PRVS_UNDER_HP, PRVS_MEMBER_COUNT, PRVS_STYPE_COUNT, PRVS_EVENT,
    PRVS_UNDER_ENEMY, PRVS_OVER_ENEMY, PRVS_GENDER, PRVS_UNDER_CHAIN, PRVS_OVER_CHAIN, PRVS_UNDER_DEFEAT_DT, PRVS_DEAD_PARTY, PRVS_STATE,
    PRVS_USE_GORVEMNILE, PRVS_GORVEMNILE, PRVS_USE_ZENDRITH, PRVS_ZENDRITH,
}

public enum AffectBarrierType { Substract, Threshold }

/// <summary>The effects that abilities, minds and buffs name: what each does, and when.</summary>
public sealed partial class AffectTable : Record
{
    public enum LimitType { Normal, Extra }

    public sealed partial class Param : Record
    {
        [Called("effect of an ability")] public string affectId = "";
        public BaseAffectType baseAffect;
        public AffectCondition prvs;

        /// <summary>How much minds may give together, for each value of the effect; 0 sets no limit.</summary>
        public List<int> affectLimitNormal = [], affectLimitExtra = [];

        public int GetAffectLimit(int index, LimitType type) =>
            (type == LimitType.Normal ? affectLimitNormal : affectLimitExtra).ElementAtOrDefault(index);
    }

    public List<Param> param = [];
}
