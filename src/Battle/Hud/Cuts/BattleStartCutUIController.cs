/*
 * Fills the opening cut with stage, chapter, area and goal on its first frame, then plays the
 * start sound.
 */
using Qov.dtbattle;

namespace Qov;

/// <summary>Says where the battle is fought, and what for.</summary>
public partial class BattleStartCutUIController : BattleCut
{
    [Authored] BaseTextBox stageName, titleText, currentArea, totalArea, detailText;
    [Authored] SceneObject areaGroup;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        stageName.SetTextLabel(Quest.selectedStageInfo?.stageId);
        titleText.SetTextLabel(Quest.selectedChapterInfo?.name);
        // Without a battle manager only stage and chapter are shown, and no sound is played.
        if (BattleProxy.BattleManager is not { } battle)
            return;
        int area = battle.battleSceneController.currentAreaIdx;
        // The area count is hidden when there is just one.
        areaGroup.Active = battle.sceneControllData.GetAreaNum() > 1;
        // The index starts at 0, the display at 1.
        currentArea.SetIntegerText(area + 1);
        totalArea.SetIntegerText(battle.sceneControllData.GetAreaNum());
        detailText.SetTextLabel(battle.sceneControllData.GetGoalPurposeText(area));
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_START);
    }
}
