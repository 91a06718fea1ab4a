namespace Qov;

public enum StaminaAnswer { Start, Recover, TooMuchForFull, TooMuchForRecovery }

/// <summary>Whether the player can pay a stage, and else what he is told.</summary>
public static class StaminaCheck
{
    public static StaminaAnswer Of(int current, int max, int cost, bool isUnlimited)
    {
        if (isUnlimited || current >= cost)
            return StaminaAnswer.Start;
        if (current >= max)
            return StaminaAnswer.TooMuchForFull;
        return (long)current + max >= cost ? StaminaAnswer.Recover : StaminaAnswer.TooMuchForRecovery;
    }
}
