/*
 * Adds the chosen guest's statue, the stage's name and a sound to the battle cut, once on the
 * first frame; without a guest the statue id is empty.
 */
namespace Qov;

/// <summary>The guest shows himself.</summary>
public partial class RaidStartCutinUIController : BattleCut
{
    [Authored] SceneObject thumbnail;
    [Authored] BaseTextBox nameText;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Thumbnails.ShowWholeStatue(thumbnail, Quest.selectedRaidBossInfo?.statueId ?? "");
        nameText.SetTextLabel(Quest.selectedStageInfo?.GetStageNameTextLabel());
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
    }
}
