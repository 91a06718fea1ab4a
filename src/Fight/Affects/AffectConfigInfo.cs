using System.Runtime.CompilerServices;

namespace Qov;

/// <summary>What effects add to one value: an amount, and a share in thousandths.</summary>
public record struct AffectFixAndRateConfigInfo(int fixedValue, int permillage)
{
    /// <summary>What adds up only to a cap; -1 for none.</summary>
    public int stackFixedValue, stackPermillage, stackFixedValueCap = -1, stackPermillageCap = -1;

    /// <summary>Halves go to the even neighbour.</summary>
    public readonly int CalcConfigValue(int baseValue) => fixedValue + Round(permillage * 0.001f * baseValue);

    public static int Round(float value) => (int)MathF.Round(value);

    /// <summary>A thousandth of the value for each of the rate, cut to a whole number.</summary>
    public static long Part(long value, int permillage) => (long)((value * permillage) * 0.001f);

    public void Add(int value, int rate)
    {
        fixedValue += value;
        permillage += rate;
    }

    public void Fold()
    {
        fixedValue += stackFixedValueCap == -1 ? stackFixedValue : Math.Min(stackFixedValue, stackFixedValueCap);
        permillage += stackPermillageCap == -1 ? stackPermillage : Math.Min(stackPermillage, stackPermillageCap);
    }

    public void Stack(int value, int cap, bool isRate)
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

/// <summary>One such sum for each member of an enumeration. What nobody has touched is zero.</summary>
public abstract class AffectConfigInfo(int count)
{
    public readonly AffectFixAndRateConfigInfo[] infos = new AffectFixAndRateConfigInfo[count];

    public void Clear() => Array.Fill(infos, new(0, 0));

    /// <summary>As the other one is now.</summary>
    public void CopyFrom(AffectConfigInfo other) => other.infos.CopyTo(infos, 0);

    public int CalcConfigValue(int entry, int baseValue) => infos[entry].CalcConfigValue(baseValue);

    public void Add(int entry, int value, bool isRate)
    {
        if (isRate)
            infos[entry].permillage += value;
        else
            infos[entry].fixedValue += value;
    }
}

public sealed class AffectConfigInfo<T> : AffectConfigInfo where T : struct, Enum
{
    static readonly int count = Unsafe.BitCast<T, int>(Enum.GetValues<T>()[^1]) + 1;

    public AffectConfigInfo() : base(count) => Clear();

    public ref AffectFixAndRateConfigInfo this[T type] => ref infos[Unsafe.BitCast<T, int>(type)];

    public int CalcConfigValue(T configType, int baseValue) => this[configType].CalcConfigValue(baseValue);
}

/// <summary>Sums that depend on something else as well; what nobody has touched is zero.</summary>
public sealed class KeyedConfig<T> where T : struct, Enum
{
    readonly AffectConfigInfo<T> nothing = new();
    readonly Dictionary<int, AffectConfigInfo<T>> byKey = [];

    /// <summary>A copy.</summary>
    public AffectFixAndRateConfigInfo this[int key, T type] => byKey.GetValueOrDefault(key, nothing)[type];

    /// <summary>What they are now, without those that are zero.</summary>
    public void CopyTo(List<(int key, T type, AffectFixAndRateConfigInfo sum)> sums)
    {
        sums.Clear();
        foreach (var (key, config) in byKey)
            for (int i = 0; i < config.infos.Length; i++)
                if (config.infos[i] != new AffectFixAndRateConfigInfo(0, 0))
                    sums.Add((key, Unsafe.BitCast<int, T>(i), config.infos[i]));
    }

    public void AddRate(int key, T type, int permille) => Need(key)[type].Add(0, permille);

    public AffectConfigInfo<T> Need(int key)
    {
        if (!byKey.TryGetValue(key, out var config))
            byKey[key] = config = new();
        return config;
    }

    public void Clear()
    {
        foreach (var (_, config) in byKey)
            config.Clear();
    }
}
