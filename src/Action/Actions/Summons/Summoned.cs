namespace Qov;

/// <summary>Somebody who was called stays for so long.</summary>
public sealed partial class DoSetSkillCharacterAutoDisappear : InstantAction<CharacterObject>
{
    /// <summary>Seconds, if the skill that called is of the first level.</summary>
    [Authored] public float disappearTimeLeft = 0;

    /// <summary>If it is of the last; below 0 its level doesn't matter.</summary>
    [Authored] public float disappearTimeLeftLvMax = -1;

    protected override void Enter(CharacterObject character)
    {
        float seconds = disappearTimeLeft;
        if (disappearTimeLeftLvMax >= 0 && BattleUtility.GetSkillCharacterParent(character) is { Status: { } status } parent
            && parent.GetCurrentActionSkillSlot(out var slot))
            seconds = SecondsAt(status.GetSkillLevel(slot));
        character.StartSkillCharacterAutoDisappearCountDown(seconds);
    }

    float SecondsAt(int level)
    {
        float share = (level - GameConst.SkillLevelMin) / (float)(GameConst.SkillLevelMax - GameConst.SkillLevelMin);
        return float.Lerp(disappearTimeLeft, disappearTimeLeftLvMax, Math.Clamp(share, 0, 1));
    }
}
