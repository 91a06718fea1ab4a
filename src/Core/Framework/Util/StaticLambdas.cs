using System.Reflection;

namespace GwSystem.GwFrameWork;

/// <summary>
/// The compiler keeps a lambda that needs nothing from around it, but makes it only when it is first asked for. Here all of an assembly are
/// made at once, so that no frame has to.
/// </summary>
public static class StaticLambdas
{
    static readonly HashSet<Assembly> ready = [];

    public static void Prepare(Assembly assembly)
    {
        if (!ready.Add(assembly))
            return;
        foreach (var holder in assembly.GetTypes())
            if (holder is { Name: "<>c", ContainsGenericParameters: false })
                Prepare(holder);
    }

    /// <summary>The field "&lt;&gt;9__12_3" keeps the method "&lt;Name&gt;b__12_3".</summary>
    static void Prepare(Type holder)
    {
        object? instance = holder.GetField("<>9")?.GetValue(null);
        var methods = holder.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        foreach (var field in holder.GetFields(BindingFlags.Static | BindingFlags.Public))
            if (field.Name.StartsWith("<>9__", StringComparison.Ordinal) && field.GetValue(null) is null
                && Array.Find(methods, method => method.Name.EndsWith("b" + field.Name[3..], StringComparison.Ordinal)) is { } method)
                field.SetValue(null, method.CreateDelegate(field.FieldType, instance));
    }
}
