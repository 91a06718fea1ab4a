namespace Qov.AI;

/// <summary>Waits so many seconds. They stand still while the character does.</summary>
public sealed partial class PMWaitTime() : MindAction(Work.Frames)
{
    [Authored] public Var<float> WaitTime = 1;
    [Authored(Event = true)] public string storeEvent = "";

    float waited;

    protected override void OnEnter()
    {
        waited = 0;
        base.OnEnter();
    }

    protected override void Do()
    {
        if (Character.Status?.IsTimeStop() == true || PauseManager.Instance.IsPause || Character.ActionController?.ActionPause == true)
            return;
        waited += Clock.Delta;
        if (waited <= WaitTime.In(Machine))
            return;
        Fire(storeEvent);
        Finish();
    }
}

/// <summary>Waits as long as chance will have it.</summary>
public sealed partial class PMWaitTimeRandom() : MindAction(Work.Frames)
{
    [Authored] public Var<float> WaitTimeMin = 1, WaitTimeMax = 1;
    [Authored(Event = true)] public string storeEvent = "";

    float left;

    public override bool Lasts => true;

    protected override void OnEnter()
    {
        left = float.Lerp(WaitTimeMin.In(Machine), WaitTimeMax.In(Machine), (float)Random.Shared.NextDouble());
        base.OnEnter();
    }

    protected override void Do()
    {
        if (Character.Status?.IsTimeStop() == true || PauseManager.Instance.IsPause)
            return;
        left -= Clock.Delta;
        if (left < 0)
            Fire(storeEvent);
    }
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
