namespace Qov.Engine;

/// <summary>
/// An authored machine of named states, shared by all animators that play it. It begins in its first state. What a state
/// doesn't move, though another state does, is back at rest in it.
/// </summary>
public sealed class AnimatorTemplate(string name, params AnimatorState[] states)
{
    public string Name => name;

    public AnimatorState[] States { get; } = states;

    /// <summary>Followed from any state.</summary>
    public AnimatorGo[] Go { get; init; } = [];

    internal AnimatorMachine? Machine { get; set; }

    /// <summary>A template with the states of another; what it says itself of a state is added to it, and its tracks win.</summary>
    public AnimatorTemplate Like(AnimatorTemplate other)
    {
        var merged = other.States.ToList();
        foreach (var state in States)
        {
            int at = merged.FindIndex(old => old.Name == state.Name);
            if (at < 0)
                merged.Add(state);
            else
                merged[at] = state.Over(merged[at]);
        }
        return new AnimatorTemplate(Name, [.. merged]) { Go = [.. other.Go, .. Go] };
    }

    public override string ToString() => Name;
}

public sealed class AnimatorState(string name)
{
    public string Name => name;

    /// <summary>Seconds of one pass. It lasts at least one frame.</summary>
    public float? Time { get; init; }

    public bool? Loops { get; init; }

    /// <summary>What follows after one pass.</summary>
    public string? Then { get; init; }

    /// <summary>The triggers that enter it; its own name unless given.</summary>
    public string[]? On { get; init; }

    /// <summary>The states from which its triggers enter it; any unless given.</summary>
    public string[]? From { get; init; }

    /// <summary>Followed from this state.</summary>
    public AnimatorGo[] Go { get; init; } = [];

    public AnimatorTrack[] Tracks { get; init; } = [];

    public AnimatorEvent[] Events { get; init; } = [];

    internal AnimatorState Over(AnimatorState old) => new(Name)
    {
        Time = Time ?? old.Time,
        Loops = Loops ?? old.Loops,
        Then = Then ?? old.Then,
        On = On ?? old.On,
        From = From ?? old.From,
        Go = [.. Go, .. old.Go],
        Tracks = [.. old.Tracks.Where(track => !Array.Exists(Tracks, own => (own.Part, own.Property) == (track.Part, track.Property))),
            .. Tracks],
        Events = [.. old.Events, .. Events],
    };
}

/// <summary>
/// What an animator can move. X and y count from the object's own place, in units, y up; scale, turn, alpha and tint come on top
/// of what the object has itself, so that at rest they are 1, 0, 1 and white.
/// </summary>
public enum AnimatorProperty : byte { X, Y, Scale, Turn, Alpha, Tint, Fill, Shown, Active, Touch }

public enum AnimatorEase : byte { Out, In, InOut, Linear, Step }

/// <summary>
/// A property's way through a state: one value is reached from where it stands, several are spread over the time. A tint has
/// four numbers a value: red, green, blue, alpha.
/// </summary>
public sealed class AnimatorTrack(AnimatorProperty property, params float[] values)
{
    public AnimatorProperty Property => property;
    public float[] Values => values;

    /// <summary>The inner object that it moves, by name or path; the animator's own if empty.</summary>
    public string Part { get; init; } = "";

    public AnimatorEase Ease { get; init; }
}

/// <summary>Something that happens while a state plays.</summary>
public sealed class AnimatorEvent
{
    /// <summary>Seconds after the state began; its end unless given.</summary>
    public float? Time { get; init; }

    /// <summary>A callable operation of the object, or of the nearest one above that has it.</summary>
    public string Call { get; init; } = "";

    /// <summary>A sound to play.</summary>
    public string Sound { get; init; } = "";
}

public enum AnimatorTest : byte { Equal, NotEqual, Greater, Less }

/// <summary>Enters a state as long as a bool (0 or 1) or whole number of the animator compares so.</summary>
public sealed class AnimatorGo(string to, string parameter, AnimatorTest test = AnimatorTest.Equal, int value = 1)
{
    public string To => to;
    public string Parameter => parameter;
    public AnimatorTest Test => test;
    public int Value => value;
}
