/*
 * Builds a character's skill buttons and keeps their state during battle. SetStatueInfo passes the
 * record's skills and then the minds' through Add, which picks a button and lets AddCounter
 * register the answering skills; the fixed buttons and the assist follow. Button skills rest, get
 * shortened and are saved, while counters are kept apart under the hash of their skill id and are
 * only looked up.
 */
namespace Qov.dtbattle;

/// <summary>A character's skills by the buttons that they stand on, and those with which he answers attacks.</summary>
public sealed class SkillStatusTable
{
    /// <summary>Everybody can wait and make room for another; these take the place of what his record says.</summary>
    static readonly (DTBattleButtonType button, string skillId)[] addAffectButtonList =
        [(DTBattleButtonType.Cancel, "SKILL_000_02"), (DTBattleButtonType.UnitChange, "SKILL_000_01")];

    readonly ListDictionary<DTBattleButtonType, SkillStatus> skills = new();
    readonly Dictionary<int, SkillStatus> counters = [];
    /// <summary>
    /// How many plain and special buttons are taken; Add counts on from here, so the order of the
    /// skills decides their buttons.
    /// </summary>
    int normal, special;

    public void SetStatueInfo(BaseStatueInfo statueInfo, IEnumerable<EquipMindInfo> minds)
    {
        // For the record's skills the master data's type wins over the record's own. These come
        // first and so get the first buttons.
        foreach (var skill in statueInfo.dtSkillList)
            Add(skill, dtSkillDataTable.GetSkillData(skill.skillId)?.dtSkillType ?? skill.skillType);
        // For minds it is the other way round: their own type wins, and the master data is asked
        // only when it is NONE.
        foreach (var mind in minds)
            if (mind is { mindType: MindType.Skill, dtSkillInfo: { } skill })
                Add(skill, skill.skillType is SkillType.NONE ? dtSkillDataTable.GetSkillData(skill.skillId)?.dtSkillType
                    ?? SkillType.NONE : skill.skillType);
        // Comes after the record's skills, because these two must have the last word on their
        // buttons.
        foreach (var (button, skillId) in addAffectButtonList)
            skills.Add(button, new(new(button, new() { skillId = skillId, skillLevel = 1 })));
        // The assist skill goes straight to its button and past Add, so it brings no counter.
        if (statueInfo.dtAssistSkillInfo is { skillId.Length: > 0 } assist)
            skills.Add(DTBattleButtonType.Assist, new(new(DTBattleButtonType.Assist, assist)));
    }

    void Add(SkillInfo skill, SkillType kind)
    {
        if (skill.skillId.Length == 0 || skill.skillLevel == 0)
            return;
        // Two plain and three special buttons are handed out by counting up from the first, so
        // their enum values must follow one another. With three plain skills and then a special
        // one, the third lands on SpSkill1 and the special one on SpSkill2. Whatever finds no room
        // gets None and is left out.
        var button = kind switch
        {
            SkillType.SKILL_TYPE_COMBO => DTBattleButtonType.Attack,
            SkillType.SKILL_TYPE_NORMAL when normal < 2 => DTBattleButtonType.Skill1 + normal++,
            // A third plain one, such as a mind's, stands among the special ones instead of taking the place of the first.
            SkillType.SKILL_TYPE_NORMAL or SkillType.SKILL_TYPE_SPECIAL when special < 3 => DTBattleButtonType.SpSkill1 + special++,
            SkillType.SKILL_TYPE_PASS => DTBattleButtonType.Cancel,
            SkillType.SKILL_TYPE_CHANGE => DTBattleButtonType.UnitChange,
            _ => DTBattleButtonType.None,
        };
        if (button == DTBattleButtonType.None)
            return;
        var status = new SkillStatus(new(button, skill));
        skills.Add(button, status);
        // Either category may carry the counter; a missing one is null, which AddCounter ignores.
        AddCounter(status.BaseParam.MainCategory, skill.skillLevel);
        AddCounter(status.BaseParam.SubCategory, skill.skillLevel);
    }

    /// <summary>A skill that makes its owner answer attacks brings the skill that he answers with.</summary>
    void AddCounter(dtSkillCategory? category, int level)
    {
        // Follows the chain from the buff category's first parameter to the buff, and from its
        // affect to the counter type; only then is the buff's parameter 1 read as the hash of the
        // answering skill. A break anywhere means no counter.
        if (category is not { ProcessType: DTSkillProcessType.BUFF } || dtSkillDataTable.GetBuffData(category.GetParam(0)) is not { } buff
            || AffectTableManager.GetParameter(buff.affectID) is not { baseAffect: BaseAffectType.BASE_DT_COUNTER_SKL }
            || dtSkillDataTable.GetSkillData(buff.GetParam(1)) is not { } skill)
            return;
        // The answer takes the level of the skill that brings it, and a later skill with the same
        // answer replaces the earlier entry.
        counters[buff.GetParam(1)] = new(new(DTBattleButtonType.None, new() { skillId = skill.dtSkillId, skillLevel = level }));
    }

    public List<SkillStatus> All => skills.valueList;

    public SkillStatus? GetStatus(DTBattleButtonType button) => skills.TryGetValue(button, out var status) ? status : null;
    public SkillParameter? GetParameter(DTBattleButtonType button) => GetStatus(button)?.BaseParam;
    public SkillParameter? GetCounterParameter(int skillIdHash) => counters.GetValueOrDefault(skillIdHash)?.BaseParam;

    public void Update()
    {
        foreach (var skill in All)
            skill.Update();
    }

    public void ApplyAffectCoolTurnDecreaseValue(SkillType skillType, int decreaseValue, bool isThisTurn)
    {
        // Skills without a rest are passed over, and the type compared is the one from the master
        // data, not the button's.
        foreach (var skill in All)
            if (skill.BaseParam.CoolTurn > 0 && skill.BaseParam.SkillType == skillType)
                skill.SetAffectCoolTurnDecreaseValue(decreaseValue, isThisTurn);
    }

    /// <summary>
    /// Counters aren't saved, since their uses and rests aren't tracked here.
    /// </summary>
    public void TakeDown(List<SkillResumeData> records)
    {
        for (int i = 0; i < skills.Count; i++)
        {
            var record = records.Need(i);
            record.button = skills.keyList[i];
            record.stock = skills.valueList[i].Stock;
            record.coolTurn = skills.valueList[i].CoolTurn;
        }
        records.EndAt(skills.Count);
    }

    public void Resume(List<SkillResumeData> resumeDatas, bool dontResetStock)
    {
        foreach (var saved in resumeDatas)
        {
            // Records are matched by button, not by position, and one whose button the character
            // no longer has is skipped.
            if (GetStatus(saved.button) is not { } skill)
                continue;
            // The rest is restored in either case; with dontResetStock the stock stays at its
            // present value.
            if (!dontResetStock)
                skill.Stock = saved.stock;
            skill.CoolTurn = saved.coolTurn;
        }
    }
}
