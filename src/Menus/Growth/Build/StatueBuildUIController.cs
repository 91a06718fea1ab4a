/*
 * Fits the shared workshop to a statue, which can gain awakening as well as levels. The base class
 * calls ShowValues at each change of the choice and StartApiReqest to send it. Besides that,
 * OnFrame lets the player turn the statue with a finger, using the task that ShowValues keeps
 * pointed at the current target.
 */
using System.Collections;

namespace Qov;

/// <summary>The workshop with a statue in it.</summary>
public partial class StatueBuildUIController : BuildUIBase
{
    [Authored] StatueNamePartUI nameGroup;
    [Authored] StatusValue hp, atk, def;

    /// <summary>How much more of it will be awake.</summary>
    [Authored] BaseTextBox addBoostText;

    /// <summary>In units of the design, from the left.</summary>
    const float StatueWidth = 600;

    readonly StatueRotateController rotation = new();
    readonly StatueAndPedestalObjectManager.Task shown = new();

    /// <summary>
    /// Looked up anew each time, so it follows the manager when a reply replaces the statue; an
    /// empty one stands in when there is none.
    /// </summary>
    static StatueInfo Target => Manager.targetStatueInfo ?? new();

    protected override BuildSceneManager.BuildType Kind => BuildSceneManager.BuildType.Statue;

    protected override void OnFirstFrame()
    {
        BuildSceneController.Current?.StandBack(true);
        base.OnFirstFrame();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        BuildSceneController.Current?.StandBack(false);
    }

    protected override void ShowValues(int newLevel)
    {
        nameGroup.Setup(Target);
        shown.statueInfo = Target;
        var now = Target.GetLevelTableData();
        var then = Target.GetLevelTableData(newLevel);
        int awakened = Manager.GetSelectedMaterialBoost();
        hp.Show(Target.hp, Gain(now.hp, then.hp));
        atk.Show(Target.atk, Gain(now.atk, then.atk));
        def.Show(Target.def, Gain(now.def, then.def));
        addBoostText.Object.Active = awakened > 0;
        // With 20 awake and 15 more from the materials, the text gets 20 and 35. It is filled even
        // while hidden.
        addBoostText.SetText(TextManager.Instance.GetStringFormat("Growth_WakesTo", Target.convergence, Target.convergence + awakened));

        // The gain joins both effects: the new level's value at the new awakening, less the
        // present level's value at the present one. With no new level and nothing awakened the two
        // terms are equal and it is 0.
        long Gain(long from, long to) =>
            GrowthRules.Awakened(to, Target.convergence + awakened) - GrowthRules.Awakened(from, Target.convergence);
    }

    protected override IEnumerator StartApiReqest(ResponseResult result)
    {
        var data = BuildSceneManager.DataBase;
        // Anything but item mode sends the chosen minds, by uid.
        RequestParam<StatueStrengtheningResponse> request = Manager.buildMaterialMode == BuildSceneManager.BuildMaterialMode.Item
            ? new StatueStrengtheningItemRequest
            {
                statueuId = Target.statueuId,
                useItemList = Manager.GetBuildMaterialItemList(),
                goldRatioInteger = data.BuildGoldRatioInteger,
                goldAddition = data.BuildGoldAddition,
            }
            : new StatueStrengtheningRequest
            {
                statueuId = Target.statueuId,
                mindList = [.. Manager.mindSelectedUIDList.Select(static uid => new MindUIDInfo { minduId = uid })],
                goldRatioInteger = data.BuildGoldRatioInteger,
                goldAddition = data.BuildGoldAddition,
            };
        return FormationSceneManager.Instance.Ask(request, result, reply =>
        {
            // The old statue has to be kept before the new one is stored. The base class compares
            // the convergence of the two to decide whether the awakening film plays.
            Manager.beforeStatueInfo = Target;
            Manager.targetStatueInfo = reply.statueInfo;
            Manager.TakeIn(reply.composeType, reply.mindList, reply.itemList);
            // A cached list would still hold the statue as it was before.
            data.ClearStatueListCache();
        });
    }

    /// <summary>
    /// Runs each frame even without a touch; only the swipe is left out when the finger is
    /// elsewhere.
    /// </summary>
    protected override void OnFrame() => rotation.UpdateRotate(shown, skipSwipe: !IsOnStatue);

    /// <summary>The finger is where the statue stands, not on a list.</summary>
    static bool IsOnStatue => Input.Touches is [var touch] && touch.Position.X / Canvas.PointsPerUnit < StatueWidth;
}
