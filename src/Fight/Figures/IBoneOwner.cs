namespace Qov;

/// <summary>An object with a figure, on whose bones things can hang.</summary>
public interface IBoneOwner
{
    CharacterBoneTransformTable BoneTable { get; }
}
