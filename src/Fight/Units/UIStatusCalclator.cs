namespace Qov;

/// <summary>
/// What a statue is worth with all that it carries and who leads it, for the panels of the menus. It counts by the rules of the
/// battles; effects that wait for something to happen there count as resting. Set what there is, then <see cref="Apply"/>.
/// </summary>
public sealed class UIStatusCalclator
{
    /// <summary>For the action battle and for that of turns, each against the house or against players.</summary>
    public enum CalcMode { Invalid, OldVorrlan, OldPvp, NewVorrlan, NewPvp }

    public static CalcMode ModeOf(BattleType battle, bool againstPlayers) => battle switch
    {
        BattleType.Battle => againstPlayers ? CalcMode.OldPvp : CalcMode.OldVorrlan,
        BattleType.DTBattle => againstPlayers ? CalcMode.NewPvp : CalcMode.NewVorrlan,
        _ => CalcMode.Invalid,
    };

    BaseStatueInfo? statue, abilityOwner, leader;
    IReadOnlyList<EquipMindInfo> minds = [];
    IReadOnlyList<MindLinkInfo> links = [];
    IReadOnlyList<AssistStatueEquipInfo> assists = [];
    MindInfo? ranked;
    AffectGroup? affects;
    AssistStatueAddParamCalculator.AddParam bonus;

    public void Clear()
    {
        statue = abilityOwner = leader = null;
        ranked = null;
        minds = [];
        links = [];
        assists = [];
        affects = null;
        bonus = default;
    }

    public void SetStatueInfo(BaseStatueInfo? info) => statue = info;

    /// <summary>The leader's ability works on everybody in the team.</summary>
    public void SetTeamAbility(TeamInfo? team) => SetTeamAbility(team?.GetStatueInfo(TeamStatueRole.Leader));

    /// <summary>The same for a team that is still being put together.</summary>
    public void SetTeamAbility(BaseStatueInfo? teamLeader) => leader = teamLeader;

    public void SetStatueAbilityList(BaseStatueInfo? info) => abilityOwner = info;
    public void SetEquipMindList(IReadOnlyList<EquipMindInfo>? list) => minds = list ?? [];
    public void SetMindLinkList(IReadOnlyList<MindLinkInfo>? list) => links = list ?? [];
    public void SetAssistStatueList(IReadOnlyList<AssistStatueEquipInfo>? list) => assists = list ?? [];

    /// <summary>A mind that a list ranks by what it would bring.</summary>
    public void SetMindInfoForSort(MindInfo? mind) => ranked = mind;

    public void Apply(CalcMode mode)
    {
        affects = null;
        bonus = default;
        if (statue is not { IsValid: true } || mode == CalcMode.Invalid)
            return;
        bool players = mode is CalcMode.OldPvp or CalcMode.NewPvp, turns = mode is CalcMode.NewVorrlan or CalcMode.NewPvp;
        var present = assists.Where(static assist => assist is { IsValid: true }).ToList();
        var battle = players ? BattleMode.PVP : BattleMode.Vorlan;
        bonus = turns ? AssistStatueAddParamCalculator.DTCalcAddParam(present, statue.statueType, battle)
            : AssistStatueAddParamCalculator.CalcAddParam(present);
        affects = AffectGroup.OfPanels[turns ? BattleType.DTBattle : BattleType.Battle]();
        affects.Describe(statue, bonus);
        var leaderAbility = turns ? leader?.dtLeaderAbilityInfo : leader?.leaderAbilityInfo;
        affects.AddAbilities(new(abilityOwner, leaderAbility, minds, present, ranked), turns, players);
        if (!turns) // where turns are taken, links rest
            foreach (var link in links)
                affects.AddAffect(link.abilityInfo, AffectSourceType.MindLink, calcAffect: false);
        affects.CalcAffect();
    }

    // The statue alone, and with everything

    public long GetBaseHp() => statue?.hp ?? 0;
    public int GetBaseOffense() => statue?.atk ?? 0;
    public int GetBaseDefence() => statue?.def ?? 0;

    public long GetAffectedHp() => Math.Max(0, GetBaseHp() + GetAffectOnlyParam(CharacterStatusConfigType.HpPower));
    public int GetAffectedOffense() => Math.Max(0, GetBaseOffense() + GetAffectOnlyParam(CharacterStatusConfigType.OffensePower));
    public int GetAffectedDefense() => Math.Max(0, GetBaseDefence() + GetAffectOnlyParam(CharacterStatusConfigType.DefensePower));

    /// <summary>What is added to the statue's own value.</summary>
    public int GetAffectOnlyParam(CharacterStatusConfigType type) => type switch
    {
        CharacterStatusConfigType.HpPower => Bonus(type, bonus.hp, (int)GetBaseHp()),
        CharacterStatusConfigType.OffensePower => Bonus(type, bonus.atk, GetBaseOffense()),
        CharacterStatusConfigType.DefensePower => Bonus(type, bonus.def, GetBaseDefence()),
        _ => 0,
    };

    int Bonus(CharacterStatusConfigType type, int assist, int value) =>
        assist + (affects?.Powers.CalcConfigValue((int)type, value + assist) ?? 0);

    // Only where turns are taken

    public int DtSpeed => Math.Max(0, (statue?.speed ?? 0) + DtSpeedOffset);
    public int DtEvasion => Math.Max(0, (statue?.evasion ?? 0) + DtEvasionOffset);
    public int DtHitrate => Math.Max(0, (statue?.hitrate ?? 0) + DtHitrateOffset);
    public int DtCritical => Math.Max(0, (statue?.criticalRate ?? 0) + DtCriticalOffset);

    public int DtSpeedOffset => affects?.AddedSpeed(statue?.speed ?? 0) ?? 0;
    public int DtEvasionOffset => affects?.AddedEvasion(statue?.evasion ?? 0) ?? 0;
    public int DtHitrateOffset => affects?.AddedHitrate(statue?.hitrate ?? 0) ?? 0;
    public int DtCriticalOffset => affects?.AddedCriticalRate(statue?.criticalRate ?? 0) ?? 0;
}
