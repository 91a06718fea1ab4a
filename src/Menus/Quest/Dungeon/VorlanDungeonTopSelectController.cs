/*
 * Lists the towers, shows picture and summary of the selected one, and decides whether the player
 * may go in. UpdateUI settles a first selection, then fills the list and wires the buttons. A tap
 * on a row goes through Select, which stores the choice in VorlanDungeonManager, and the rows are
 * repainted because each banner reads its mark from there. Enter compares that choice with the
 * tower being played and goes in, asks first or refuses.
 */
using static Qov.VorlanDungeonManager;

namespace Qov;

/// <summary>All towers, and the one that the player looks at.</summary>
public partial class VorlanDungeonTopSelectController : Component
{
    const string CloseLabel = "DUNGEON_DIALOG_CLOSE";

    [Authored] SceneObject rootLeft, rootRight;
    [Authored] BaseScrollRectController scrollListRect;
    [Authored] BaseImgButtonCallbackEvent dungeonImgButton, rewardCheckButton, EnterButton, backButton;
    [Authored] BaseTextBox dungeonInfoText;

    static VorlanDungeonManager Dungeon => VorlanDungeonManager.Instance;

    public void SetDisp(bool disp_flag) => rootLeft.Active = rootRight.Active = backButton.Object.Active = disp_flag;

    public void UpdateUI()
    {
        bool isThere = Dungeon.dungeonList.Count > 0;
        EnterButton.Interactable(isThere);
        rewardCheckButton.Interactable(isThere);
        // Everything below indexes into the list, so an empty one ends here with both buttons
        // disabled.
        if (!isThere)
            return;
        scrollListRect.loadThumnail = static (row, index) =>
            row.Get<VorlanDungeonTopSelectBannerController>()?.UpdateUI(Dungeon.dungeonList[index]);
        scrollListRect.onClickThumnail = (_, index) =>
        {
            // The choice is stored before the repaint, or the mark would stay on the row chosen
            // before.
            Select(index);
            scrollListRect.RePaint();
        };
        int there = Dungeon.playedDungeonInfo is { } played ? Dungeon.dungeonList.IndexOf(played) : 0; // no other one lets him in
        // A negative index gives way to the tower being played, or to the first if there is none.
        // An earlier index is kept but cut to the list: 4 becomes 2 when there are three towers.
        Select(Dungeon.selectedDungeonIdx < 0 ? there : Math.Min(Dungeon.selectedDungeonIdx, Dungeon.dungeonList.Count - 1));
        scrollListRect.Init(Dungeon.dungeonList.Count);
        // Reads the index anew, since Select may just have changed it.
        scrollListRect.FocusThumbnail(Dungeon.selectedDungeonIdx);
        this.On(dungeonImgButton, Help);
        this.On(rewardCheckButton, static () => LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonReward,
            LoadUIController.LoadType.Normal));
        this.On(EnterButton, Enter);
    }

    internal static void Help() => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.DungeonHelpURL, show: true, null);

    void Select(int index)
    {
        // This has to come first: the picture and summary below are taken from
        // selectedDungeonInfo, which is expected to be set by then.
        Dungeon.SelectDungeon(index);
        dungeonImgButton.SetSprite(DungeonPictures.Of(Dungeon.selectedDungeonInfo!));
        dungeonInfoText.SetTextLabel(Dungeon.selectedDungeonInfo!.summary);
    }

    /// <summary>Nobody is in two towers at once.</summary>
    static void Enter()
    {
        // The question is asked only when the choice binds the player, that is with no tower begun
        // and more than one to choose from. A sole tower, or the one already being played, is
        // entered at once; if tower A is being played and B is selected, only a notice appears.
        if (Dungeon.playedDungeonInfo is null && Dungeon.dungeonList.Count > 1)
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "DUNGEON_DIALOG_000", "DUNGEON_DIALOG_000_YES",
                CloseLabel, static yes =>
                {
                    if (yes)
                        Dungeon.Enter();
                });
        else if (Dungeon.playedDungeonInfo is null || Dungeon.IsPlayedDungeon(Dungeon.selectedDungeonInfo))
            Dungeon.Enter();
        else
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "DUNGEON_DIALOG_002", CloseLabel);
    }
}

public partial class VorlanDungeonTopSelectBannerController : Component
{
    [Authored] BaseTextBox dungeonName, clearFloar, maxFloar, dungeonPlayingText, dungeonRankText;

    /// <summary>The one that "Go in" leads into.</summary>
    [Authored] SceneObject selected;

    public void UpdateUI(DungeonInfo dungeonInfo)
    {
        dungeonName.SetTextLabel(dungeonInfo.name);
        selected.Active = dungeonInfo == VorlanDungeonManager.Instance.selectedDungeonInfo;
        clearFloar.SetIntegerText(dungeonInfo.floorClearNum);
        maxFloar.SetIntegerText(dungeonInfo.floorMax);
        dungeonRankText.SetIntegerText(dungeonInfo.difficulty);
        bool isPlayed = VorlanDungeonManager.Instance.IsPlayedDungeon(dungeonInfo);
        dungeonPlayingText.Object.Active = isPlayed;
        // IsDungeonClear belongs to the manager and not to a single tower, so it is read for the
        // row of the played tower only; the text stays hidden on other rows.
        if (isPlayed)
            dungeonPlayingText.SetTextLabel(VorlanDungeonManager.Instance.IsDungeonClear
                ? "DUNGEON_SCENE_TOP_001" : "DUNGEON_SCENE_TOP_000");
    }
}
