/*
 * Shows souls and spirit from the cached user info. SetUI redraws everything on the first frame,
 * at each UpdateUserInfo event and whenever SetDisp switches the panel on. The event handler is
 * registered on creation and must be removed on destruction, or it would be called for a panel
 * that is gone.
 */
namespace Qov;

/// <summary>How many battles the player may still lose, and how much spirit he has.</summary>
public partial class VorlanDungeonTopStatusController : Component
{
    /// <summary>Only where souls count.</summary>
    [Authored] List<SceneObject> soulIcons = [];

    [Authored] BaseImgScript mentarityGauge;
    [Authored] BaseTextBox nowMentarityText, maxMentarityText;

    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.UpdateUserInfo, OnUserInfo);
    protected override void OnFirstFrame() => SetUI();
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.UpdateUserInfo, OnUserInfo);

    void OnUserInfo(CommonUIManager.EventParameter _) => SetUI();

    public void SetDisp(bool disp_flag)
    {
        Object.Active = disp_flag;
        if (disp_flag)
            SetUI();
    }

    void SetUI()
    {
        if (RequestResponseManager.Instance.responseCacheManager.userInfo is not { } player)
            return;
        // A soul count of 2 lights icons 0 and 1; souls beyond the last icon don't show.
        for (int i = 0; i < soulIcons.Count; i++)
            soulIcons[i].Active = i < player.soul;
        // Number and gauge both use the clamped value, so neither goes past the maximum or below
        // zero.
        int spirit = Math.Clamp(player.mentality, 0, GameConst.DUNGEON_MENTARITY_MAX);
        nowMentarityText.SetIntegerText(spirit);
        maxMentarityText.SetIntegerText(GameConst.DUNGEON_MENTARITY_MAX);
        mentarityGauge.SettingUpdate(spirit, GameConst.DUNGEON_MENTARITY_MAX);
    }
}
