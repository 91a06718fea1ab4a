/*
 * Fills a panel from a statue and all that it carries, either for battles with turns or for those
 * without. UpdateUI, DtUpdateUI and Show all end in the private Update, which leaves the values to
 * ShowStatus and the skills and abilities to ShowSkills. The two methods for selection go straight
 * to ShowStatus, so only the values change while the player chooses. Any control may be null, for
 * a screen that does without it. The calculator and the PvP mode are kept between calls.
 */
using static Qov.UIStatusCalclator;

namespace Qov;

/// <summary>
/// All about a statue: who it is, how far it has come, its values with everything that it carries, what it can do. A screen that wants less
/// leaves parts out.
/// </summary>
public partial class StatueInfoUIController : Component
{
    [Authored] StatueNamePartUI? nameGroup;
    [Authored] BaseTextBox? descriptionText, levelText, maxLevelText, restExpText, mindCostText;
    [Authored] BaseImgScript? expGauge;
    [Authored] StatusValue? hp, atk, def, mindCapacity, kivGauge;

    /// <summary>How often it was awakened, and how often it is about to be.</summary>
    [Authored] BaseTextBox? convergenceText;

    /// <summary>Is there only for one that was awakened.</summary>
    [Authored] SceneObject? convergenceGroup;

    [Authored] NewBattleStatueStatusUIController? turnStatus;
    [Authored] List<SkillInfoUIController>? skillList;
    [Authored] SkillInfoUIController? assistSkill;

    /// <summary>What its minds teach it.</summary>
    [Authored] List<SkillInfoUIController>? mindSkillList;
    [Authored] AbilityPart? leaderAbility, mindLink;
    [Authored] List<AbilityPart>? abilityList;

    /// <summary>What it brings as an assist, and whom that asks for.</summary>
    [Authored] List<AbilityPart>? assistAbilityList;

    readonly UIStatusCalclator calculator = new();
    /// <summary>
    /// Only ShowStatus reads it, to choose the calculator's mode. Setting it redraws nothing, so it
    /// has to be set before the update that should heed it.
    /// </summary>
    bool isPvp;

    public void SetPvpMode(bool isPvp) => this.isPvp = isPvp;

    public void UpdateUI(BaseStatueInfo? statue, int mindCost = 0, IReadOnlyList<EquipMindInfo>? minds = null, TeamInfo? team = null,
        IReadOnlyList<MindLinkInfo>? links = null, IReadOnlyList<AssistStatueEquipInfo>? assists = null) =>
        Update(statue, mindCost, minds, team, links, assists, isTurns: false);

    /// <summary>With what counts where turns are taken.</summary>
    public void DtUpdateUI(BaseStatueInfo? statue, int mindCost = 0, IReadOnlyList<EquipMindInfo>? minds = null, TeamInfo? team = null,
        IReadOnlyList<MindLinkInfo>? links = null, IReadOnlyList<AssistStatueEquipInfo>? assists = null) =>
        Update(statue, mindCost, minds, team, links, assists, isTurns: true);

    /// <summary>By itself, with what counts in these battles.</summary>
    public void Show(BaseStatueInfo? statue, BattleType battle) => Update(statue, 0, null, null, null, null, battle != BattleType.Battle);

    /// <summary>A member of a team, with all that he carries and what counts in the battles that it is for.</summary>
    public void Show(StatueSetting? member, TeamInfo team)
    {
        // Mind links are left out where turns are taken: the null passed for them gives no link
        // text and no links to the calculator.
        bool isTurns = team.stageType != BattleType.Battle;
        Update(member?.statueInfo, member?.GetCurrentMindCost() ?? 0, member?.equipMindList, team, isTurns ? null : member?.mindLinkList,
            member?.assistStatueList, isTurns);
    }

