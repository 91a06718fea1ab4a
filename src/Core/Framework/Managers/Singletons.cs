namespace GwSystem.GwFrameWork;

/// <summary>No manager outlives its run: first their root releases them all, then each is forgotten.</summary>
static class Singletons
{
    static Singletons() => Game.Starting += static () =>
    {
        Releasing?.Invoke();
        Forgetting?.Invoke();
    };

    public static event Action? Releasing, Forgetting;
}
