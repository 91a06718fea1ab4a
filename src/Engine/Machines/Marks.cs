namespace Qov.Engine;

/// <summary>Events that an action sends by names of their own. The text says where they lead: <c>&lt;Go on="FOUND" to="A"/></c>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public class SendsAttribute(params string[] events) : Attribute
{
    public string[] Events { get; } = events;
}

/// <summary>An action whose part may be to go on as long as its state does: then it is never finished.</summary>
public interface ILasting
{
    bool Lasts { get; }
}

/// <summary>A condition that somewhere never sends anything: who waits for it needs another way out.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SometimesSilentAttribute(string where) : Attribute
{
    public string Where { get; } = where;
}

/// <summary>A variable of its machine that an action sets, whatever the text says.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SetsAttribute(string name, Type type) : Attribute
{
    public string Name { get; } = name;
    public Type Type { get; } = type;
}