    void Update(BaseStatueInfo? statue, int mindCost, IReadOnlyList<EquipMindInfo>? minds, TeamInfo? team,
        IReadOnlyList<MindLinkInfo>? links, IReadOnlyList<AssistStatueEquipInfo>? assists, bool isTurns)
    {
        nameGroup?.Setup(statue);
        ShowStatus(statue, minds, team, links, assists, isTurns);
        UIUtil.SetNumberText(mindCostText, mindCost);
        // No links become an empty list rather than a skipped call, so that the text of the statue
        // shown before is overwritten.
        UpdateMindLinkAbilityParts(links ?? []);
        // It is filled even when the next line hides it, so its numbers belong to the current
        // statue whichever mode is shown.
        turnStatus?.UpdateUI(statue, minds, team);
        turnStatus?.Object.Active = isTurns;
        // These parts are written only for a statue; on null they keep their last content, while
        // the values in ShowStatus are reset.
        if (statue is not null)
        {
            descriptionText?.SetTextLabel(statue.description);
            UIUtil.SetNumberText(levelText, statue.level);
            UIUtil.SetNumberText(maxLevelText, statue.maxLevel);
            ExpPartUI.SetupExpStatus(expGauge, restExpText, null, statue);
        }
        // Only a StatueInfo has been awakened by a player; any other kind of statue counts as 0,
        // which hides the group.
        int awakened = (statue as StatueInfo)?.GetDisplayConvergence() ?? 0;
        UIUtil.SetActiveObject(convergenceGroup, awakened > 0);
        UIUtil.SetNumberText(convergenceText, awakened, addPlus: true);
        ShowSkills(statue, isTurns);
        var battle = isTurns ? BattleType.DTBattle : BattleType.Battle;
        // Minds that teach nothing in this battle drop out, and the others move up: if only the
        // second and third of three minds have a skill, these fill the first two places. The place
        // therefore doesn't tell which mind it was, and the slot type is taken from the skill
        // itself.
        var taught = (minds ?? []).Select(mind => mind.SkillIn(battle)).OfType<SkillInfo>();
        foreach (var (i, skill) in (mindSkillList ?? []).Index())
            skill.Show(taught.ElementAtOrDefault(i), GameConst.GetSkillTypeFromMindInfo(taught.ElementAtOrDefault(i)), battle);
    }

    /// <summary>
    /// Takes the lists of one mode and deals them out to the places of the panel.
    /// </summary>
    void ShowSkills(BaseStatueInfo? statue, bool isTurns)
    {
        var battle = isTurns ? BattleType.DTBattle : BattleType.Battle;
        var skills = isTurns ? statue?.dtSkillList : statue?.skillList;
        // The places set the count, not the skills. A place beyond the last skill gets null and is
        // hidden, and a missing skillList ends the loop at once, since a comparison with null is
        // false.
        for (int i = 0; i < skillList?.Count; i++)
            skillList[i].Show(skills?.ElementAtOrDefault(i), GameConst.GetSkillTypeFromSkillArray(i), battle);
        assistSkill?.Show(isTurns ? statue?.dtAssistSkillInfo : statue?.assistSkillInfo, SkillSlotType.Assist, battle);
        leaderAbility?.Show(isTurns ? statue?.dtLeaderAbilityInfo : statue?.leaderAbilityInfo);
        IReadOnlyList<AbilityInfo>? abilities = isTurns ? statue?.dtAbilityList : statue?.abilityList;
        for (int i = 0; i < abilityList?.Count; i++)
            abilityList[i].Show(abilities?.ElementAtOrDefault(i));
        // Assist abilities come from one list in both modes.
        for (int i = 0; i < assistAbilityList?.Count; i++)
            assistAbilityList[i].ShowAssist(statue, statue?.assistAbilityList.ElementAtOrDefault(i));
    }

    /// <summary>The values with these minds, and what they change.</summary>
    public void UpdateStatusForUseMindSelect(BaseStatueInfo? statue, IReadOnlyList<EquipMindInfo>? minds,
        IReadOnlyList<MindLinkInfo>? links,
        IReadOnlyList<AssistStatueEquipInfo>? assists, bool isTurns) => ShowStatus(statue, minds, null, links, assists, isTurns);

