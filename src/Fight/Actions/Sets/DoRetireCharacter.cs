namespace Qov;

/// <summary>A fallen character leaves the battle: an enemy vanishes, others stay lying. Without this no battle ends.</summary>
[EndsActionSet]
public partial class DoRetireCharacter : InstantAction
{
    public virtual bool IsSkipDeadCheck => false;
}

/// <summary>A living one vanishes too.</summary>
public sealed partial class DoDisappearCharacter : DoRetireCharacter
{
    public override bool IsSkipDeadCheck => true;
}
