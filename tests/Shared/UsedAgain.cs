using System.Collections;
using System.Reflection;

namespace Qov.Tests;

/// <summary>
/// Objects that serve again: whatever the last use has left in any of their fields, they begin as new ones do. A field that somebody adds
/// is tried by itself.
/// </summary>
static class UsedAgain
{
    /// <param name="begin">Begins a use, always the same one.</param>
    /// <param name="own">Fields with what it keeps for good, beside those that are readonly.</param>
    public static void BeginsAsNew<T>(Func<T> create, Action<T> begin, params string[] own) where T : class
    {
        T fresh = create(), used = create();
        foreach (var field in FieldsOf(typeof(T)))
            if (!own.Contains(field.Name))
                Soil(field, used);
        begin(fresh);
        begin(used);
        foreach (var field in FieldsOf(typeof(T)))
            if (!own.Contains(field.Name))
                Assert.True(AreAlike(field, field.GetValue(fresh), field.GetValue(used)), $"{typeof(T).Name} keeps {field.Name}");
    }

    const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static IEnumerable<FieldInfo> FieldsOf(Type? type)
    {
        for (; type != typeof(object) && type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(OwnFields))
                yield return field;
    }

    static void Soil(FieldInfo field, object holder)
    {
        object? now = field.GetValue(holder);
        if (now is IList { IsFixedSize: false } list)
            list.Add(null);
        else if (!field.IsInitOnly)
            field.SetValue(holder, Other(field.FieldType, now, field.DeclaringType!));
    }

    static object? Other(Type type, object? now, Type holder)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (now is bool isOn)
            return !isOn;
        if (type.IsEnum)
            return Enum.ToObject(type, Convert.ToInt64(now ?? 0) + 1);
        if (type.IsPrimitive)
            return Convert.ChangeType(Convert.ToDouble(now ?? 0) + 77, type);
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 3);
        if (!type.IsValueType)
            return now is null ? Any(type, holder) : null;
        object other = now ?? Activator.CreateInstance(type)!;
        foreach (var part in FieldsOf(type))
            part.SetValue(other, Other(part.FieldType, part.GetValue(other), type));
        return other;
    }

    /// <summary>Anything of this type, from its own assembly or from where it is held.</summary>
    static object Any(Type type, Type holder)
    {
        Type[] kinds = [type, .. type.Assembly.GetTypes(), .. holder.Assembly.GetTypes()];
        return Activator.CreateInstance(kinds.First(kind => kind is { IsAbstract: false, ContainsGenericParameters: false }
            && kind.IsAssignableTo(type) && kind.GetConstructor(Type.EmptyTypes) is not null))!;
    }

    static bool AreAlike(FieldInfo field, object? one, object? other)
    {
        if (one is IList { IsFixedSize: false } list)
            return other is IList same && list.Count == same.Count;
        return field.IsInitOnly || Equals(one, other);
    }
}
