/*
 * Asks for the raid list on the first frame and shows the first raid on it with a countdown,
 * hiding the banner when the time is up. Load fills the banner before it turns the button on, and
 * the button's active state is what tells OnFrame that there is something to count down. A tap
 * opens the raid and starts LookAgain, which runs Load again once the player is back.
 */
using System.Collections;

namespace Qov;

/// <summary>An uninvited guest who is still in the house, and how long he stays.</summary>
public partial class RaidBannerController : Component
{
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] SceneObject icon;
    [Authored] BaseTextBox nameText, leavesText;

    readonly Thumbnails thumbnails = new();
    DateTime end;

    bool IsHere => button.Object.Active;

    protected override void OnFirstFrame()
    {
        button.SetActive(false);
        this.Open(Load());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        var reply = Api.Ask(new RaidListRequest());
        yield return reply;
        // An empty list fails the pattern, and so does a first raid without boss info.
        if (!reply.Succeeded || reply.Param.raidBossList is not [{ raidBossInfo: { } boss } raid, ..])
        {
            button.SetActive(false);
            yield break;
        }
        yield return thumbnails.Prepare(4);
        // Set before the button goes on, because OnFrame reads it as soon as IsHere is true. The
        // time is in seconds from now: 90 ends a minute and a half ahead.
        end = Clock.Now.AddSeconds(boss.appearanceTime);
        nameText.SetTextLabel(raid.raidStageInfo?.stageName);
        Thumbnails.ShowStatue(icon, boss.statueId);
        button.SetActive(true);
        this.On(button, () =>
        {
            RaidWay.Open(raid);
            Start(LookAgain());
        });
    }

    /// <summary>Others may have shown him out while the player was with him.</summary>
    IEnumerator LookAgain()
    {
        yield return Wait.ForPlayer(static () => !LoadingManager.Instance.IsLoading
            && GameSceneManager.Instance.IsSceneDeleted(RaidWay.ResultScene), "the player to come back from the guest");
        yield return Load();
    }

    protected override void OnFrame()
    {
        if (!IsHere)
            return;
        leavesText.SetText(TimeLeft.Text(end - Clock.Now));
        if (Clock.Now >= end)
            button.SetActive(false);
    }
}