    /// <summary>The same while assists are chosen.</summary>
    public void UpdateStatusForUseAssistSelect(BaseStatueInfo? statue, IReadOnlyList<EquipMindInfo>? minds,
        IReadOnlyList<MindLinkInfo>? links,
        IReadOnlyList<AssistStatueEquipInfo>? assists, bool isTurns) => ShowStatus(statue, minds, null, links, assists, isTurns);

    /// <summary>
    /// Works out hp, atk and def with everything given and shows them beside their difference to
    /// the bare statue. Null or invalid statues reset all five values.
    /// </summary>
    void ShowStatus(BaseStatueInfo? statue, IReadOnlyList<EquipMindInfo>? minds, TeamInfo? team, IReadOnlyList<MindLinkInfo>? links,
        IReadOnlyList<AssistStatueEquipInfo>? assists, bool isTurns)
    {
        if (statue is not { IsValid: true })
        {
            foreach (var value in (ReadOnlySpan<StatusValue?>)[hp, atk, def, mindCapacity, kivGauge])
                value?.Reset();
            return;
        }
        // The same calculator serves each call, so it is cleared first, then given every input,
        // and read only after Apply.
        calculator.Clear();
        calculator.SetStatueInfo(statue);
        calculator.SetStatueAbilityList(statue);
        calculator.SetTeamAbility(team);
        calculator.SetEquipMindList(minds);
        calculator.SetMindLinkList(links);
        calculator.SetAssistStatueList(assists);
        calculator.Apply(ModeOf(isTurns ? BattleType.DTBattle : BattleType.Battle, isPvp));
        // The change is the result less the statue's own value: 1000 hp that minds raise to 1200
        // show as 1200 and +200.
        hp?.Show(calculator.GetAffectedHp(), calculator.GetAffectedHp() - statue.hp);
        atk?.Show(calculator.GetAffectedOffense(), calculator.GetAffectedOffense() - statue.atk);
        def?.Show(calculator.GetAffectedDefense(), calculator.GetAffectedDefense() - statue.def);
        // These two are shown as the statue has them, without the calculator and without a change.
        mindCapacity?.Show(statue.mindCapacity);
        kivGauge?.Show(statue.kivGauge);
    }

    /// <summary>How much higher or lower the values are than another statue's.</summary>
    public void UpdateCompareForStatue(BaseStatueInfo? statue, BaseStatueInfo? other, bool isTurns)
    {
        // Only the changes are written; the values stay as the last update left them. The sign is
        // seen from the first statue: its 1200 hp against 1000 give +200. If either is missing or
        // invalid all changes are 0, which hides them.
        bool isValid = statue is { IsValid: true } && other is { IsValid: true };
        hp?.ShowChange(isValid ? statue!.hp - other!.hp : 0);
        atk?.ShowChange(isValid ? statue!.atk - other!.atk : 0);
        def?.ShowChange(isValid ? statue!.def - other!.def : 0);
        mindCapacity?.ShowChange(isValid ? statue!.mindCapacity - other!.mindCapacity : 0);
        kivGauge?.ShowChange(isValid ? statue!.kivGauge - other!.kivGauge : 0);
    }

    /// <summary>What minds that belong together do.</summary>
    public void UpdateMindLinkAbilityParts(IEnumerable<MindLinkInfo> links) => mindLink?.Show(string.Join('\n', links
        .Select(static link => link.abilityInfo).OfType<AbilityInfo>().Where(static ability => ability.IsValid)
        .Select(static ability => AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel))));

    /// <summary>
    /// Goes through the mode with turns, so the values are reset, the skills are hidden and
    /// turnStatus, where there is one, becomes active.
    /// </summary>
    public void Clear() => DtUpdateUI(null);
}
