using System.Numerics;

namespace Qov.AI;

/// <summary>When an action of a mind does its part.</summary>
public enum Work
{
    /// <summary>When its state is entered; then it is finished.</summary>
    Once,

    /// <summary>When its state is entered; it stays until an event leads away.</summary>
    Stays,

    /// <summary>When its state is entered, and in each frame from then on.</summary>
    Always,

    /// <summary>In each frame until it is finished.</summary>
    Frames,
}

/// <summary>
/// What a state of a mind does. Facts go into variables of its machine, checks send events, and some push the pad or choose a target.
/// </summary>
public abstract partial class MindAction(Work work) : StateAction, ILasting
{
    /// <summary>Its state doesn't come to an end by itself.</summary>
    public virtual bool Lasts => work is Work.Stays or Work.Always;

    protected QovAIController Mind { get; private set; } = null!;
    protected CharacterObject Character => Mind.Character;

    protected override void OnSetup() => Mind = Object.Get<QovAIController>()!;

    protected override void OnEnter()
    {
        if (work != Work.Frames)
            Do();
        if (work == Work.Once)
            Finish();
    }

    protected override void OnUpdate()
    {
        if (work is Work.Always or Work.Frames)
            Do();
    }

    protected abstract void Do();

    protected void Fire(string? happening)
    {
        if (!string.IsNullOrEmpty(happening))
            Machine.SendEvent(happening);
    }

    protected static float DistanceBetween(QovObject one, QovObject other) => Vector3.Distance(one.Position, other.Position);
}
