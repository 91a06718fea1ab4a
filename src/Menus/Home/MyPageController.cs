/*
 * Follows the leader's statue to its setting, the setting's myPageId to an asset name, and loads
 * that picture into bgImageObj once the pool is ready. Without a leader or a setting for the
 * statue nothing is loaded, and the object stays as authored.
 */
using System.Collections;

namespace Qov;

/// <summary>The picture behind the home screen, chosen by the main team's leader.</summary>
public partial class MyPageController : Component
{
    [Authored] SceneObject bgImageObj;

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed() => CommonUIManager.Instance.DestroyPool(ImagePoolType.MyPageBG, forceDestroy: false);

    IEnumerator Load()
    {
        yield return CommonUIManager.Instance.InitPool(ImagePoolType.MyPageBG, 1, null, static (target, sprite) =>
            target.Get<BaseImgScript>()?.SetSprite(sprite));
        if (SkinChangeManager.Instance.leaderStatueInfo is { } leader
            && StatueSettingTable.GetSettingParametor(leader.statueId) is { } setting)
        {
            string picture = ResourceConst.GetMyPageBGAssetName(setting.myPageId);
            CommonUIManager.Instance.LoadResource(ImagePoolType.MyPageBG, bgImageObj, picture);
        }
    }
}
