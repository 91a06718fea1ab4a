/*
 * Plays the cut-in sound after what BattleCut does on its first frame.
 */
namespace Qov;

/// <summary>The two teams begin.</summary>
public partial class VSBattleStartCutUIController : BattleCut
{
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
    }
}
