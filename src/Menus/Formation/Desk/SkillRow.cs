using Qov.dtbattle;
using static Qov.SkillSlotType;

namespace Qov;

/// <summary>What a member can do in a battle, a picture for each skill: his own, and those that his minds teach him.</summary>
[Authored]
public partial class SkillRow
{
    /// <summary>A place for a skill. Without one its sign says what would go there.</summary>
    [Authored]
    public partial class SkillSign
    {
        public Image icon;
        public SceneObject emptySign, lockSign;
    }

    /// <summary>As the pictures stand. The plain blow isn't among them: everybody has it.</summary>
    static readonly SkillSlotType[] slots = [Skill1, Skill2, Special1, Special2, MindSkill, MindSpecial];

    public SceneObject rootObject;

    /// <summary>Tells all about the skills.</summary>
    public BaseImgButtonCallbackEvent button;
    public List<SkillSign> signList;
    public BattleIconUIController icons;

    /// <param name="statue">Whose skills they are.</param>
    /// <param name="minds">That he carries.</param>
    /// <param name="battle">The skills differ from battle to battle.</param>
    public void Show(StatueInfo statue, IEnumerable<MindInfo> minds, BattleType battle)
    {
        var skills = SkillsOf(statue, minds, battle);
        foreach (var (sign, slot) in signList.Zip(slots))
        {
            var skill = skills.GetValueOrDefault(slot);
            sign.icon.Sprite = skill is null ? null : icons.GetIcon(PictureOf(skill, slot, battle));
            sign.icon.Object.Active = skill is not null;
            sign.emptySign.Active = skill is null;
            sign.lockSign.Active = skill is { skillLevel: 0 };
        }
    }

    public static Dictionary<SkillSlotType, SkillInfo> SkillsOf(StatueInfo statue, IEnumerable<MindInfo> minds, BattleType battle)
    {
        var skills = new Dictionary<SkillSlotType, SkillInfo>();
        var own = battle == BattleType.Battle ? statue.skillList : statue.dtSkillList;
        foreach (var (i, skill) in own.Index())
            if (skill.IsValid)
                skills[GameConst.GetSkillTypeFromSkillArray(i)] = skill;
        foreach (var taught in minds.Select(mind => mind.SkillIn(battle)))
            if (taught is { IsValid: true })
                skills[GameConst.GetSkillTypeFromMindInfo(taught)] = taught;
        return skills;
    }

    public static string PictureOf(SkillInfo skill, SkillSlotType slot, BattleType battle) => battle == BattleType.Battle
        ? SkillButtonController.IconOf(new SkillParam(skill, isAgainstPlayers: false), slot)
        : SkillSigns.Icon(dtSkillDataTable.GetSkillData(skill.skillId));
}
