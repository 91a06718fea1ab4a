/*
 * Shows speed, hit rate, evasion and critical of one statue, each with its offset, after a
 * calculator has worked in minds and team; without a valid statue all four are reset.
 */
using static Qov.UIStatusCalclator;

namespace Qov;

/// <summary>The values of a statue that only count where turns are taken.</summary>
public partial class NewBattleStatueStatusUIController : Component
{
    [Authored] StatusValue speed, hitRate, evasion, critical;

    readonly UIStatusCalclator calculator = new();

    public void UpdateUI(BaseStatueInfo? statue, IReadOnlyList<EquipMindInfo>? minds = null, TeamInfo? team = null)
    {
        if (statue is not { IsValid: true })
        {
            foreach (var value in (ReadOnlySpan<StatusValue>)[speed, hitRate, evasion, critical])
                value.Reset();
            return;
        }
        // The calculator is kept between calls, so it is cleared before the new inputs are set.
        // Apply has to follow the setters, because the Dt values below are read from its result.
        calculator.Clear();
        calculator.SetStatueInfo(statue);
        calculator.SetStatueAbilityList(statue);
        calculator.SetTeamAbility(team);
        calculator.SetEquipMindList(minds);
        calculator.Apply(CalcMode.NewVorrlan);
        speed.Show(calculator.DtSpeed, calculator.DtSpeedOffset);
        hitRate.Show(calculator.DtHitrate, calculator.DtHitrateOffset);
        evasion.Show(calculator.DtEvasion, calculator.DtEvasionOffset);
        critical.Show(calculator.DtCritical, calculator.DtCriticalOffset);
    }
}
