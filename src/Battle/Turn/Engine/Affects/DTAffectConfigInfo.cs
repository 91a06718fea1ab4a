using System.Runtime.CompilerServices;

namespace Qov.dtbattle;

public enum DTCharacterStatusConfigType { HpPower, OffensePower, DefensePower, HpRecover, KivCharge, SpeedPower }
public enum DTDamageCalcConfigType
{
    DealDamage, ReceiveDamage, DealStatueTypeWin, ReceiveStatueTypeLose, DealCritical, ReceiveCritical, CriticalProbability, ReceiveCriticalProbability,
    DefenceWeaken, ReceiveDamageUpper, MultiDealDamage,
}
public enum DTAccuracyCalcConfigType { Hit, Evasion }

/// <summary>The two ends of what hurts; kept for each type, attribute, class or effect that it depends on.</summary>
public enum DamageSide { DealDamage, ReceiveDamage }

/// <summary>What effects add to one value: an amount, and a share in thousandths.</summary>
public record struct DTAffectFixAndRateConfigInfo(int fixedValue, int permillage)
{
    /// <summary>What adds up only to a cap; -1 for none.</summary>
    public int stackFixedValue, stackPermillage, stackFixedValueCap = -1, stackPermillageCap = -1;

    /// <summary>Halves go to the even neighbour.</summary>
    public readonly int CalcConfigValue(int baseValue) => fixedValue + Round(permillage * 0.001f * baseValue);

    public static int Round(float value) => (int)MathF.Round(value);

    /// <summary>A thousandth of the value for each of the rate, cut to a whole number.</summary>
    public static long Part(long value, int permillage) => (long)((value * permillage) * 0.001f);

    internal void Fold()
    {
        fixedValue += stackFixedValueCap == -1 ? stackFixedValue : Math.Min(stackFixedValue, stackFixedValueCap);
        permillage += stackPermillageCap == -1 ? stackPermillage : Math.Min(stackPermillage, stackPermillageCap);
    }

    internal void Stack(int value, int cap, bool isRate)
    {
        ref int sum = ref stackFixedValue, limit = ref stackFixedValueCap;
        if (isRate)
        {
            sum = ref stackPermillage;
            limit = ref stackPermillageCap;
        }
        sum += value;
        if (limit == -1 || cap < limit)
            limit = cap;
    }
}

/// <summary>One such sum for each member of an enumeration.</summary>
public abstract class DTAffectConfigInfo(int count)
{
    internal readonly DTAffectFixAndRateConfigInfo[] infos = new DTAffectFixAndRateConfigInfo[count];

    public void Clear() => Array.Fill(infos, new(0, 0));
}

public sealed class DTAffectConfigInfo<T> : DTAffectConfigInfo where T : struct, Enum
{
    public DTAffectConfigInfo() : base(EnumUtil.GetEnumValuesCount<T>()) => Clear();

    public ref DTAffectFixAndRateConfigInfo this[T type] => ref infos[Unsafe.BitCast<T, int>(type)];

    public int CalcConfigValue(T configType, int baseValue) => this[configType].CalcConfigValue(baseValue);
}

/// <summary>Sums that depend on something else as well; what nobody has touched is zero.</summary>
public sealed class KeyedConfig<T> where T : struct, Enum
{
    static readonly DTAffectConfigInfo<T> nothing = new();
    readonly Dictionary<int, DTAffectConfigInfo<T>> byKey = [];

    /// <summary>A copy.</summary>
    public DTAffectFixAndRateConfigInfo this[int key, T type] => byKey.GetValueOrDefault(key, nothing)[type];

    internal DTAffectConfigInfo Need(int key)
    {
        if (!byKey.TryGetValue(key, out var config))
            byKey[key] = config = new();
        return config;
    }

    public void Clear()
    {
        foreach (var config in byKey.Values)
            config.Clear();
    }
}
