using System.Numerics;

namespace Qov.Engine;

/// <summary>Plays clips on the figure of its object. Switched off, it holds the pose.</summary>
[Order(800)]
public sealed partial class ClipPlayer : Component
{
    Figure? figure;
    (Quaternion turn, Vector3 place)[] from = [];
    float blendTime, blended;
    Vector3 wayBefore, turnBefore;
    bool loops;

    /// <summary>It advances with the game's time; otherwise its owner calls <see cref="Advance"/>.</summary>
    [Authored] public bool Runs { get; set; } = true;

    [Authored] public float Speed { get; set; } = 1;

    public Clip? Clip { get; private set; }

    /// <summary>Seconds since the clip began, in a loop since its present round began.</summary>
    public float Time { get; private set; }

    public bool IsEnded { get; private set; }

    /// <summary>
    /// How far the clip led the figure as a whole in the last advance, as seen from where it looked before: a way leads straight on while
    /// the figure whirls.
    /// </summary>
    public Vector3 Way { get; private set; }

    /// <summary>The degrees by which it turned it.</summary>
    public Vector3 Turn { get; private set; }

    public event Action<Clip>? Began, Looped, Ended;

    Figure? Target => figure ??= Object.Get<Figure>() ?? Object.GetBelow<Figure>();

    /// <summary>For a draft whose figure has its skeleton: the first clip has nothing left to make.</summary>
    public void GetReady() => Array.Resize(ref from, Target?.Bones.Count ?? 0);

    /// <param name="blend">So many seconds it takes to get there from the present pose.</param>
    /// <param name="loops">Otherwise as the clip does.</param>
    public void Play(Clip clip, float blend = 0.2f, float start = 0, float speed = 1, bool? loops = null)
    {
        if (Target is not { Model: not null } shown)
            return;
        if (from.Length != shown.Bones.Count)
            GetReady();
        for (int i = 0; i < from.Length; i++)
            from[i] = (shown.Bones[i].LocalRotation, shown.Bones[i].LocalPosition);
        Clip = clip;
        Time = start;
        Speed = speed;
        IsEnded = false;
        blendTime = blend;
        blended = 0;
        this.loops = loops ?? clip.Loops;
        wayBefore = clip.WayAt(start);
        turnBefore = clip.TurnAt(start);
        Way = default;
        Turn = default;
        Began?.Invoke(clip);
        Show();
    }

    public void Advance(float seconds)
    {
        if (Clip is not { } clip)
            return;
        blended += seconds;
        if (!IsEnded)
            Move(clip, seconds * Speed);
        if (Clip == clip) // else a listener has begun another
            Show();
    }

    /// <summary>For an owner who counts the time himself; an earlier time begins a new round.</summary>
    /// <param name="seconds">How long it is since the last call: so far the blending goes on.</param>
    public void GoTo(float time, float seconds)
    {
        if (Clip is not { } clip)
            return;
        blended += seconds;
        Way = default;
        Turn = default;
        if (time < Time)
            EndRound(clip);
        Arrive(clip, time);
        Show();
    }

    void EndRound(Clip clip)
    {
        Way += Seen(clip.WayAt(clip.Length) - wayBefore);
        Turn += clip.TurnAt(clip.Length) - turnBefore;
        wayBefore = clip.WayAt(0);
        turnBefore = clip.TurnAt(0);
    }

    void Arrive(Clip clip, float time)
    {
        Time = time;
        var (way, turn) = (clip.WayAt(time), clip.TurnAt(time));
        Way += Seen(way - wayBefore);
        Turn += turn - turnBefore;
        wayBefore = way;
        turnBefore = turn;
    }

    Vector3 Seen(Vector3 way) => (Target?.Model?.Size ?? 1)
        * (turnBefore == default ? way : Vector3.Transform(way, Quaternion.Inverse(Space.Rotation(turnBefore))));

    void Move(Clip clip, float seconds)
    {
        float time = Time + seconds;
        Way = default;
        Turn = default;
        if (loops && clip.Length > 0)
            while (time >= clip.Length)
            {
                EndRound(clip);
                time -= clip.Length;
                Time = time;
                Looped?.Invoke(clip);
                if (Clip != clip)
                    return;
            }
        bool ends = !loops && time >= clip.Length;
        Arrive(clip, ends ? clip.Length : MathF.Max(0, time));
        if (!ends)
            return;
        IsEnded = true;
        Ended?.Invoke(clip);
    }

    void Show()
    {
        if (Target is not { Model: { } model } shown || Clip is not { } clip || shown.Bones.Count != from.Length)
            return;
        float share = blendTime <= 0 ? 1 : Math.Clamp(blended / blendTime, 0, 1);
        share = share * share * (3 - 2 * share);
        for (int i = 0; i < from.Length; i++)
        {
            var (turn, place) = model.At(clip, i, Time);
            var bone = shown.Bones[i];
            bone.LocalRotation = share >= 1 ? turn : Quaternion.Slerp(from[i].turn, turn, share);
            bone.LocalPosition = share >= 1 ? place : Vector3.Lerp(from[i].place, place, share);
        }
    }

    protected internal override void OnFrame()
    {
        if (Runs)
            Advance(Clock.Delta);
    }
}
