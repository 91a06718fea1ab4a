namespace Qov;

/// <summary>Which of its special skill's scenes is shown.</summary>
public sealed partial class DoChangeSpSkillVariation : InstantAction
{
    [Authored] public int spSkillVariation;
}
