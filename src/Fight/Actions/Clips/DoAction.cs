namespace Qov;

/// <summary>Plays a clip.</summary>
public partial class DoAction : InstantAction
{
    [Authored, Names("clip")] public string animationName;
    [Authored] public bool loop;
    [Authored] public float playSpeed = 1;

    /// <summary>Seconds in which it passes into the clip.</summary>
    [Authored] public float transitionSec = 0;

    public virtual string GetPlayAnimationName() => animationName;
    public virtual bool IsApplyRootMotion => false;
}

/// <summary>The character goes where the clip leads it.</summary>
public partial class DoActionApplyRootMotion : DoAction
{
    /// <summary>Others don't push it meanwhile.</summary>
    [Authored] public bool disableCharacterCollisionDetect = true;

    /// <summary>A blow carries it as near to its target: farther than the clip says, or less far. 0: as the clip says.</summary>
    [Authored] public float reach = 0;

    public override bool IsApplyRootMotion => true;
}

/// <summary>A clip of which each of a person's statues has its own: "POSE", "POSE_A", "POSE_1".</summary>
public sealed partial class DoActionStatuePose : DoAction
{
    public override string GetPlayAnimationName()
    {
        int number = (Fighter?.ClassificationIdValue ?? 0) % 100, tens = number / 10;
        string variant = (tens > 0 ? $"{tens}" : "") + (number % 10 > 4 ? "A" : "");
        return variant == "" ? animationName : $"{animationName}_{variant}";
    }
}
