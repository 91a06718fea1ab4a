using System.Numerics;

namespace GwSystem.GwMotora;

public enum AnimationStatus { Stop, Playing, Finished }

/// <summary>A clip as one character plays it. It may serve for another one when that has gone.</summary>
public sealed class AnimationData(Clip played)
{
    public Clip clip { get; internal set; } = played;
    public string clipName => clip.Name;
    public float length => clip.Length;
    public float speed { get; set; } = 1;
    public bool loop { get; set; }
    public int playCount { get; set; }

    /// <summary>Seconds since it began, in a loop since its present round began.</summary>
    public float playedSec { get; set; }
}

/// <summary>
/// Plays the clips of a character. It counts their time itself, so that blows, steps and poses keep to one clock.
/// </summary>
[Order(20)]
public partial class AnimatorController : Component
{
    ClipPlayer? player;
    float storedSpeed = 1;

    public event Action<AnimationData>? OnAnimationBegin, OnAnimationEnd, OnAnimationLoop;

    /// <summary>What a round of a loop lasts too long belongs to the next one; otherwise it is dropped.</summary>
    public bool KeepsRest { get; set; }

    public AnimationStatus Status { get; private set; }
    public AnimationData? Current { get; private set; }

    /// <summary>The speed with which the clip was begun.</summary>
    public float CurrentAnimationDefaultSpeed { get; private set; } = 1;

    public float Speed
    {
        get => Current?.speed ?? 1;
        set => Current?.speed = value;
    }

    /// <summary>How far the clip led its figure in the last step, as it sees it, and the degrees by which it turned it.</summary>
    public Vector3 Way => player?.Way ?? default;
    public Vector3 Turn => player?.Turn ?? default;

    /// <summary>The figure is the child that is named like its owner, or else the first below.</summary>
    public void Setup()
    {
        if (player.Exists())
            return;
        player = Object.Find(Object.Name)?.GetBelow<ClipPlayer>() ?? Object.GetBelow<ClipPlayer>();
        player?.Runs = false;
    }

    public void Play(AnimationData data, float transitionSec)
    {
        Setup();
        data.playedSec = 0;
        data.playCount = 0;
        Current = data;
        player?.Play(data.clip, transitionSec, loops: data.loop);
        OnAnimationBegin?.Invoke(data);
        Status = AnimationStatus.Playing;
        CurrentAnimationDefaultSpeed = data.speed;
    }

    public void UpdateAnimation(float seconds)
    {
        if (Current is not { } data)
            return;
        if (Status == AnimationStatus.Playing)
        {
            data.playedSec += data.speed * seconds;
            if (data.playedSec >= data.length)
                EndRound(data);
        }
        if (Current == data) // else a listener has begun another
            player?.GoTo(data.playedSec, seconds);
    }

    void EndRound(AnimationData data)
    {
        if (data.loop)
        {
            OnAnimationLoop?.Invoke(data);
            data.playCount++;
            data.playedSec = KeepsRest ? data.playedSec - data.length : 0;
            return;
        }
        OnAnimationEnd?.Invoke(data);
        data.playedSec = data.length;
        if (Current == data)
            Status = AnimationStatus.Finished;
    }

    // Whoever stops a character for a moment remembers how fast its clip was

    public void StoreSpeed() => storedSpeed = Speed;
    public void RestoreSpeed() => Speed = storedSpeed;
    public void ReturnDefaultSpeed() => Speed = CurrentAnimationDefaultSpeed;
}
