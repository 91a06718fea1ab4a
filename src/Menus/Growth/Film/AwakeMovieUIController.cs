using System.Collections;

namespace Qov;

/// <summary>
/// More of a statue is awake. One after another they are shown: the first with all shots, the others with the last ones. It comes from
/// growth, evolution, draws and gifts, and leads back there.
/// </summary>
public partial class AwakeMovieUIController : Component
{
    const string BackKeyLock = "AwakeMovie";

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
    [Authored] List<ItemIconController> itemIconGroup;

    /// <summary>All of the screen: hurries a shot, then closes.</summary>
    [Authored] BaseImgButtonCallbackEvent skipButton;

    readonly Thumbnails thumbnails = new();
    bool isTapped, isOver;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        this.On(skipButton, Tap);
        Start(Run());
    }

    protected override void OnDestroyed()
    {
        HistoryManager.ReleaseBackKey(BackKeyLock);
        thumbnails.Release();
    }

    void Tap()
    {
        if (isOver)
            Leave();
        else
            isTapped = true;
    }

    IEnumerator Run()
    {
        if (Manager.awakeStatueInfoList.Count == 0)
        {
            Leave();
            yield break;
        }
        yield return this.Open(Load());
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen");
        for (int i = 0; i < Manager.awakeStatueInfoList.Count; i++)
        {
            if (i > 0)
            {
                statueResultInfoGroup.SetTrigger("Out");
                flash.SetTrigger("Flash");
                yield return SetUp(i);
            }
            yield return Show(i);
        }
        isOver = true;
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
        var statue = Manager.awakeStatueInfoList[place];
        yield return stage.SetUp(statue);
        stage.SetVisible(statue, figure: true, pedestal: true);
    }

    IEnumerator Show(int place)
    {
        foreach (var shot in chapters.Skip(place > 0 ? laterStart : 0).SkipLast(1))
        {
            isTapped = false;
            yield return stage.Play(shot, () => isTapped);
        }
        flash.SetTrigger("Flash");
        stage.Begin(chapters[^1]);
        stage.Greet(Manager.awakeStatueInfoList[place]);
        UpdateUI(place);
        statueResultInfoGroup.SetTrigger("In");
        yield return Wait.Seconds(0.8);
        isTapped = false;
        double end = Clock.Time + 2.5;
        yield return Wait.Until(() => isTapped || Clock.Time >= end, "the player to read");
    }

    void UpdateUI(int place)
    {
        var (after, before) = (Manager.awakeStatueInfoList[place], Manager.awakeStatueInfoOriginalList[place]);
        nameGroup.Setup(after);
        awakeText.SetIntegerText(after.GetDisplayConvergence());
        hp.Show(after.hp, Math.Max(0, after.hp - before.hp));
        atk.Show(after.atk, Math.Max(0, after.atk - before.atk));
        def.Show(after.def, Math.Max(0, after.def - before.def));
        var items = Manager.awakeItemList.ElementAtOrDefault(place) ?? [];
        for (int i = 0; i < itemIconGroup.Count; i++)
        {
            itemIconGroup[i].Object.Active = i < items.Count;
            if (i < items.Count)
                itemIconGroup[i].SetThumnail(ServerDataType.Item, $"{items[i].itemId}", items[i].count);
        }
    }

    void Leave()
    {
        if (Manager.awakeBeforeScene == AwakeBeforeScene.Evolution)
            FormationSceneManager.Instance.BackToEvolution();
        else
            HistoryManager.Instance.ExecBack();
    }
}
