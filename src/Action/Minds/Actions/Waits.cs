namespace Qov.AI;

/// <summary>Counts the seconds that have passed for its character since its state began.</summary>
public abstract partial class MindWait() : MindAction(Work.Frames)
{
    [Authored(Event = true)] public string storeEvent = "";

    float waited;

    protected override void OnEnter()
    {
        waited = 0;
        base.OnEnter();
    }

    protected override void Do()
    {
        if (Character.Status?.IsTimeStop() == true || PauseManager.Instance.IsPause || StandsStill)
            return;
        waited += Clock.Delta;
        if (IsOver(waited))
            Fire(storeEvent);
    }

    protected virtual bool StandsStill => false;

    protected abstract bool IsOver(float seconds);
}

/// <summary>Waits so many seconds. They stand still while the character does.</summary>
public sealed partial class PMWaitTime : MindWait
{
    [Authored] public Var<float> WaitTime = 1;

    protected override bool StandsStill => Character.ActionController?.ActionPause == true;

    protected override bool IsOver(float seconds)
    {
        if (seconds <= WaitTime.In(Machine))
            return false;
        Finish();
        return true;
    }
}

/// <summary>Waits as long as chance will have it.</summary>
public sealed partial class PMWaitTimeRandom : MindWait
{
    [Authored] public Var<float> WaitTimeMin = 1, WaitTimeMax = 1;

    float length;

    public override bool Lasts => true;

    protected override void OnEnter()
    {
        length = float.Lerp(WaitTimeMin.In(Machine), WaitTimeMax.In(Machine), (float)Random.Shared.NextDouble());
        base.OnEnter();
    }

    protected override bool IsOver(float seconds) => seconds > length;
}

/// <summary>Until the character begins another clip.</summary>
public sealed partial class PMWaitAnimChange() : MindAction(Work.Frames)
{
    protected override void Do()
    {
        if (Mind.IsAnimationChanged)
            Finish();
    }
}

/// <summary>Until the player has left the pad alone for long enough.</summary>
public sealed partial class PMCheckInvalidTime() : MindAction(Work.Frames)
{
    protected override void Do()
    {
        if (Mind.InvalidCount == 0)
            Finish();
    }
}

/// <summary>Until nothing pauses the game.</summary>
public sealed partial class PMCheckPuase() : MindAction(Work.Frames)
{
    protected override void Do()
    {
        if (!PauseManager.Instance.IsPause)
            Finish();
    }
}
