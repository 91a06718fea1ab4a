/*
 * Shows the look of skipped time on one character at a time and remembers whom to take it from. It
 * lasts until Stop, or with StopTimeFlag until Update has counted the seconds down.
 */
namespace Qov.dtbattle;

/// <summary>The look of skipped time on one character, for as long as the skip or for some seconds.</summary>
sealed class TimeSkipEffectManager(BattleManager battle)
{
    ObjectHandle charaHandle;
    float stopTime;

    public bool EnableFlag { get; private set; }
    public bool DrawFlag { get; private set; } = true;
    public bool StopTimeFlag { get; private set; }

    public void Init()
    {
        charaHandle = default;
        stopTime = 0;
        EnableFlag = false;
        DrawFlag = true;
        StopTimeFlag = false;
    }

    public void Play(ObjectHandle handle, bool loopStart)
    {
        // Cleared even when a look is already on, so a timed one then lasts until it is stopped.
        StopTimeFlag = false;
        Begin(handle, loopStart);
    }

    public void Play(ObjectHandle handle, float time)
    {
        if (handle.Invalid)
            return;
        Begin(handle, loopStart: false);
        if (time > 0)
        {
            StopTimeFlag = true;
            stopTime = time;
        }
    }

    void Begin(ObjectHandle handle, bool loopStart)
    {
        // A second Play keeps the first character and can change only the timing.
        if (EnableFlag)
            return;
        charaHandle = handle;
        EnableFlag = true;
        battle.Presentation.BeginTimeSkipMode(handle, loopStart);
    }

    public void Stop()
    {
        if (!EnableFlag)
            return;
        battle.Presentation.EndTimeSkipMode(charaHandle, outPlay: true);
        // Comes last, since it forgets the handle that the presentation still needs.
        Init();
    }

    public void Update(float deltaTime)
    {
        if (StopTimeFlag && (stopTime -= deltaTime) <= 0)
            Stop();
    }

    public void SetDraw(bool flag)
    {
        // Hiding leaves EnableFlag set, so the look still counts as played and can be drawn again.
        if (!EnableFlag || DrawFlag == flag)
            return;
        DrawFlag = flag;
        if (flag)
            battle.Presentation.BeginTimeSkipMode(charaHandle, loopStart: true);
        else
            battle.Presentation.EndTimeSkipMode(charaHandle, outPlay: false);
    }
}
