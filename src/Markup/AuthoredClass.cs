using System.Globalization;
using System.Reflection;
using Qov.Engine;

namespace Qov.Content;

/// <summary>A component or record class as scenes see it: its authored members.</summary>
public sealed class AuthoredClass
{
    internal const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    static readonly Dictionary<Type, AuthoredClass> all = [];
    bool? hasReferences;

    AuthoredClass(Type type)
    {
        Type = type;
        var chain = new Stack<Type>();
        for (var part = type; part is not null && part != typeof(object); part = part.BaseType)
            chain.Push(part);
        foreach (var part in chain)
        {
            var needed = part.GetCustomAttribute<NeedsAttribute>(false)?.Members ?? [];
            bool every = part.GetCustomAttribute<AuthoredAttribute>(false) is not null;
            foreach (var member in part.GetMembers(Own).OrderBy(member => member.MetadataToken))
                if (member is FieldInfo or PropertyInfo && (member.GetCustomAttribute<AuthoredAttribute>() is not null || every
                    && IsOpen(member)))
                    Members.Add(new AuthoredMember(member, needed.Contains(member.Name)));
            LooksUp.AddRange(part.GetCustomAttributes<LooksUpAttribute>(false).SelectMany(mark => mark.Names));
        }
    }

    public Type Type { get; }
    public string Name => Type.Name;
    public List<AuthoredMember> Members { get; } = [];
    public List<string> LooksUp { get; } = [];

    /// <summary>It finds other objects by their names, so those below it are first of all its own.</summary>
    public bool HasReferences
    {
        get
        {
            lock (all) // scenes are read side by side: nobody may see the answer while it is still being found
            {
                if (hasReferences is null)
                {
                    hasReferences = false; // for a record that holds records of its own kind
                    hasReferences = Members.Exists(static member => member.IsWired);
                }
                return hasReferences.Value;
            }
        }
    }

    public static AuthoredClass Of(Type type)
    {
        lock (all)
            return all.TryGetValue(type, out var found) ? found : all[type] = new AuthoredClass(type);
    }

    /// <summary>By the name that the code gives it; scene text may write it with a small or a capital letter.</summary>
    public AuthoredMember? Member(string name) =>
        Members.Find(member => member.Name == name) ?? Members.Find(member => member.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public static bool IsRecord(Type type) =>
        typeof(IAuthored).IsAssignableFrom(type) && !typeof(EngineObject).IsAssignableFrom(type);

    static bool IsOpen(MemberInfo member) => member is FieldInfo { IsInitOnly: false } and ({ IsPublic: true } or { IsAssembly: true })
        || member is PropertyInfo { SetMethod: { } setter } property && property.GetIndexParameters().Length == 0
            && (setter.IsPublic || setter.IsAssembly);

    public override string ToString() => Name;
}

/// <summary>An authored field or property.</summary>
public sealed class AuthoredMember
{
    readonly MemberInfo member;

    internal AuthoredMember(MemberInfo member, bool isNeeded)
    {
        this.member = member;
        Mark = member.GetCustomAttribute<AuthoredAttribute>() ?? new AuthoredAttribute();
        IsNeeded = isNeeded;
        Type = member is FieldInfo plain ? plain.FieldType : ((PropertyInfo)member).PropertyType;
        Type = Nullable.GetUnderlyingType(Type) ?? Type;
        Item = Type.IsArray ? Type.GetElementType() : ItemOfList(Type);
    }

    static Type? ItemOfList(Type type)
    {
        var open = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        bool isList = open == typeof(List<>) || open == typeof(IList<>) || open == typeof(IReadOnlyList<>);
        return isList ? type.GetGenericArguments()[0] : null;
    }

    public string Name => member.Name;

    /// <summary>As scenes write it: properties of the engine's widgets have a small letter like all other attributes.</summary>
    public string Attribute => member.Module == typeof(Component).Module ? char.ToLowerInvariant(Name[0]) + Name[1..] : Name;

    public Type Type { get; }

    /// <summary>What a list or array holds; null for a single value.</summary>
    public Type? Item { get; }

    public AuthoredAttribute Mark { get; }

    /// <summary>What kind of thing it names, such as a "clip"; null for nothing.</summary>
    public string? Names => member.GetCustomAttribute<NamesAttribute>()?.Kind;

    /// <summary>The state of an animator that it stands for: "Lock" for a "lockState" that is marked so.</summary>
    public string? StateName
    {
        get
        {
            if (!Mark.State)
                return null;
            string name = Name.EndsWith("State", StringComparison.Ordinal) ? Name[..^5] : Name;
            return char.ToUpperInvariant(name[0]) + name[1..];
        }
    }

    /// <summary>Has no value of its own and may not stay without one.</summary>
    public bool IsNeeded { get; }

    /// <summary>Leads to an object or component, directly, in a list or in a record.</summary>
    public bool IsWired =>
        IsReference(Item ?? Type) || AuthoredClass.IsRecord(Item ?? Type) && AuthoredClass.Of(Item ?? Type).HasReferences;

    public static bool IsReference(Type type) => type.IsInterface && !type.IsGenericType || typeof(EngineObject).IsAssignableFrom(type);

    public object? ValueIn(object item) => member is FieldInfo field ? field.GetValue(item) : ((PropertyInfo)member).GetValue(item);

    /// <summary>Sets a value as scenes hold it: a plain one, or a loaded asset.</summary>
    public void SetIn(object item, object? value)
    {
        object? plain = value switch
        {
            long whole => Type.IsEnum ? Enum.ToObject(Type, whole) : Convert.ChangeType(whole, Type, CultureInfo.InvariantCulture),
            float[] floats when ValueReader.IsFloats(Type) => ValueReader.FromFloats(Type, floats),
            _ => value,
        };
        if (!Type.IsInstanceOfType(plain))
            return;
        if (member is FieldInfo field)
            field.SetValue(item, plain);
        else
            ((PropertyInfo)member).SetValue(item, plain);
    }

    public override string ToString() => $"{member.DeclaringType?.Name}.{Name}";
}

/// <summary>The component classes by the names that scenes write.</summary>
public sealed class ClassSet
{
    readonly Dictionary<string, List<Type>> byName = [];

    public ClassSet()
    {
        GameClasses.Load();
        foreach (var type in ComponentTypes.All)
        {
            // "Turn.HudController" tells one from another of the same name: any end of the full name will do.
            string name = type.FullName!.Replace('+', '.');
            for (int at = name.LastIndexOf('.'); ; at = name.LastIndexOf('.', at - 1))
            {
                string end = name[(at + 1)..];
                if (!byName.TryGetValue(end, out var types))
                    byName.Add(end, types = []);
                types.Add(type);
                if (at <= 0)
                    break;
            }
        }
    }

    public IEnumerable<string> Names => byName.Keys.Where(name => !name.Contains('.'));

    /// <summary>All classes of this name: one, unless there is a mistake.</summary>
    public IReadOnlyList<Type> Find(string name) => byName.GetValueOrDefault(name) ?? [];
}
