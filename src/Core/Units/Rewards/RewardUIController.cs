using System.Collections;
using System.Numerics;
using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>
/// The moment in which the player gets something, the same everywhere: a picture after the other, then they fly to their number in the
/// header. A tap hurries it, the next one ends it.
/// </summary>
/// <example><c>yield return RewardUIController.Show(RewardLines.Of(reply.itemSetInfo), "Gifts_Got");</c></example>
public partial class RewardUIController : Component
{
    const string Name = "RewardUI", Ok = "Client_Mes_OK";

    /// <summary>Seconds from one picture to the next; many together take no longer than a few.</summary>
    const float ThingGap = 0.12f, AllThings = 0.8f, TreasureGap = 0.5f, FlightGap = 0.06f, AllFlights = 0.35f, Counting = 0.7f;

    static RewardUIController? current;

    [Authored(Plays = "In>Open Out>End")] Animator stage;
    [Authored] BaseTextBox titleText, noteText;
    [Authored] BaseImgButtonCallbackEvent takeButton;
    [Authored] BaseTextBox takeButtonText;
    [Authored] ButtonTouchEvent touchArea;

    /// <summary>Hidden; each reward gets a copy of one of them.</summary>
    [Authored] RewardPictureController thing, treasure;

    /// <summary>What flies is no longer part of the stage.</summary>
    [Authored] SceneObject pictures, sky;

    /// <summary>The header again, lit, over whatever covers it.</summary>
    [Authored(Plays = "In>Open Out>End")] Animator header;
    [Authored] SceneObject headerMoney, headerStones, headerKeeper;

    /// <summary>Hides the title of a battle's result, which stands where menus have their header.</summary>
    [Authored] SceneObject overResult;

    readonly List<RewardPictureController> shown = [];
    bool isOpen, isHurried, isTaken;
    int flying;

    /// <summary>For whoever shows something else next that is worth a look.</summary>
    public static Wait Arrived => Wait.Until(static () => current is not { flying: > 0 }, "the rewards to arrive");

    static RewardUIController() => Idle.Watch("reward", static () =>
        current is { flying: > 0 } sky ? [$"{sky.flying} on their way to the header"] : []);

    protected override void OnCreate() => current = this;

    protected override void OnFirstFrame()
    {
        this.On(takeButton, () => isTaken = true);
        touchArea.clickCallEvent = _ => Hurry();
    }

    protected override void OnDestroyed()
    {
        LeaveBackKey();
        if (current == this)
            current = null;
    }

