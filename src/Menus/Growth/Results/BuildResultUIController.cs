using System.Collections;
using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>What has come of a growth: the grade, then the bar that runs through the levels. A tap shows the end of it at once.</summary>
public abstract partial class BuildResultUIController : Component
{
    /// <summary>Lengths of the bar a second: through levels that are only passed, and else.</summary>
    const float FastProgressSpeed = 3.75f, DefaultProgressSpeed = 1.9f;

    [Authored(Plays = "Success Good Great")] Animator buildRankAnime;
    [Authored(Plays = "In")] Animator paramInfoUpAnime;
    [Authored(Plays = "Up")] Animator levelUpAnime;
    [Authored] BaseTextBox rankText, gainText;
    [Authored] LevelPart levels;

    /// <summary>Fills the screen while the bar runs.</summary>
    [Authored] BaseImgButtonCallbackEvent skipButton;

    /// <summary>Once more, with the same one; or on to another. Where there is nothing left for it, done is the only way on.</summary>
    [Authored] BaseImgButtonCallbackEvent againButton, otherButton, doneButton;

    bool isSkipped;

    protected static BuildSceneManager Manager => BuildSceneManager.Instance;

    /// <summary>The bar before and after.</summary>
    protected abstract (ExpPartUI.Way Before, ExpPartUI.Way After) Ways { get; }

    /// <summary>The experience that it has brought.</summary>
    protected abstract int Gain { get; }

    protected abstract int MaxLevel { get; }
    protected abstract ScneType Workshop { get; }

    protected abstract void ShowValues();

    protected override void OnFirstFrame()
    {
        var (before, after) = Ways;
        levels.Show(before.Level, before.Level, MaxLevel);
        ShowValues();
        rankText.SetTextLabel($"Growth_{Manager.successRank}");
        gainText.SetText($"+{TextManager.Instance.GetStringFormat("Growth_ItemGives", Gain)}");
        againButton.SetActive(false);
        otherButton.SetActive(false);
        doneButton.SetActive(false);
        this.On(skipButton, () => isSkipped = true);
        this.On(againButton, () => LoadingManager.Instance.StartLoad(Workshop, LoadUIController.LoadType.Blank));
        foreach (var button in new[] { otherButton, doneButton })
            this.On(button, () => HistoryManager.Instance.ExecBack()); // the workshop was the last step
        Start(Run(before, after));
    }

    IEnumerator Run(ExpPartUI.Way before, ExpPartUI.Way after)
    {
        var stretches = GetStretches(before, after);
        levels.Fill(stretches[0].From);
        yield return Wait.While(() => LoadingManager.Instance.IsLoading, "the results");
        buildRankAnime.SetTrigger(Manager.successRank.ToString());
        paramInfoUpAnime.SetTrigger("In");
        GameSoundUtil.PlayResidentSE(sysresi.GET);
        yield return Wait.Seconds(0.4);
        for (int i = 0; i < stretches.Count; i++)
        {
            bool isPassed = i > 0 && i < stretches.Count - 1;
            yield return Fill(stretches[i], isPassed ? FastProgressSpeed : DefaultProgressSpeed);
            if (i == stretches.Count - 1)
                break;
            levels.Show(before.Level, before.Level + i + 1, MaxLevel);
            levelUpAnime.SetTrigger("Up");
            if (!isSkipped)
                GameSoundUtil.PlayResidentSE(sysresi.SCORE_UP);
        }
        skipButton.SetActive(false);
        bool canGoOn = Manager.CanGoOn;
        againButton.SetActive(canGoOn);
        otherButton.SetActive(canGoOn);
        doneButton.SetActive(!canGoOn);
    }

    IEnumerator Fill(Stretch stretch, float speed)
    {
        for (float at = stretch.From; at < stretch.To && !isSkipped; at += speed * Clock.Delta)
        {
            levels.Fill(at);
            yield return null;
        }
        levels.Fill(stretch.To);
    }

    /// <summary>A part of the way that the bar runs without a new level, in lengths of the bar.</summary>
    public readonly record struct Stretch(float From, float To);

    /// <summary>One for each level that is reached, and the one in which it ends. At the highest level the bar is full.</summary>
    public static List<Stretch> GetStretches(ExpPartUI.Way before, ExpPartUI.Way after)
    {
        float start = Share(before), end = Share(after);
        if (after.Level == before.Level)
            return [new(start, end)];
        var between = Enumerable.Repeat(new Stretch(0, 1), after.Level - before.Level - 1);
        return [new(start, 1), .. between, after.Whole == 0 ? new(1, 1) : new(0, end)];
    }

    static float Share(ExpPartUI.Way way) => way.Whole == 0 ? 1 : (float)way.Done / way.Whole;
}
