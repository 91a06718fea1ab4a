using GwSystem.GwIO;

namespace Qov;

/// <summary>One gacha among those that are open: its picture, its name and the time that is left.</summary>
public partial class GashaGroupUIController : Component
{
    [Authored] BaseImgScript banner;
    [Authored] BaseTextBox nameText, kindText, EndTimeText;
    [Authored] SceneObject EndTimeObj;

    /// <summary>A mark for each reason to look here first.</summary>
    [Authored] List<SceneObject> PopTypeObj;

    DateTime end;
    TimeSpan serverOffsetTime;
    long shownSecond;

    public void Show(GashaListResponse.GashaInfo gasha)
    {
        banner.SetSprite(ResourceManager.Instance.GetResources(gasha.gashaWindow, GashaTopUIController.PathOf(gasha)) as Sprite);
        nameText.SetTextLabel(gasha.gashaName);
        kindText.SetTextLabel(gasha.IsMind ? "GASHA_Minds" : "GASHA_Statues");
        for (int i = 0; i < PopTypeObj.Count; i++)
            PopTypeObj[i].Active = gasha.gashaIcon == i + 1;
        end = TimeManager.GetDateTime(gasha.end);
        serverOffsetTime = RequestResponseManager.Instance.serverTime - Clock.Now;
        ShowTime();
    }

    protected override void OnFrame() => ShowTime();

    void ShowTime()
    {
        EndTimeObj.Active = HasEnd(end);
        var left = end - Clock.Now - serverOffsetTime;
        if (!EndTimeObj.Active || shownSecond == (long)left.TotalSeconds)
            return;
        shownSecond = (long)left.TotalSeconds;
        EndTimeText.SetText(GetTimeLeft(left));
    }

    /// <summary>What stays for years has no end worth telling.</summary>
    public static bool HasEnd(DateTime end) => (end - RequestResponseManager.Instance.serverTime).Days <= 999;

    /// <summary>In the largest unit of which there is one.</summary>
    public static string GetTimeLeft(TimeSpan left)
    {
        var (number, label) = left switch
        {
            { Days: >= 1 } => (left.Days, "SHOP_0020_MESSAGE"),
            { Hours: >= 1 } => (left.Hours, "SHOP_0021_MESSAGE"),
            { Minutes: >= 1 } => (left.Minutes, "SHOP_0022_MESSAGE"),
            { Seconds: >= 1 } => (left.Seconds, "SHOP_0023_MESSAGE"),
            _ => (0, "SHOP_0024_MESSAGE"),
        };
        return (number > 0 ? $"{number} " : "") + TextManager.Instance.GetString(label);
    }
}
