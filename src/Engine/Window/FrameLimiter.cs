using SDL;

namespace Qov.Engine;

/// <summary>Holds the frame rate, whatever the display does: some rules of the game count frames.</summary>
public sealed class FrameLimiter
{
    const double Second = 1e9;
    ulong due = SDL3.SDL_GetTicksNS(), last = SDL3.SDL_GetTicksNS();

    /// <summary>Sleeps until the next frame is due, and tells how many seconds have passed since the last one.</summary>
    public double Wait(int framesPerSecond)
    {
        ulong now = SDL3.SDL_GetTicksNS();
        // Fixed points in time: one frame's delay is not handed on to the next. After a long one it starts anew.
        due = Math.Max(due + (ulong)(Second / framesPerSecond), now);
        SDL3.SDL_DelayNS(due - now);
        now = SDL3.SDL_GetTicksNS();
        double seconds = (now - last) / Second;
        last = now;
        return seconds;
    }
}
