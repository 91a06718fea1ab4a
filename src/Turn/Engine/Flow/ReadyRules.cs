using System.Runtime.CompilerServices;

namespace Qov.dtbattle;

/// <summary>What the rules make when they first need it: while the first area loads, so that no frame of a fight has to.</summary>
static class ReadyRules
{
    static readonly Type[] withTables =
    [
        typeof(BattleManager), typeof(Character), typeof(CharacterStatus), typeof(CharacterAffectGroup), typeof(TimeStopManager),
        typeof(AI.AiConditionCheck), typeof(KeyedConfig<DamageSide>), typeof(KeyedConfig<DTAccuracyCalcConfigType>), typeof(VorlanAreaRule),
    ];

    public static void Prepare()
    {
        foreach (var type in withTables)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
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
