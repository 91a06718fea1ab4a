using System.Collections;

namespace Qov;

/// <summary>
/// More of a statue is awake. One after another they are shown: the first with all shots, the others with the last ones. A tap hurries on,
/// and a button leaves the whole film. It comes from growth, evolution, draws and gifts, and leads back there.
/// </summary>
public partial class AwakeMovieUIController : Component
{
    const string BackKeyLock = "AwakeMovie";
    const float FadeSeconds = 0.5f;

    [Authored] FilmStage stage;
    [Authored] RawImage film;

    /// <summary>The last one stays while the player reads.</summary>
    [Authored] List<FilmShot> chapters;

    /// <summary>With which of them a statue after the first one begins.</summary>
    [Authored] int laterStart = 2;

    [Authored(Plays = "Flash")] Animator flash;
    [Authored(Plays = "In Out")] Animator statueResultInfoGroup;
    [Authored(Plays = "In")] Animator tapColoseGroup;
    [Authored] StatueNamePartUI nameGroup;
    [Authored] BaseTextBox awakeText;
    [Authored] StatusValue hp, atk, def;
    [Authored] SceneObject getItemGroup;
    [Authored] List<ItemIconController> itemIconGroup;

    /// <summary>All of the screen: hurries a shot, then closes.</summary>
    [Authored] BaseImgButtonCallbackEvent skipButton;

    [Authored] BaseImgButtonCallbackEvent skipButtonAll;

    readonly Thumbnails thumbnails = new();
    bool isTapped, isOver, isLeft, isCovered;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    /// <summary>The shots of a film about so many, as they follow each other: who, and which.</summary>
    public static IEnumerable<(int Statue, int Shot)> Order(int statues, int shots, int laterStart) =>
        from statue in Enumerable.Range(0, statues)
        from shot in Enumerable.Range(0, shots).Skip(statue > 0 ? laterStart : 0)
        select (statue, shot);

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        this.On(skipButton, Tap);
        this.On(skipButtonAll, Leave);
        Start(Run());
    }

    protected override void OnDestroyed()
    {
        HistoryManager.ReleaseBackKey(BackKeyLock);
        thumbnails.Release();
        if (isCovered) // whatever lies below goes on
            TransitionUIController.CloseFade(TransitionUIController.FadeType.Black, FadeSeconds);
    }

    IEnumerator Tap()
    {
        if (isOver)
            yield return Leave();
        isTapped = true;
    }

    IEnumerator Run()
    {
        if (Manager.Awakenings.Count == 0)
        {
            yield return Leave();
            yield break;
        }
        yield return this.Open(Load());
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen");
        foreach (var (statue, shot) in Order(Manager.Awakenings.Count, chapters.Count, laterStart))
        {
            if (statue > 0 && shot == laterStart)
            {
                statueResultInfoGroup.SetTrigger("Out");
                flash.SetTrigger("Flash");
                yield return SetUp(statue);
            }
            isTapped = false;
            if (shot == chapters.Count - 1)
                yield return ShowResult(Manager.Awakenings[statue]);
            else
                yield return stage.Play(chapters[shot], () => isTapped);
        }
        isOver = true;
        skipButtonAll.SetActive(false);
        tapColoseGroup.SetTrigger("In");
        HistoryManager.ReleaseBackKey(BackKeyLock);
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(20);
        yield return SetUp(0);
        film.Texture = stage.Picture;
    }

    IEnumerator SetUp(int place)
    {
        var statue = Manager.Awakenings[place].After;
        yield return stage.SetUp(chapters[place > 0 ? laterStart : 0], statue);
        stage.SetVisible(statue, isThere: true);
    }

    IEnumerator ShowResult(Awakening awakening)
    {
        stage.Begin(chapters[^1]);
        stage.Greet(awakening.After);
        UpdateUI(awakening);
        statueResultInfoGroup.SetTrigger("In");
        yield return Wait.Seconds(0.8);
        isTapped = false;
        double end = Clock.Time + 2.5;
        yield return Wait.Until(() => isTapped || Clock.Time >= end, "the player to read");
    }

    void UpdateUI(Awakening awakening)
    {
        var (before, after, items) = awakening;
        nameGroup.Setup(after);
        awakeText.SetIntegerText(after.GetDisplayConvergence());
        hp.Show(after.hp, Math.Max(0, after.hp - before.hp));
        atk.Show(after.atk, Math.Max(0, after.atk - before.atk));
        def.Show(after.def, Math.Max(0, after.def - before.def));
        getItemGroup.Active = items.Count > 0;
        for (int i = 0; i < itemIconGroup.Count; i++)
        {
            itemIconGroup[i].Object.Active = i < items.Count;
            if (i < items.Count)
                itemIconGroup[i].SetThumnail(ServerDataType.Item, $"{items[i].itemId}", items[i].count);
        }
    }

    /// <summary>One way out, taken once. Over another screen a curtain falls first.</summary>
    IEnumerator Leave()
    {
        if (isLeft)
            yield break;
        isLeft = true;
        if (Manager.awakeBeforeScene == AwakeBeforeScene.Evolution)
        {
            FormationSceneManager.Instance.BackToEvolution();
            yield break;
        }
        if (Manager.awakeBeforeScene == AwakeBeforeScene.PresentBox)
        {
            isCovered = true;
            TransitionUIController.OpenFade(TransitionUIController.FadeType.Black, FadeSeconds);
            yield return Wait.While(static () => TransitionUIController.IsFadeAnim, "the curtain");
        }
        HistoryManager.ReleaseBackKey(BackKeyLock);
        HistoryManager.Instance.ExecBack();
    }
}
