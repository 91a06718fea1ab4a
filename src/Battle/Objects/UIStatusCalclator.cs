using Qov.dtbattle;

namespace Qov;

/// <summary>
/// What a statue is worth with all that it carries and who leads it, for the panels of the menus. It counts by the rules of the
/// battles; effects that wait for something to happen there count as resting. Set what there is, then <see cref="Apply"/>.
/// </summary>
public sealed class UIStatusCalclator
{
    /// <summary>For the action battle and for that of turns, each against the house or against players.</summary>
    public enum CalcMode { Invalid, OldVorrlan, OldPvp, NewVorrlan, NewPvp }

    BaseStatueInfo? statue, abilityOwner, leader;
    IReadOnlyList<EquipMindInfo> minds = [];
    IReadOnlyList<MindLinkInfo> links = [];
    IReadOnlyList<AssistStatueEquipInfo> assists = [];
    MindInfo? ranked;
    CharacterAffectGroup affects = new();

    public void Clear()
    {
        (statue, abilityOwner, leader, ranked) = (null, null, null, null);
        (minds, links, assists, affects) = ([], [], [], new());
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
        affects = new();
        if (statue is not { IsValid: true } || mode == CalcMode.Invalid)
            return;
        bool turns = mode is CalcMode.NewVorrlan or CalcMode.NewPvp, players = mode is CalcMode.OldPvp or CalcMode.NewPvp;
        var battle = players ? BattleMode.PVP : BattleMode.Vorlan;
        var present = assists.Where(static assist => assist is { IsValid: true }).ToList();
        var bonus = turns ? AssistStatueAddParamCalculator.DTCalcAddParam(present, statue.statueType, battle)
            : AssistStatueAddParamCalculator.CalcAddParam(present);
        affects.Setup(null, statue, bonus, null);

        foreach (var ability in (IEnumerable<AbilityInfo>?)(turns ? abilityOwner?.dtAbilityList : abilityOwner?.abilityList) ?? [])
            Add(ability, AffectSourceType.Statue);
        Add(turns ? leader?.dtLeaderAbilityInfo : leader?.leaderAbilityInfo, AffectSourceType.Leader);
        foreach (var mind in minds)
            if (mind is { IsValid: true })
                AddMind(mind, GameConst.GetMindSeqType(mind.seq) == MindSeqType.GoldenFrame);
        if (ranked is { IsValid: true })
            AddMind(ranked, isGolden: false);
        foreach (var ability in AssistStatueAddParamCalculator.ActiveAbilities(present))
            Add(ability, AffectSourceType.AssistAbility);
        affects.Restriction();
        if (!turns) // where turns are taken, links rest
            foreach (var link in links)
                Add(link.abilityInfo, AffectSourceType.MindLink);
        affects.CalcAffect();

        void AddMind(MindInfo mind, bool isGolden)
        {
            Add(turns ? mind.dtAbilityInfo : mind.abilityInfo, AffectSourceType.Mind);
            if (isGolden)
                Add(turns ? mind.dtTokkouInfo : mind.tokkouInfo, AffectSourceType.MindTokko);
            if (players)
                Add(turns ? mind.dtPvpAbilityInfo : mind.pvpAbilityInfo, AffectSourceType.MindPvP);
        }

        void Add(AbilityInfo? ability, AffectSourceType source) => affects.AddAffect(ability, source, calcAffect: false);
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
        CharacterStatusConfigType.HpPower => Bonus(DTCharacterStatusConfigType.HpPower, (int)GetBaseHp()),
        CharacterStatusConfigType.OffensePower => Bonus(DTCharacterStatusConfigType.OffensePower, GetBaseOffense()),
        CharacterStatusConfigType.DefensePower => Bonus(DTCharacterStatusConfigType.DefensePower, GetBaseDefence()),
        _ => 0,
    };

    int Bonus(DTCharacterStatusConfigType type, int value)
    {
        int assist = affects.AssistStatueBonusConfig.CalcConfigValue(type, value);
        return assist + affects.CharacterStatusConfig.CalcConfigValue(type, value + assist);
    }

    // Only where turns are taken

    public int DtSpeed => Math.Max(0, (statue?.speed ?? 0) + DtSpeedOffset);
    public int DtEvasion => Math.Max(0, (statue?.evasion ?? 0) + DtEvasionOffset);
    public int DtHitrate => Math.Max(0, (statue?.hitrate ?? 0) + DtHitrateOffset);
    public int DtCritical => Math.Max(0, (statue?.criticalRate ?? 0) + DtCriticalOffset);

    public int DtSpeedOffset => Bonus(DTCharacterStatusConfigType.SpeedPower, statue?.speed ?? 0);
    public int DtEvasionOffset => affects.AccuracyCalcConfig.CalcConfigValue(DTAccuracyCalcConfigType.Evasion, statue?.evasion ?? 0);
    public int DtHitrateOffset => affects.AccuracyCalcConfig.CalcConfigValue(DTAccuracyCalcConfigType.Hit, statue?.hitrate ?? 0);
    public int DtCriticalOffset =>
        affects.DamageCalcConfig.CalcConfigValue(DTDamageCalcConfigType.CriticalProbability, statue?.criticalRate ?? 0);
}
