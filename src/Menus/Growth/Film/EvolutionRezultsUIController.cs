using System.Collections;

namespace Qov;

/// <summary>The evolution itself: the old stone glows from within, bursts, and whoever has become of it stands there.</summary>
public partial class EvolutionRezultsUIController : Component
{
    const string BackKeyLock = "EvolutionMovie";

    [Authored] FilmStage stage;
    [Authored] RawImage film;

    /// <summary>The old statue goes back into the stone; then the burst, who comes out, and his name.</summary>
    [Authored] List<FilmShot> chapters;

    /// <summary>With this one the new statue stands there.</summary>
    [Authored] int burst = 3;

    [Authored(Plays = "Flash")] Animator flash;
    [Authored(Plays = "In")] Animator statueInfoGroup;
    [Authored(Plays = "In")] Animator tapColoseGroup;
    [Authored] StatueNamePartUI nameGroup;

    /// <summary>All of the screen; it does nothing until everything has been shown.</summary>
    [Authored] BaseImgButtonCallbackEvent skipButton;

    static BuildSceneManager Manager => BuildSceneManager.Instance;
    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        skipButton.SetActive(false);
        this.On(skipButton, Leave);
        Start(Run());
    }

    protected override void OnDestroyed() => HistoryManager.ReleaseBackKey(BackKeyLock);

    IEnumerator Run()
    {
        StatueEvolutionExecResponse? reply = null;
        yield return this.Open(Load(evolved => reply = evolved));
        if (reply is not { baseStatueInfo: { } before, evolutionStatueInfo: { } after })
        {
            Formation.BackToEvolution();
            yield break;
        }
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen");
        for (int i = 0; i < chapters.Count - 1; i++)
        {
            if (i == burst)
            {
                flash.SetTrigger("Flash");
                stage.SetVisible(before, isThere: false);
                stage.SetVisible(after, isThere: true);
            }
            yield return stage.Play(chapters[i]);
        }
        stage.Begin(chapters[^1]);
        stage.Greet(after);
        nameGroup.Setup(after);
        statueInfoGroup.SetTrigger("In");
        yield return Wait.Seconds(1.6);
        HistoryManager.ReleaseBackKey(BackKeyLock);
        tapColoseGroup.SetTrigger("In");
        skipButton.SetActive(true);
    }

    /// <summary>Only what the server has granted is shown.</summary>
    IEnumerator Load(Action<StatueEvolutionExecResponse> granted)
    {
        var result = new ResponseResult();
        StatueEvolutionExecResponse? reply = null;
        yield return Formation.Ask(new StatueEvolutionExecRequest { statueuId = Manager.EvolutionStatueUId }, result, evolved =>
            reply = evolved);
        if (reply is not { baseStatueInfo: { } before, evolutionStatueInfo: { } after })
            yield break;
        Formation.DataBase.ClearAllCache();
        Formation.backupSelectEvolutionStatueUID = after.statueuId;
        bool hasAwakened = reply.originalStatueInfo?.statueId == after.statueId;
        Manager.SetAwakening(AwakeBeforeScene.Evolution, hasAwakened ? [new(reply.originalStatueInfo!, after)] : []);
        yield return stage.SetUp(chapters[0], before, after);
        stage.SetVisible(before, isThere: true);
        film.Texture = stage.Picture;
        granted(reply);
    }

    /// <summary>One who was there twice has more of it awake now: that is a film of its own.</summary>
    void Leave()
    {
        if (Manager.Awakenings.Count > 0)
        {
            HistoryManager.Instance.RemoveLatestHistory(); // nobody comes back to evolve him again
            LoadingManager.Instance.StartLoad(ScneType.AwakeMovie, LoadUIController.LoadType.Normal2);
        }
        else
            Formation.BackToEvolution();
    }
}
