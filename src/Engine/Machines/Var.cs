namespace Qov.Engine;

/// <summary>A number, text or truth that an action is given, or a variable of its machine: <c>Distance="2.5"</c>,
/// <c>Distance="$range"</c>.</summary>
public readonly record struct Var<T>(T Value, string? Name = null)
{
    public static implicit operator Var<T>(T value) => new(value);

    public T In(StateMachine machine) => Name is null ? Value : machine.Variable<T>(Name);

    /// <summary>Only a variable can be set.</summary>
    public void Set(StateMachine machine, T value)
    {
        if (Name is not null)
            machine.Variable<T>(Name) = value;
    }
}
