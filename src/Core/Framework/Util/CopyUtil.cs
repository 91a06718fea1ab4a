using System.Reflection;

namespace Qov;

/// <summary>Copies what two records have in common.</summary>
public static class CopyUtil
{
    static readonly Dictionary<(Type, Type), FieldInfo[]> shared = [];

    /// <summary>
    /// Copies the public fields that both have from a common base, or all if one derives from the other. Lists and records in
    /// them are shared, not copied.
    /// </summary>
    public static void Copy(object? out_Dst, object? in_Src)
    {
        if (out_Dst is null || in_Src is null)
            return;
        var types = (out_Dst.GetType(), in_Src.GetType());
        if (!shared.TryGetValue(types, out var fields))
            shared[types] = fields = [.. types.Item2.GetFields(BindingFlags.Public | BindingFlags.Instance)
                .Where(field => field.DeclaringType!.IsAssignableFrom(types.Item1))];
        foreach (var field in fields)
            field.SetValue(out_Dst, field.GetValue(in_Src));
    }
}
