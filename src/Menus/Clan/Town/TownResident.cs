using System.Collections;

namespace Qov;

/// <summary>A statue that belongs to the place: it sits on a bench, say, and tells its neighbour something.</summary>
public partial class TownResident : Component
{
    /// <summary>It is there for the place, not for a member who may leave.</summary>
    const ResourceConst.LoadStatueResourceType Purpose = ResourceConst.LoadStatueResourceType.Home;

    [Authored] public string model;
    [Authored] public string clip = "TOWN_SIT";

    StatueObject? statue;

    int StatueId => ResourceConst.GetStatuePersonalSituationId(model);

    protected override void OnFirstFrame() => Start(Come());

    IEnumerator Come()
    {
        yield return StatueObjectManager.Instance.LoadStatue(StatueId, Purpose);
        statue = StatueObjectManager.Instance.CreateObjectInstance(
            ResourceConst.GetStatueModelAssetBundleName(StatueId), $"{ResourceConst.CharacterModelResourcePath}{model}.fbx",
            Purpose, new(StatueId, SoundVoiceLimitGroup.VLG_PROGRESS_CHARA), Object);
        statue?.RestClip = clip;
        statue?.PlayClip(clip, 0);
    }

    protected override void OnDestroyed()
    {
        if (statue is not null)
            StatueObjectManager.Instance?.DisposeObjectInstance(statue.Handle);
        StatueObjectManager.Instance?.UnLoadStatue(StatueId, Purpose);
    }
}
