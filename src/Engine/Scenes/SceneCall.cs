using System.ComponentModel;

namespace Qov.Engine;

/// <summary>Fits the argument of a call by name to the operation's parameter; used by what the generator writes.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public static class SceneCall
{
    public static T Argument<T>(object? argument)
    {
        if (argument is T fits)
            return fits;
        if (argument is not IConvertible)
            return default!;
        try
        {
            if (!typeof(T).IsEnum)
                return (T)Convert.ChangeType(argument, typeof(T));
            return (T)(argument is string name ? Enum.Parse(typeof(T), name) : Enum.ToObject(typeof(T), argument));
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            Log.Error($"a call by name got '{argument}' where it wants a {typeof(T).Name}");
            return default!;
        }
    }
}
