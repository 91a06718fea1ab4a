/*
 * Moves a running effect towards a goal that is asked for anew in each update, so the goal may
 * move during the flight. Start begins the effect and keeps its handle; Update eases the position
 * and, on arrival, sets isEnd and calls back. The owner then calls Reset, which stops the effect
 * and readies the object for its next Start.
 */
using System.Numerics;
using GwSystem.GwGraphics;

namespace Qov;

/// <summary>An effect on its way to a goal.</summary>
public sealed class EffectInfo
{
    const float nearEnough = 0.00001f;

    int handle = -1;
    Vector3 startCameraPos, goalPosArg1, currentPos, currentVelocity;
    Func<Vector3, Vector3, Vector3>? GetGoalPosFunc;
    Action<float>? goalCallbackFunc;
    float goalCallbackArg1, showTimeSec;

    public bool isEnd { get; private set; }

    public void Start(string effectName, Vector3 startCameraPos, Vector3 startPos, Func<Vector3, Vector3, Vector3> getGoalPosFunc,
        Vector3 goalPosArg1, float showTimeSec, Vector3 rot, Vector3 scale, float speed, Action<float>? goalCallbackFunc,
        float goalCallbackArg1)
    {
        handle = EffectManager.Instance.Play(effectName, startPos, rot, scale, speed, EffectManager.AutoDisposeType.Managed);
        this.startCameraPos = startCameraPos;
        this.goalPosArg1 = goalPosArg1;
        this.showTimeSec = showTimeSec;
        GetGoalPosFunc = getGoalPosFunc;
        this.goalCallbackFunc = goalCallbackFunc;
        this.goalCallbackArg1 = goalCallbackArg1;
        currentPos = startPos;
        currentVelocity = Vector3.Zero;
        isEnd = false;
    }

    /// <summary>Nearer to where the goal is now, or, once there, the end.</summary>
    public void Update()
    {
        if (isEnd || GetGoalPosFunc is null)
            return;
        var goal = GetGoalPosFunc(startCameraPos, goalPosArg1);
        // Checked before the move, so a step that lands on the goal is drawn there first and ends
        // at the next update.
        if (Vector3.Distance(goal, currentPos) <= nearEnough)
        {
            isEnd = true;
            goalCallbackFunc?.Invoke(goalCallbackArg1);
            return;
        }
        currentPos = Ease(currentPos, goal, ref currentVelocity, showTimeSec, TimeManager.DeltaTime);
        // The time left shrinks, so the pull grows towards the end; Ease holds it at 0.0001 or
        // more once it has run out.
        showTimeSec -= TimeManager.DeltaTime;
        EffectManager.Instance.SetPosition(handle, currentPos);
    }

    public void Reset()
    {
        EffectManager.Instance.Stop(handle);
        handle = -1;
        GetGoalPosFunc = null;
        // Dropped so that a pooled object doesn't keep the callers' objects alive.
        goalCallbackFunc = null;
    }

    /// <summary>A step of a critically damped spring, which never swings past the goal.</summary>
    static Vector3 Ease(Vector3 from, Vector3 goal, ref Vector3 velocity, float time, float step)
    {
        // With 0.5 seconds left and a step of 1/60, pull is 4 and x about 0.067. From a standstill
        // 100 away, the first step leaves about 99.8: the flight starts gently and gains speed.
        float pull = 2 / MathF.Max(0.0001f, time), x = pull * step;
        float rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var way = from - goal;
        var push = (velocity + pull * way) * step;
        velocity = (velocity - pull * push) * rest;
        var next = goal + (way + push) * rest;
        // A positive product means the step went beyond the goal; it then lands exactly there with
        // no speed left.
        if (Vector3.Dot(goal - from, next - goal) <= 0)
            return next;
        velocity = Vector3.Zero;
        return goal;
    }
}
