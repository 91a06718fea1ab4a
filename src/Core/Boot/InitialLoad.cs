using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// Where every run begins and every return to the title lands: clears what the last visit left, brings the texts and sounds
/// of the application, and goes on to the movie, the title or straight to the login.
/// </summary>
public partial class InitialLoad : Component
{
    public enum LaunchMode
    {
        /// <summary>With the title movie: the first time in a run.</summary>
        Init,
        DefaultTitle,

        /// <summary>Logs in at once.</summary>
        TitleSkip,
    }

    /// <summary>How the next initial load ends; each one sets it back to the plain title.</summary>
    public static LaunchMode launchMode { get; set; }

    protected override void OnFirstFrame() => Start(Load());

    protected override void OnDestroyed()
    {
        if (LoginChecker.Instance is not null)
            LoginChecker.Close();
    }

    IEnumerator Load()
    {
        ReturnToTitle.Run(ReturnToTitle.TearDown);
        yield return Wait.While(() => LoadingManager.Instance.IsLoading);
        ReturnToTitle.Run(ReturnToTitle.ScreensRest);
        yield return Wait.While(() => ResourceManager.Instance.IsLoading("InitialLoad"));
        ReturnToTitle.Run(ReturnToTitle.ArchivesRest);
        ReturnToTitle.Run(ReturnToTitle.Texts);

        GameSoundUtil.DisposeSoundCueSettings();
        GameSoundUtil.UnBindAllCpk();
        yield return GameSoundUtil.BindOwnPack();
        ReturnToTitle.Run(ReturnToTitle.Settings);

        if (AchievementUtil.NeedAutoSignIn)
            yield return SignIn();
        yield return GoOn();
    }

    static IEnumerator SignIn()
    {
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        yield return null;
        bool waiting = true;
        AchievementUtil.Authenticate(_ => waiting = false);
        yield return Wait.While(() => waiting);
        LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        yield return null;
    }

    static IEnumerator GoOn()
    {
        if (!AppMain.IsDefaultLaunch)
        {
            LoadingManager.Instance.StartLoad(ScneType.TitleLoad, LoadUIController.LoadType.Normal3);
            yield break;
        }
        var mode = launchMode;
        launchMode = LaunchMode.DefaultTitle;
        switch (mode)
        {
            case LaunchMode.Init:
                LoadingManager.Instance.StartLoad(ScneType.TitleMovie, LoadUIController.LoadType.Blank, null, PrepareMovie);
                break;
            case LaunchMode.DefaultTitle:
                GoToTitle();
                break;
            case LaunchMode.TitleSkip:
                yield return DirectLogin();
                break;
        }
    }

    static void GoToTitle() => LoadingManager.Instance.StartLoad(ScneType.Title, LoadUIController.LoadType.Blank);

    /// <summary>The movie's screen is there; its first frame is still to come. Without a player the title follows at once.</summary>
    static void PrepareMovie()
    {
        if (Scenes.FindObject("MovieController")?.Get<MovieController>() is not { } movie)
        {
            Log.Missing("movie player", "MovieController");
            GoToTitle();
            return;
        }
        movie.SetPlayStartCallback(() =>
        {
            movie.MovieFileName = ResourceConst.TitleMovieFileName;
            movie.EnableSkip = SaveDataManager.Instance.LoadFivePartMoviePlayed();
        });
        movie.SetPlayCompleteCallback(() =>
        {
            SaveDataManager.Instance.SaveFivePartMoviePlayed(true);
            GoToTitle();
        });
    }

    /// <summary>
    /// The login component stays until this screen goes, since the player may be asked about his account first. When he has
    /// turned back everywhere, there is nothing here to press: on to the title.
    /// </summary>
    static IEnumerator DirectLogin()
    {
        var login = LoginChecker.Open();
        yield return LoginChecker.Login(resourceDownload: true);
        yield return Wait.While(() => login.IsRunning || LoadingManager.Instance.IsLoading || CommonUIManager.Instance.HasTextBox
            || HistoryManager.Instance.historyDataList.Count > 0 || RequestResponseManager.Instance.IsConnecting);
        GoToTitle();
    }
}
