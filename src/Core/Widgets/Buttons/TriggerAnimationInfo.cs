namespace GwSystem.GwUI;

/// <summary>A trigger that a click fires.</summary>
[Authored]
public partial class TriggerAnimationInfo
{
    public string animationStateName = "";
}
