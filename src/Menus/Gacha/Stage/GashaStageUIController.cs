using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>Shows what was drawn, one after another. Nothing here changes it: a skip only ends the waiting.</summary>
public partial class GashaStageUIController : Component
{
    const string BackKeyLock = "GashaStage";
    const int Rare = 5; // from here on gold leaf falls, and a chapter asks for a second tap before it is skipped

    [Authored] GashaStageController stage;

    /// <summary>Taps for all of the screen, and the button that ends the whole show.</summary>
    [Authored] BaseImgButtonCallbackEvent skipButton, skipButtonStatue;

    [Authored] Animator veil, reveal;
    [Authored] SceneObject newIconGroup;
    [Authored] RarityPartUI rarerityGroup;
    [Authored] BaseTextBox nameText, noteText;

    /// <summary>Seconds for which each of them is shown.</summary>
    [Authored] float delayTime = 3.5f;

    /// <summary>A tap that comes earlier in a chapter was meant for the one before.</summary>
    [Authored] int cancelFrameCount = 30;

    Routine? show;
    bool skipEntry, leaves;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        Manager.gashaController?.ShowBehind(ViewType.MovieView);
        this.On(skipButton, () => skipEntry = true);
        this.On(skipButtonStatue, MoveToResult);
        skipButtonStatue.SetActive(Manager.Results.Count > 1);
        show = Start(Run());
    }

    protected override void OnDestroyed() => HistoryManager.ReleaseBackKey(BackKeyLock);

    IEnumerator Run()
    {
        for (int i = 0; i < Manager.Results.Count; i++)
        {
            var result = Manager.Results[i];
            if (i > 0)
                yield return SetUp(result, isNear: true);
            else
            {
                yield return this.Open(SetUp(result, isNear: false));
                GameSoundUtil.PlayBGM((int)(Manager.gashaType == GashaRewardType.Mind
                    ? SoundCueSheet.bgm.BGM_GASYA_MIND : SoundCueSheet.bgm.BGM_GASYA_STATUE));
                yield return Wait.While(() => LoadingManager.Instance.IsLoading, "the load screen");
            }
            veil.SetTrigger("Open");
            yield return Movie(result, i == 0);
            Reveal(result);
            yield return Hold();
            if (i == Manager.Results.Count - 1)
                break;
            veil.SetTrigger("Close");
            yield return Wait.Seconds(0.3);
            reveal.SetTrigger("Off");
        }
        MoveToResult();
    }

    static int RareOf(GashaPlayResponse.GashaResult result) => result.dataInfo?.statueInfo?.rare ?? result.dataInfo?.mindInfo?.rare ?? 0;

    /// <summary>Minds have no type: their light tells how rare they are.</summary>
    static StatueType LightOf(GashaPlayResponse.GashaResult result) => result.dataInfo?.statueInfo?.statueType
        ?? RareOf(result) switch { <= 3 => StatueType.None, 4 => StatueType.Unity, _ => StatueType.Maverick };

    IEnumerator SetUp(GashaPlayResponse.GashaResult result, bool isNear)
    {
        stage.SetUp(LightOf(result), isNear);
        Manager.Show(result.dataInfo?.statueInfo, ViewType.MovieView);
        if (result.dataInfo?.mindInfo is { } mind)
            yield return stage.MindFrame.Show(mind, visible: false);
        yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
        SetStatueVisible(result.dataInfo?.statueInfo, visible: false);
    }

    IEnumerator Movie(GashaPlayResponse.GashaResult result, bool isFirst)
    {
        var pattern = result.effectInfo?.statueEffectInfo?.sillPatern ?? result.effectInfo?.mindEffectInfo?.paperPatern
            ?? GashaColorPattern.Normal;
        foreach (var chapter in GashaChapter.Of(pattern, RareOf(result), isFirst))
        {
            stage.Begin(chapter);
            var skip = new Skip(RareOf(result) >= Rare);
            yield return Play(chapter.seconds, skip);
            if (skip.IsWanted)
                break;
        }
        stage.Burst(RareOf(result) >= Rare);
        SetStatueVisible(result.dataInfo?.statueInfo, visible: true);
        if (result.dataInfo?.mindInfo is not null)
            stage.MindFrame.Reveal();
        yield return Wait.Seconds(0.7);
        Greet(result.dataInfo?.statueInfo);
    }

    sealed class Skip(bool needsTwo)
    {
        int taps;
        public void Tap() => taps++;
        public bool IsWanted => taps > (needsTwo ? 1 : 0);
    }

    IEnumerator Play(float seconds, Skip skip)
    {
        double end = Clock.Time + seconds;
        for (int frame = 0; Clock.Time < end && !skip.IsWanted; frame++)
        {
            if (skipEntry && frame >= cancelFrameCount)
                skip.Tap();
            skipEntry = false;
            yield return null;
        }
    }

    void Reveal(GashaPlayResponse.GashaResult result)
    {
        newIconGroup.Active = result.newFlg != 0;
        rarerityGroup.Show(RareOf(result));
        nameText.SetTextLabel(result.dataInfo?.statueInfo?.name ?? result.dataInfo?.mindInfo?.name);
        noteText.Object.Active = result is { newFlg: 0, dataInfo.statueInfo: not null };
        reveal.SetTrigger("In");
        GameSoundUtil.PlayResidentSE(RareOf(result) > 3 ? SoundCueSheet.sysresi.GASYA_CMN_STAR_2 : SoundCueSheet.sysresi.GASYA_CMN_STAR_1);
    }

    /// <summary>A tap ends it after a quarter of the time.</summary>
    IEnumerator Hold()
    {
        skipEntry = false;
        double start = Clock.Time;
        yield return Wait.Until(() => Clock.Time - start >= delayTime || skipEntry && Clock.Time - start >= delayTime / 4,
            "the player to look");
    }

    void MoveToResult()
    {
        if (leaves)
            return;
        leaves = true;
        show?.Stop();
        GameSoundUtil.StopResidentSE();
        var next = Manager.Results.Count > 1 ? ScneType.GashaResult : Manager.gashaType == GashaRewardType.Mind
            ? ScneType.GashaResultMind : ScneType.GashaResultStatue;
        LoadingManager.Instance.StartLoad(next, LoadUIController.LoadType.Normal);
    }
}