    /// <summary>
    /// Shows what the player has got, until he takes it. Then he may go on: it flies by itself. What has no picture is only told.
    /// </summary>
    /// <param name="rewards">The server has given them already.</param>
    /// <param name="title">Labels of texts, as the others.</param>
    /// <param name="note">What else there is to say, such as that something had no room.</param>
    /// <param name="button">On it.</param>
    public static IEnumerator Show(IEnumerable<RewardItemSet> rewards, string title, string note = "", string button = Ok)
    {
        var lines = RewardLines.Sum(rewards);
        if (lines.Count == 0 || current is not { } own)
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, title, button);
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox);
            yield break;
        }
        var moment = own.Start(own.Play(lines, title, note, button));
        yield return Wait.ForPlayer(() => moment.IsDone, "the player to take his reward");
    }

    /// <summary>From where it stands into the header, without a word; but a treasure gets its moment.</summary>
    public static IEnumerator Take(IReadOnlyList<RewardItemSet> rewards, SceneObject from, string title)
    {
        if (rewards.Any(static reward => reward.IsTreasure))
            yield return Show(rewards, title);
        else
            Fly(rewards, from);
    }

    /// <summary>From where it stands into the header. It needs nobody's attention.</summary>
    public static void Fly(IEnumerable<RewardItemSet> rewards, SceneObject from)
    {
        if (current is not { } own)
            return;
        var place = own.sky.NeedArea().FromPicture(from.NeedArea().ToPicture(Vector2.Zero));
        var pictures = RewardLines.Sum(rewards).ConvertAll(line => own.Add(line, own.sky));
        foreach (var picture in pictures)
        {
            picture.Object.LocalPosition = new(place, 0);
            picture.Appear();
        }
        own.Launch(pictures);
    }

    IEnumerator Play(List<RewardItemSet> rewards, string title, string note, string button)
    {
        yield return Wait.While(() => isOpen, "the reward before this one");
        isOpen = true;
        Object.Scene.IsWindow = LoadingManager.IsInMenus;
        isHurried = isTaken = false;
        titleText.SetTextLabel(title);
        noteText.SetText(note == "" ? "" : TextManager.Instance.GetString(note));
        takeButtonText.SetTextLabel(button);
        try
        {
            shown.AddRange(rewards.Select(line => Add(line, pictures)));
            RewardLayout.Arrange(shown, pictures);
            stage.Play("In");
            HistoryManager.LockBackKey(Name);
            CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
            GameSoundUtil.PlayResidentSE(sysresi.WIN_OPEN);
            yield return Appear();
            isHurried = true;
            yield return Wait.ForPlayer(() => isTaken);
            stage.SetTrigger("Out");
            Launch([.. shown]);
        }
        finally
        {
            LeaveBackKey();
            shown.Clear();
            isOpen = false;
        }
    }

    IEnumerator Appear()
    {
        float gap = Math.Min(ThingGap, AllThings / shown.Count);
        foreach (var picture in shown)
        {
            picture.Appear();
            bool isTreasure = picture.Reward.IsTreasure;
            if (!isHurried && !isTaken)
                GameSoundUtil.PlayResidentSE(isTreasure ? sysresi.GET4 : sysresi.GET_ONE);
            double end = Clock.RealTime + (isTreasure ? TreasureGap : gap);
            yield return Wait.Until(() => isHurried || isTaken || Clock.RealTime >= end);
        }
    }

    void OnBack(CommonUIManager.EventParameter parameter) => isTaken = true;

    void LeaveBackKey()
    {
        HistoryManager.ReleaseBackKey(Name);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
    }

    void Hurry()
    {
        isTaken |= isHurried;
        isHurried = true;
    }

    RewardPictureController Add(RewardItemSet reward, SceneObject parent)
    {
        var picture = (reward.IsTreasure ? treasure : thing).Object.Copy(parent).Get<RewardPictureController>()!;
        picture.Object.Active = true;
        picture.Setup(reward);
        return picture;
    }

    // Into the header

    void Launch(List<RewardPictureController> pictures)
    {
        float gap = Math.Min(FlightGap, AllFlights / Math.Max(1, pictures.Count));
        foreach (var (i, picture) in pictures.Index())
        {
            picture.Object.SetParent(sky, keepWorldPlace: true);
            Start(Fly(picture, i * gap));
        }
    }

    IEnumerator Fly(RewardPictureController picture, float delay)
    {
        if (flying++ == 0)
        {
            overResult.Active = !LoadingManager.IsInMenus;
            header.Object.Active = false; // it begins anew, with its numbers as they are before the first one arrives
            header.Object.Active = true;
        }
        try
        {
            yield return Wait.RealSeconds(delay);
            var goal = picture.Reward.Purse switch
            {
                PurseItem.Gold => headerMoney,
                PurseItem.Stones => headerStones,
                _ => headerKeeper,
            };
            yield return picture.Fly(goal, fromBelow: goal == headerKeeper); // his name stands beside it
            if (goal == headerKeeper)
                headerKeeper.Get<Animator>()?.SetTrigger("Lit");
            GameSoundUtil.PlayResidentSE(sysresi.GET_HOME);
            yield return Wait.RealSeconds(Counting); // the header stays lit until the number stands
        }
        finally
        {
            if (--flying == 0)
                header.SetTrigger("Out");
        }
    }
}
