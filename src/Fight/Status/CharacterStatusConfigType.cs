namespace Qov;

/// <summary>Values of a character that effects change in the action battle.</summary>
public enum CharacterStatusConfigType
{
    HpPower, OffensePower, DefensePower, KivCharge = 4, MoveSpeed = 6, ComboGaugeRate, StepRange,
    StepActionSpeed, KivakiSpeedUp, SkillActionSpeed
}
