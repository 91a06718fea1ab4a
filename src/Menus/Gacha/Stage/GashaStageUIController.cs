using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>Shows what was drawn, one after another. Nothing here changes it: a skip only ends the waiting.</summary>
public partial class GashaStageUIController : Component
{
    const string BackKeyLock = "GashaStage";
    const int Rare = 5; // from here on gold leaf falls
    const float Stillness = 4 / 30f; // four pictures of a film
    const double BehindTheFlash = 0.1; // until the stone is out of the way of long weapons
    const double SecondsOfBreath = 1.3;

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
    [Authored] int cancelFrameCount = 6;

    Routine? show;
    bool skipEntry, leaves, isCovered = true;
    int current;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        HistoryManager.LockBackKey(BackKeyLock);
        OptionSettingManager.Instance.SetGashaQuarityLv();
        Manager.gashaController?.ShowBehind(ViewType.MovieView);
        this.On(skipButton, () => skipEntry = true);
        this.On(skipButtonStatue, SkipToRare);
        skipButtonStatue.SetActive(Manager.Results.Count > 1);
        show = Start(Run());
    }

    protected override void OnDestroyed()
    {
        HistoryManager.ReleaseBackKey(BackKeyLock);
        OptionSettingManager.Instance.ResetQuarityLv();
    }

    /// <param name="from">The first of them to be shown.</param>
    IEnumerator Run(int from = 0)
    {
        for (int i = from; i < Manager.Results.Count; i++)
        {
            current = i;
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
            isCovered = false;
            yield return Movie(result, i == 0);
            yield return Reveal(result);
            if (i == Manager.Results.Count - 1)
                break;
            yield return Cover();
        }
        MoveToResult();
    }

    static int RareOf(GashaPlayResponse.GashaResult result) => result.dataInfo?.statueInfo?.rare ?? result.dataInfo?.mindInfo?.rare ?? 0;

    /// <summary>Minds have no type: their light tells how rare they are.</summary>
    static StatueType LightOf(GashaPlayResponse.GashaResult result) => result.dataInfo?.statueInfo?.statueType
        ?? RareOf(result) switch { <= 3 => StatueType.None, 4 => StatueType.Unity, _ => StatueType.Maverick };

    IEnumerator SetUp(GashaPlayResponse.GashaResult result, bool isNear)
    {
        var hour = result.effectInfo?.statueEffectInfo?.bgNum ?? GashaStageTime.Yoru;
        stage.SetUp(LightOf(result), hour, isNear, isMind: result.dataInfo?.mindInfo is not null);
        Manager.Show(result.dataInfo?.statueInfo, ViewType.MovieView);
        if (result.dataInfo?.mindInfo is { } mind)
            yield return stage.MindFrame.Show(mind, isTurned: true);
        yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
        SetStatueVisible(result.dataInfo?.statueInfo, visible: false);
    }

    IEnumerator Movie(GashaPlayResponse.GashaResult result, bool isFirst)
    {
        var pattern = result.effectInfo?.statueEffectInfo?.sillPatern ?? result.effectInfo?.mindEffectInfo?.paperPatern
            ?? GashaColorPattern.Normal;
        bool isMind = result.dataInfo?.mindInfo is not null;
        foreach (var chapter in GashaChapter.Of(pattern, RareOf(result), isFirst, isKnown: result.newFlg == 0, isMind))
        {
            stage.Begin(chapter);
            yield return Play(chapter.seconds);
        }
        stage.HoldStill();
        yield return Wait.Seconds(Stillness);
        stage.Burst(RareOf(result) >= Rare);
        yield return Wait.Seconds(BehindTheFlash);
        SetStatueVisible(result.dataInfo?.statueInfo, visible: true);
        Wake(result.dataInfo?.statueInfo);
        yield return Wait.Seconds(0.5);
    }

    /// <summary>A tap is the next blow.</summary>
    IEnumerator Play(float seconds)
    {
        double end = Clock.Time + seconds;
        bool isTapped = false;
        for (int frame = 0; Clock.Time < end && !isTapped; frame++)
        {
            isTapped = skipEntry && frame >= cancelFrameCount;
            skipEntry = false;
            yield return null;
        }
    }

    /// <summary>Who it is. What is new, and the only one, has the most time; a tap ends it after a quarter.</summary>
    IEnumerator Reveal(GashaPlayResponse.GashaResult result)
    {
        newIconGroup.Active = result.newFlg != 0;
        nameText.SetTextLabel(result.dataInfo?.statueInfo?.name ?? result.dataInfo?.mindInfo?.name);
        noteText.Object.Active = result is { newFlg: 0, dataInfo.statueInfo: not null };
        reveal.SetTrigger("In");
        skipEntry = false;
        Start(rarerityGroup.Strike(RareOf(result), star => GameSoundUtil.PlayResidentSE(star > 3
            ? SoundCueSheet.sysresi.GASYA_CMN_STAR_2 : SoundCueSheet.sysresi.GASYA_CMN_STAR_1)));
        double start = Clock.Time, length = delayTime;
        if (Manager.Results.Count > 1)
            length *= result.newFlg != 0 ? 0.6 : 0.4;
        bool hasGreeted = false;
        while (Clock.Time - start < length && !(skipEntry && Clock.Time - start >= length / 4))
        {
            if (!hasGreeted && Clock.Time - start >= SecondsOfBreath)
            {
                hasGreeted = true;
                Greet(result.dataInfo?.statueInfo);
            }
            yield return null;
        }
    }

    /// <summary>"Skip" leaves out what one has seen before. Nobody misses his first look at somebody rare.</summary>
    void SkipToRare()
    {
        if (isCovered)
            return; // the next one is on his way already
        int next = current + 1;
        while (next < Manager.Results.Count && !IsFirstLook(Manager.Results[next]))
            next++;
        if (leaves || next >= Manager.Results.Count)
        {
            MoveToResult();
            return;
        }
        show?.Stop();
        GameSoundUtil.StopResidentSE();
        show = Start(GoOn());

        IEnumerator GoOn()
        {
            yield return Cover();
            yield return Run(next);
        }
    }

    /// <summary>Who comes next takes his place unseen.</summary>
    IEnumerator Cover()
    {
        if (!isCovered)
            veil.SetTrigger("Close");
        isCovered = true;
        yield return Wait.Seconds(0.3);
        reveal.SetTrigger("Off");
    }

    static bool IsFirstLook(GashaPlayResponse.GashaResult result) => result.newFlg != 0 && RareOf(result) >= Rare;

    void MoveToResult()
    {
        if (leaves)
            return;
        leaves = true;
        show?.Stop();
        GameSoundUtil.StopResidentSE();
        UnseenDraw.Forget();
        LoadingManager.Instance.StartLoad(Manager.ResultScene, LoadUIController.LoadType.Normal);
    }
}
