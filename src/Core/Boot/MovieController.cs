using System.Collections;

namespace Qov;

/// <summary>
/// Plays one movie over the whole screen. Whoever opened the screen says which, whether a touch ends it, and what follows.
/// </summary>
public partial class MovieController : Component
{
    [Authored] MovieSurface movieController;
    [Authored] BaseButtonTouchSceneEvent touchUI;

    bool forceStop;

    /// <summary>Raised just before the file is opened, so that a handler can still choose it.</summary>
    public event Action? playStartCallback;

    /// <summary>Raised once, after the movie has ended, was skipped or could not be played.</summary>
    public event Action? playCompleteCallback;

    public string MovieFileName { get; set; } = "";

    public bool EnableSkip { get; set; }

    public void SetPlayStartCallback(Action callback) => playStartCallback += callback;

    public void SetPlayCompleteCallback(Action callback) => playCompleteCallback += callback;

    protected override void OnFirstFrame()
    {
        GameSoundUtil.StopBGM();
        StopRoutines();
        touchUI.clickCallEvent += _ => forceStop |= EnableSkip;
        Start(Play());
    }

    IEnumerator Play()
    {
        yield return Wait.While(() => LoadingManager.Instance.IsLoading); // whoever opened the screen speaks up at the end of its load
        var player = movieController.Player;
        yield return Stop(player);
        playStartCallback?.Invoke();
        yield return LoadUIManager.Instance.WaitFor(MovieFileName, MovieFileName + ".ogg");
        player.SetFile(MovieFileName);
        player.Volume = GameSoundUtil.GetVolume(SaveDataSystem.SoundCategory.BGM);
        player.Play();
        forceStop = false;
        yield return Wait.ForPlayer(() => forceStop || player.Status is MovieStatus.PlayEnd or MovieStatus.Error);
        yield return Stop(player);
        playCompleteCallback?.Invoke();
    }

    static IEnumerator Stop(MoviePlayer player)
    {
        player.Stop();
        yield return Wait.Until(() => player.Status == MovieStatus.Stop);
    }
}
