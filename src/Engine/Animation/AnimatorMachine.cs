using System.Numerics;

namespace Qov.Engine;

/// <summary>A template made ready to play: names as hashes, and one channel for each thing that any of its states moves.</summary>
sealed class AnimatorMachine
{
    public readonly AnimatorStep[] Steps;
    public readonly (string Part, AnimatorProperty Property)[] Channels;
    readonly HashSet<int> triggers = [];

    public AnimatorMachine(AnimatorTemplate template)
    {
        Channels = [.. template.States.SelectMany(static state => state.Tracks).Select(static track => (track.Part, track.Property))
            .Distinct()];
        Steps = [.. template.States.Select(state => new AnimatorStep(state, Channels))];
        foreach (var step in Steps)
        {
            triggers.UnionWith(step.Triggers);
            step.Then = Find(step.State.Then);
            step.Go = [.. step.State.Go.Concat(template.Go).Select(go => (go, NameHash.Of(go.Parameter), Find(go.To)))
                .Where(static go => go.Item3 is not null)!];
        }

        AnimatorStep? Find(string? name)
        {
            if (name is null)
                return null;
            if (Step(NameHash.Of(name)) is { } step)
                return step;
            Log.Missing("animator state", $"{template}/{name}");
            return null;
        }
    }

    public bool Knows(int trigger) => triggers.Contains(trigger);

    public AnimatorStep? Step(int hash)
    {
        foreach (var step in Steps)
            if (step.Hash == hash || step.FullHash == hash)
                return step;
        return null;
    }

    /// <summary>Where a trigger leads from a state; null if it has to wait.</summary>
    public AnimatorStep? After(int trigger, AnimatorStep from)
    {
        foreach (var step in Steps)
            if (Array.IndexOf(step.Triggers, trigger) >= 0 && (step.State.From is not { } sources
                || Array.IndexOf(sources, from.State.Name) >= 0))
                return step;
        return null;
    }
}

/// <summary>One state of a machine.</summary>
sealed class AnimatorStep
{
    public readonly AnimatorState State;
    public readonly int Hash, FullHash;
    public readonly int[] Triggers;
    public readonly float Time;
    public readonly bool Loops;

    /// <summary>Its track for each channel of the machine; null leaves that at rest.</summary>
    public readonly AnimatorTrack?[] Tracks;

    /// <summary>In the order of their time.</summary>
    public readonly AnimatorEvent[] Events;

    public AnimatorStep? Then;
    public (AnimatorGo Rule, int Parameter, AnimatorStep To)[] Go = [];

    public AnimatorStep(AnimatorState state, (string Part, AnimatorProperty Property)[] channels)
    {
        State = state;
        Hash = NameHash.Of(state.Name);
        FullHash = NameHash.Of(Animator.LayerName + state.Name);
        Triggers = [.. (state.On ?? [state.Name]).Select(static name => NameHash.Of(name))];
        Time = Math.Max(0, state.Time ?? 0);
        Loops = state.Loops == true && Time > 0;
        Tracks = [.. channels.Select(channel => Array.Find(state.Tracks, track => (track.Part, track.Property) == channel))];
        Events = [.. state.Events.OrderBy(TimeOf)];
    }

    /// <summary>How many of its events lie before this time.</summary>
    public int EventsBefore(double time)
    {
        int count = 0;
        foreach (var e in Events)
            if (TimeOf(e) < time)
                count++;
        return count;
    }

    public float TimeOf(AnimatorEvent e) => Math.Min(e.Time ?? Time, Time);
}

/// <summary>One property of one object that an animator moves.</summary>
sealed class AnimatorChannel
{
    SceneObject target;
    readonly AnimatorProperty property;
    readonly Vector3 scale, angles;
    readonly float alpha;
    readonly Vector4 rest;
    Vector4 value, start;

    public AnimatorChannel(SceneObject target, AnimatorProperty property)
    {
        this.target = target;
        this.property = property;
        scale = target.LocalScale;
        angles = target.LocalAngles;
        alpha = target.Area?.Alpha ?? 1;
        rest = value = property switch
        {
            AnimatorProperty.X or AnimatorProperty.Y or AnimatorProperty.Turn => Vector4.Zero,
            AnimatorProperty.Fill => new Vector4(target.Get<Image>()?.FillAmount ?? 0),
            AnimatorProperty.Active => new Vector4(target.Active ? 1 : 0),
            _ => Vector4.One,
        };
    }

    /// <summary>A state begins. What it has no track for is at rest at once.</summary>
    public void Begin(AnimatorTrack? track)
    {
        start = value;
        if (track is null)
            Rest();
    }

    /// <summary>As the object was authored. Only a gauge stays as it is.</summary>
    public void Rest()
    {
        if (property != AnimatorProperty.Fill)
            Apply(rest);
    }

    /// <summary>The same for a copy of the object, which has the pose of this moment.</summary>
    public void RestCopy(SceneCopy copy)
    {
        var twin = (AnimatorChannel)MemberwiseClone();
        twin.target = copy.Same(target);
        if (twin.target != target)
            twin.Rest();
    }

    /// <summary>Goes to a moment of the pass, from 0 to 1.</summary>
    /// <param name="once">The same, but after the first pass it stays 1: a single value is reached only once.</param>
    public void Move(AnimatorTrack track, float time, float once)
    {
        int width = property == AnimatorProperty.Tint ? 4 : 1, count = track.Values.Length / width;
        if (count == 0)
            return;
        if (count == 1)
        {
            Apply(Vector4.Lerp(start, Value(track, 0, width), Ease(track.Ease, once)));
            return;
        }
        float at = time * (count - 1);
        int from = Math.Min((int)at, count - 2);
        Apply(Vector4.Lerp(Value(track, from, width), Value(track, from + 1, width), Ease(track.Ease, at - from)));
    }

    static Vector4 Value(AnimatorTrack track, int at, int width) =>
        width == 1 ? new Vector4(track.Values[at]) : new Vector4(track.Values.AsSpan(at * 4, 4));

    static float Ease(AnimatorEase ease, float time) => ease switch
    {
        AnimatorEase.Out => 1 - (1 - time) * (1 - time) * (1 - time),
        AnimatorEase.In => time * time * time,
        AnimatorEase.InOut => time * time * (3 - 2 * time),
        AnimatorEase.Step => time >= 1 ? 1 : 0,
        _ => time,
    };

    void Apply(Vector4 next)
    {
        if (next == value || target.IsDestroyed)
            return;
        float x = next.X, step = x - value.X;
        value = next;
        switch (property)
        {
            case AnimatorProperty.X or AnimatorProperty.Y:
                var way = property == AnimatorProperty.X ? new Vector2(step, 0) : new Vector2(0, step);
                if (target.Area is { } area)
                    area.Shift += way;
                else
                    target.LocalPosition += new Vector3(way, 0);
                break;
            case AnimatorProperty.Scale: target.LocalScale = scale * x; break;
            case AnimatorProperty.Turn: target.LocalAngles = angles with { Z = angles.Z + x }; break;
            case AnimatorProperty.Alpha: target.NeedArea().Alpha = alpha * x; break;
            case AnimatorProperty.Tint: target.NeedArea().Tint = new Color(next.X, next.Y, next.Z, next.W); break;
            case AnimatorProperty.Fill when target.Get<Image>() is { } image: image.FillAmount = x; break;
            case AnimatorProperty.Shown: target.NeedArea().IsShown = x > 0.5f; break;
            case AnimatorProperty.Active: target.Active = x > 0.5f; break;
            case AnimatorProperty.Touch: target.NeedArea().HearsTouches = x > 0.5f; break;
        }
    }
}
