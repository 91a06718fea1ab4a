namespace Qov;

/// <summary>Plays a clip.</summary>
public partial class DoAction : InstantAction
{
    [Authored(Names = "clip")] public string animationName;
    [Authored] public bool loop;
    [Authored] public float playSpeed = 1;

    /// <summary>Seconds in which it passes into the clip.</summary>
    [Authored] public float transitionSec = 0;

    protected virtual string GetPlayAnimationName() => animationName;
    protected virtual bool IsApplyRootMotion => false;

    protected override void Enter(CharacterObject character)
    {
        if (character.ActionController is not { } controller)
            return;
        float speed = playSpeed;
        var config = character.Affect.CharacterStatusConfig;
        if (controller.CurrentActionId == GameConst.BattleStepActionName)
            speed += config.CalcConfigValue(CharacterStatusConfigType.StepActionSpeed, (int)(speed * 1000)) * 0.001f;
        if (controller.CurrentActionIsSkill)
            speed += config.CalcConfigValue(CharacterStatusConfigType.SkillActionSpeed, (int)(speed * 1000)) * 0.001f;
        if (playSpeed > 0.001f)
            speed = MathF.Max(speed, 0.001f);
        float rushSpeed = Rush.Faster(character, speed, Rush.KindOf(character));
        controller.DoAction(new(GetPlayAnimationName(), loop, MathF.Max(rushSpeed, 0), transitionSec, IsApplyRootMotion),
            MathF.Max(speed, 0));
    }
}

/// <summary>The character goes where the clip leads it.</summary>
public partial class DoActionApplyRootMotion : DoAction
{
    /// <summary>Others don't push it meanwhile.</summary>
    [Authored] public bool disableCharacterCollisionDetect = true;

    /// <summary>A blow carries it as near to its target: farther than the clip says, or less far. 0: as the clip says.</summary>
    [Authored] public float reach = 0;

    protected override bool IsApplyRootMotion => true;

    protected override void Enter(CharacterObject character)
    {
        base.Enter(character);
        if (reach > 0)
            character.ActionController?.CarryTo(reach);
        if (disableCharacterCollisionDetect)
            character.SetCharacterControllerPushDisable(CharacterControllerPushDisableReason.ActionSetState);
    }

    protected override void Exit(CharacterObject character)
    {
        if (disableCharacterCollisionDetect)
            character.ReleaseCharacterControllerPushDisable(CharacterControllerPushDisableReason.ActionSetState);
    }
}

/// <summary>A clip of which each of a person's statues has its own: "POSE", "POSE_A", "POSE_1".</summary>
public sealed partial class DoActionStatuePose : DoAction
{
    protected override string GetPlayAnimationName()
    {
        int number = (Character?.ClassificationIdValue ?? Proxy?.ClassificationIdValue ?? 0) % 100, tens = number / 10;
        string variant = (tens > 0 ? $"{tens}" : "") + (number % 10 > 4 ? "A" : "");
        return variant == "" ? animationName : $"{animationName}_{variant}";
    }
}
