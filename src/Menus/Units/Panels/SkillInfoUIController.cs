namespace Qov;

/// <summary>A skill: its name, what it does, and how long it rests.</summary>
public partial class SkillInfoUIController : Component
{
    [Authored] BaseTextBox nameText, detailText;
    [Authored] BaseTextBox? slotText, restText;

    public void SetSkill(SkillInfo? skill, SkillSlotType slot) => DtSetSkill(skill, slot);

    /// <param name="skill">Without one the part is hidden.</param>
    /// <param name="slot">Which of the unit's skills it is.</param>
    public void DtSetSkill(SkillInfo? skill, SkillSlotType slot)
    {
        Object.Active = skill is { IsValid: true };
        if (skill is not { IsValid: true })
            return;
        nameText.SetTextLabel(skill.Name);
        detailText.SetText(SkillTexts.About(skill));
        slotText?.SetTextLabel($"Skill_Slot_{slot}");
        int rests = skill.CoolTurns;
        string label = rests == 1 ? "Skill_RestsOnce" : "Skill_Rests";
        restText?.SetText(rests > 0 ? TextManager.Instance.GetStringFormat(label, rests) : "");
    }
}
