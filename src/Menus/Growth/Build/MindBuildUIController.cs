/*
 * Fits the shared workshop to a mind: it supplies the kind, the values to show and the request to
 * send. The base class drives it, calling ShowValues whenever the choice changes and
 * StartApiReqest when the player starts the growth. The mind is lifted in the scene for as long as
 * this screen lives.
 */
using System.Collections;

namespace Qov;

/// <summary>The workshop with a mind in it.</summary>
public partial class MindBuildUIController : BuildUIBase
{
    [Authored] BaseTextBox nameText, costText;
    [Authored] RarityPartUI rarity;
    [Authored] AbilityPart ability;

    /// <summary>
    /// Read from the manager on each use, so it becomes the grown mind as soon as the reply is
    /// stored. Without a target it is an empty one, which spares the callers a null check.
    /// </summary>
    static MindInfo Target => Manager.TargetMindInfo ?? new();

    protected override BuildSceneManager.BuildType Kind => BuildSceneManager.BuildType.Mind;

    protected override void OnFirstFrame()
    {
        BuildSceneController.Current?.LiftMind(true);
        base.OnFirstFrame();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        BuildSceneController.Current?.LiftMind(false);
    }

    protected override void ShowValues(int newLevel)
    {
        nameText.SetTextLabel(Target.name);
        costText.SetIntegerText(Target.cost);
        rarity.Show(Target.rare);
        ability.ShowGrowth(Target, Target.level, newLevel);
    }

    protected override IEnumerator StartApiReqest(ResponseResult result)
    {
        var data = BuildSceneManager.DataBase;
        // Items and minds go by different requests with the same kind of reply. Both carry the
        // price factors known here; if the server answers that the cost does not match, the base
        // class leaves for Mypage.
        RequestParam<MindStrengtheningResponse> request = Manager.buildMaterialMode == BuildSceneManager.BuildMaterialMode.Item
            ? new MindStrengtheningItemRequest
            {
                minduIdBase = Target.minduId,
                useItemList = Manager.GetBuildMaterialItemList(),
                goldRatioInteger = data.BuildGoldRatioInteger,
                goldAddition = data.BuildGoldAddition,
            }
            : new MindStrengtheningRequest
            {
                minduIdBase = Target.minduId,
                mindList = [.. Manager.mindSelectedUIDList.Select(static uid => new MindUIDInfo { minduId = uid })],
                goldRatioInteger = data.BuildGoldRatioInteger,
                goldAddition = data.BuildGoldAddition,
            };
        return FormationSceneManager.Instance.Ask(request, result, reply =>
        {
            // Must come before the next line: Target looks into the manager, and afterwards it
            // would already be the grown mind.
            Manager.beforeMindInfo = Target;
            Manager.TargetMindInfo = reply.mindInfo;
            Manager.TakeIn(reply.composeType, reply.mindList, reply.itemList);
        });
    }
}
