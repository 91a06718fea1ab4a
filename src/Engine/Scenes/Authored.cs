using System.ComponentModel;

namespace Qov.Engine;

/// <summary>
/// Marks what comes from a scene file: a field or property of a component, or a record class whose public fields all do.
/// It must be found or given there, unless it has an initialiser or its type says that it may be null.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>May be missing by design, like a field whose type may be null.</summary>
    public bool Optional { get; set; }

    /// <summary>
    /// For an animator: what the game waits for, as "In>OpenAnimationEnd Out>End>CloseAnimationEnd". Each word is a trigger and
    /// the states or calls that must follow it. The check of the content plays it.
    /// </summary>
    public string? Plays { get; set; }

    /// <summary>The field holds the name or hash of an animator's state: <c>lockState</c> is the state "Lock".</summary>
    public bool State { get; set; }

    /// <summary>
    /// For a machine's action: the event that it sends. The text says where it leads: <c>eventNameOK</c> has the twins <c>goOK</c> and
    /// <c>setOK</c>.
    /// </summary>
    public bool Event { get; set; }

    /// <summary>For a machine's action: the variable that it fills.</summary>
    public bool Sets { get; set; }
}

/// <summary>An operation that animators and other objects may call by its name, with one argument or none.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CallableAttribute : Attribute;

/// <summary>Objects that the class looks up by name or path, so that the check of the content can miss them.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class LooksUpAttribute(params string[] names) : Attribute
{
    public string[] Names { get; } = names;
}

/// <summary>Written by the generator: the authored members of a class that have no value of their own.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false), EditorBrowsable(EditorBrowsableState.Never)]
public sealed class NeedsAttribute(params string[] members) : Attribute
{
    public string[] Members { get; } = members;
}

/// <summary>What the generator writes for every class with authored members.</summary>
public interface IAuthored
{
    /// <summary>The number of an authored member, or -1.</summary>
    int NumberOf(string member);

    /// <summary>Takes the next value of a scene file into the member of this number.</summary>
    void ReadMember(int number, SceneReader reader);

    /// <summary>Takes over all authored members of another object of this class; references inside its tree lead to the copies.</summary>
    void CopyMembers(IAuthored from, SceneCopy copy);
}

/// <summary>A record that nobody changes once it is read: all copies of an object share it.</summary>
interface ISettled;
