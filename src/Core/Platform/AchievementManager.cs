/*
 * Passes sign-in and achievement requests on to a replaceable games service. The manager keeps
 * nothing but that service and forwards each call to whichever one is set at that moment, so
 * replacing it affects later calls only. Until another is set, a built-in one reports nobody as
 * signed in and answers with false.
 */
namespace GwSystem.GwSocial;

/// <summary>A platform's service for players and their achievements.</summary>
public interface IGamesService
{
    bool IsSignedIn { get; }
    void SignIn(Action<bool> answer);
    void SignOut();
    void ShowAchievements();
    void Report(string id, double percent, Action<bool> answer);
    void Increment(string id, int steps, Action<bool> answer);
}

/// <summary>The game's only contact with the games service.</summary>
public class AchievementManager : BaseSingleton<AchievementManager>
{
    /// <summary>The service of this platform.</summary>
    public IGamesService Service { get; set; } = new NoGamesService();

    public bool Authenticated => Service.IsSignedIn;

    /// <summary>
    /// The service expects a callback that isn't null, so the optional one is wrapped; without one
    /// the answer is dropped.
    /// </summary>
    public void Authenticate(Action<bool>? callback = null) => Service.SignIn(success => callback?.Invoke(success));

    public void SignOut() => Service.SignOut();

    public void ShowUI() => Service.ShowAchievements();

    public void ReportProgress(string id, double progress, Action<bool>? callback = null) =>
        Service.Report(id, progress, success => callback?.Invoke(success));

    /// <summary>
    /// Percent runs to 100, so a full report is what unlocks.
    /// </summary>
    public void Unlock(string id, Action<bool>? callback = null) => ReportProgress(id, 100, callback);

    public void Reveal(string id, Action<bool>? callback = null) => ReportProgress(id, 0, callback);

    public void Increment(string id, int nowSteps, int maxSteps, Action<bool>? callback = null) =>
        Service.Increment(id, nowSteps, success => callback?.Invoke(success));

    /// <summary>Desktops have none: every request is answered with no.</summary>
    sealed class NoGamesService : IGamesService
    {
        public bool IsSignedIn => false;
        public void SignIn(Action<bool> answer) => answer(false);
        public void SignOut() { }
        public void ShowAchievements() { }
        /// <summary>
        /// Answers before the call returns, so callers must finish their own bookkeeping first, as
        /// AchievementUtil does with its monitor.
        /// </summary>
        public void Report(string id, double percent, Action<bool> answer) => answer(false);
        public void Increment(string id, int steps, Action<bool> answer) => answer(false);
    }
}
