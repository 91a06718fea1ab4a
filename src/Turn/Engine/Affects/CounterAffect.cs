namespace Qov.dtbattle;

/// <summary>How somebody answers who attacks him.</summary>
/// <param name="Chance">In thousandths.</param>
/// <param name="Skill">The hash of the skill that he answers with.</param>
/// <param name="SkillClass">What he answers: a class of skills, or the hash of a list of them.</param>
/// <param name="Rank">So many ten-thousandths of the attack's strength; below 1 his skill has its own.</param>
/// <param name="Taunt">How much he draws attacks to himself, as a weight.</param>
public readonly record struct CounterAffect(int Chance, int Skill, int SkillClass, int Rank, int Taunt)
{
    public bool Answers(int skillClass) => dtSkillDataTable.GetCounterData(SkillClass) is { } listed
        ? listed.paramList.Contains(skillClass) : skillClass == SkillClass;
}
