namespace Qov;

/// <summary>Says which stage of the action has come: keys of clips may belong to some stages only.</summary>
public sealed partial class DoChangeActionStage : InstantAction
{
    [Authored] public int actionStage;

    protected override void OnEnter()
    {
        Fighter?.SetActionStage(actionStage);
        base.OnEnter();
    }
}
