using System.Globalization;

namespace Qov.Engine;

/// <summary>One frame of everything, in an order that screens rely on.</summary>
public static class Game
{
    /// <summary>True once somebody asked for the end: <see cref="Quit"/> or a closed window.</summary>
    public static bool IsOver { get; private set; }

    /// <summary>The player has put the window away. Nobody hears it, and what he would miss waits for him.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Whether there is nothing to miss: then frames go on while the window is away. Without an answer they do.</summary>
    public static Func<bool>? GoesOnUnseen { get; set; }

    /// <summary>No frame is due until the window comes back.</summary>
    internal static bool StandsStill => IsPaused && !IsInHurry && GoesOnUnseen?.Invoke() == false;

    /// <summary>
    /// The player can only wait, for the next screen or an answer: frames follow each other at once, and not each is drawn.
    /// </summary>
    public static bool IsInHurry { get; set; }

    /// <summary>Everything begins anew: whoever keeps something of a run in static fields lets go of it.</summary>
    public static event Action? Starting;

    /// <summary>Starts anew: no scenes, no objects, time 0. The first call of every program and test that runs the engine.</summary>
    public static void Start(bool stepped = false)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Chance.Reset();
        Routines.Reset();
        Hooks.Reset();
        Shapes.Reset();
        Scenes.Reset();
        Animator.Reset();
        Sounds.Reset();
        Stage.Reset();
        Changeover.Reset();
        ParticleSystem.Reset();
        PointerEvents.Reset();
        Input.Reset();
        Starting?.Invoke(); // nobody of the last run is there any more
        Clock.Reset();
        Clock.Stepped = stepped;
        IsOver = IsPaused = IsInHurry = false;
    }

    /// <summary>Ends the run after this frame.</summary>
    public static void Quit() => IsOver = true;

    /// <summary>Runs one frame that lasts this long.</summary>
    public static void Step(double seconds = 1.0 / 60, IReadOnlyList<InputEvent>? input = null)
    {
        if (Clock.Stepped)
            InFlight.Settle();
        Clock.Advance(seconds);

        Input.BeginFrame();
        for (int i = 0; i < (input?.Count ?? 0); i++)
            Take(input![i]);
        PointerEvents.Hold();

        Scenes.SwitchIn();
        Hooks.FirstFrames();
        Scenes.Settle();

        while (Clock.BeginFixedStep())
        {
            Hooks.FixedStep();
            Shapes.Touch();
        }

        Hooks.Frame();
        Routines.Resume();
        Animator.AdvanceAll();
        ParticleSystem.AdvanceAll();
        Hooks.FrameEnd();
        Animator.FollowAll();
        Changeover.Advance();
        Sounds.Update(Clock.RealDelta);

        Scenes.BeginUnloads();
        Hooks.Bury();
        Scenes.EndUnloads();
    }

    /// <summary>Steps frames until the condition holds; false when it didn't within so many seconds of game life.</summary>
    public static bool StepUntil(Func<bool> condition, double seconds = 60)
    {
        for (double end = Clock.RealTime + seconds; !condition(); Step())
            if (Clock.RealTime >= end || IsOver)
                return condition();
        return true;
    }

    static void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.Close:
                Quit();
                break;
            case InputKind.Minimised or InputKind.Restored:
                IsPaused = e.Kind == InputKind.Minimised;
                Sounds.Rest(IsPaused);
                if (IsPaused)
                {
                    Input.ReleaseAll();
                    PointerEvents.ReleaseAll();
                }
                Hooks.Broadcast(static component => component.OnAppPause(IsPaused));
                break;
            default:
                Input.Take(e);
                PointerEvents.Take(e);
                break;
        }
    }

    /// <summary>Tells every component that the program ends.</summary>
    public static void End() => Hooks.Broadcast(static component => component.OnAppQuit());
}
