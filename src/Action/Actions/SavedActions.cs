using GwSystem.GwTool;
using Qov.AI;

namespace Qov;

/// <summary>Takes over what somebody has just written while the game runs: figures play it from their next set on.</summary>
public static class SavedActions
{
    /// <param name="archive">The one that it will come in; its name says for which battle it is.</param>
    /// <param name="path">Its place there, which says whose it is.</param>
    /// <returns>False for what isn't about figures.</returns>
    public static bool Take(string archive, string path, object asset)
    {
        var store = StatueActionResourceManager.Instance;
        bool isOwn = path.Contains("/statue/", StringComparison.Ordinal);
        switch (asset)
        {
            case ActionSetSet machines when path.Contains("/AI/", StringComparison.Ordinal): AIDataManager.Instance.Take(machines); break;
            case AIDataType or AIDataLogic or AIDataBehaviour: AIDataManager.Instance.Take(asset); break;
            case ActionSetSet sets when isOwn: store.RegistStatueActionSetData(archive, path, sets); break;
            case ActionSetSet sets:
                store.RegistCommonActionSetData(sets, archive.StartsWith("dt_", StringComparison.Ordinal) ? BattleType.DTBattle
                    : BattleType.Battle);
                break;
            case AnimationClipSet clips: store.RegistStatueAnimationClip(archive, path, clips); break;
            case Clip clip when archive.StartsWith(ResourceConst.CommonAnimationBundleLabel, StringComparison.Ordinal):
                store.RegistCommonAnimationClip(path, clip);
                break;
            case Clip clip: store.RegistStatueAnimationClip(archive, path, clip); break;
            case FrameEventAssetData keys: FrameEventManager.Instance.RegistFrameEventData(path, keys); break;
            default: return false;
        }
        return true;
    }
}
