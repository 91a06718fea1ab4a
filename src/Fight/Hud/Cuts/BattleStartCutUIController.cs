/*
 * Fills in the opening screen once, in its first frame, from the selected quest and the running
 * battle, and plays the start sound last.
 */
namespace Qov;

/// <summary>Says where the battle is fought, and what for.</summary>
public partial class BattleStartCutUIController : BattleCut
{
    [Authored] BaseTextBox stageName, titleText, currentArea, totalArea, detailText, airName, airEffects;
    [Authored] SceneObject areaGroup, airGroup;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        stageName.SetTextLabel(Quest.selectedStageInfo?.GetStageNameTextLabel());
        titleText.SetTextLabel(Quest.selectedChapterInfo?.name);
        // A battle with a single area shows no count. AreaIndex starts at 0, so the first of three
        // areas reads 1 and 3.
        areaGroup.Active = RunningBattle.Current.AreaCount > 1;
        currentArea.SetIntegerText(RunningBattle.Current.AreaIndex + 1);
        totalArea.SetIntegerText(RunningBattle.Current.AreaCount);
        detailText.SetTextLabel(RunningBattle.Current.Goal);
        var (air, effects) = Quest.MakeAirTexts(RunningBattle.Current.AreaIndex);
        // An empty name means that this area has no air to tell of, and the group is hidden.
        airGroup.Active = air != "";
        airName.SetText(air);
        airEffects.SetText(effects);
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_START);
    }
}
