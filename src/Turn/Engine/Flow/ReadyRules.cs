namespace Qov.dtbattle;

/// <summary>What the rules make when they first need it: while the first area loads, so that no frame of a fight has to.</summary>
static class ReadyRules
{
    public static void Prepare()
    {
        StaticFields.Prepare(typeof(ReadyFight).Assembly);
        StaticFields.Prepare(typeof(ReadyRules).Assembly);
        Know<DTSkillHpConfigAttrType>();
        Know<DTSkillAppealType>();
        Know<DTBuffEraceType>();
        Know<DTBuffResistCategory>();
        Know<StatueAttributeType>();
        Know<StatueType>();
        ReadyFight.Compare<ObjectHandle>();
        ReadyFight.Compare<Character>();
        ReadyFight.Compare<CharacterAffect>();
        ReadyFight.Compare<CharacterAffectBuff>();
        ReadyFight.Compare<(StatueType, StatueType)>();

        static void Know<T>() where T : struct, Enum
        {
            EnumUtil.Parse<T>("");
            EnumUtil.Parse<T>(0);
        }
    }
}
