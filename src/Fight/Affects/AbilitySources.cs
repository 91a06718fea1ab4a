namespace Qov;

/// <summary>Whose abilities work on a statue: menus and battles ask for them here, so that both count the same.</summary>
/// <param name="owner">Whose own abilities count.</param>
/// <param name="ranked">A mind that a list ranks by what it would bring.</param>
public sealed record AbilitySources(BaseStatueInfo? owner, AbilityInfo? leaderAbility, IEnumerable<MindInfo> minds,
    IReadOnlyList<StatueInfo> assists, MindInfo? ranked = null);

public static class AbilitySourcesExtension
{
    static bool IsGolden(MindInfo mind) =>
        mind is EquipMindInfo { seq: var seq } && GameConst.GetMindSeqType(seq) == MindSeqType.GoldenFrame;

    extension(AffectGroup affects)
    {
        /// <summary>Minds give together no more than they may.</summary>
        public void AddAbilities(AbilitySources sources, bool isOfTurns, bool isAgainstPlayers)
        {
            var own = isOfTurns ? sources.owner?.dtAbilityList : (IEnumerable<AbilityInfo>?)sources.owner?.abilityList;
            foreach (var ability in own ?? [])
                Add(ability, AffectSourceType.Statue);
            Add(sources.leaderAbility, AffectSourceType.Leader);
            foreach (var mind in sources.minds)
                if (mind is { IsValid: true })
                    AddMind(mind, IsGolden(mind));
            if (sources.ranked is { IsValid: true } ranked)
                AddMind(ranked, isGolden: false);
            foreach (var ability in AssistStatueAddParamCalculator.ActiveAbilities(sources.assists))
                Add(ability, AffectSourceType.AssistAbility);
            affects.Restriction();

            void AddMind(MindInfo mind, bool isGolden)
            {
                Add(isOfTurns ? mind.dtAbilityInfo : mind.abilityInfo, AffectSourceType.Mind);
                if (isGolden)
                    Add(isOfTurns ? mind.dtTokkouInfo : mind.tokkouInfo, AffectSourceType.MindTokko);
                if (isAgainstPlayers)
                    Add(isOfTurns ? mind.dtPvpAbilityInfo : mind.pvpAbilityInfo, AffectSourceType.MindPvP);
            }

            void Add(AbilityInfo? ability, AffectSourceType source) => affects.AddAffect(ability, source, calcAffect: false);
        }
    }
}
