namespace Qov;

/// <summary>A skill: its picture in battles, its name, what it does, and how long it rests.</summary>
public partial class SkillInfoUIController : Component
{
    [Authored] BaseTextBox nameText, detailText;
    [Authored] BaseTextBox? restText;
    [Authored] Image icon;
    [Authored] BattleIconUIController icons;

    public void SetSkill(SkillInfo? skill, SkillSlotType slot) => Show(skill, slot, BattleType.Battle);

    public void DtSetSkill(SkillInfo? skill, SkillSlotType slot) => Show(skill, slot, BattleType.DTBattle);

    /// <param name="skill">Without one the part is hidden.</param>
    /// <param name="slot">Which of the unit's skills it is.</param>
    /// <param name="battle">In which it looks so.</param>
    public void Show(SkillInfo? skill, SkillSlotType slot, BattleType battle)
    {
        Object.Active = skill is { IsValid: true };
        if (skill is not { IsValid: true })
            return;
        nameText.SetTextLabel(skill.Name);
        detailText.SetText(SkillTexts.About(skill));
        icon.Sprite = icons.GetIcon(SkillRow.PictureOf(skill, slot, battle));
        int rests = skill.CoolTurns;
        string label = rests == 1 ? "Skill_RestsOnce" : "Skill_Rests";
        restText?.SetText(rests > 0 ? TextManager.Instance.GetStringFormat(label, rests) : "");
    }
}
