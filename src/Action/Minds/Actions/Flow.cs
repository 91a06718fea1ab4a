using System.Diagnostics;

namespace Qov.AI;

/// <summary>Has the next behaviour drawn, for the situation in "OUT_Situation".</summary>
public sealed partial class PMTopLogic() : MindAction(Work.Once)
{
    protected override void Do() => Mind.DoToplogic(Machine.Variable<LogicType>("OUT_Situation"));
}

/// <summary>The behaviour is over.</summary>
[EndsActionSet]
public sealed partial class PMThinkAgain() : MindAction(Work.Once)
{
    protected override void Do() => Mind.ThinkAgain();
}

/// <summary>Sends "RandomResult0" for the first share that is drawn, "RandomResult1" for the second, and so on.</summary>
[Sends("RandomResult0", "RandomResult1", "RandomResult2", "RandomResult3", "RandomResult4")]
public sealed partial class PMRandom() : MindAction(Work.Once)
{
    static readonly string[] results = [.. Enumerable.Range(0, 10).Select(static i => $"RandomResult{i}")];

    [Authored] public int[] Probability = [];

    protected override void Do()
    {
        int roll = Random.Shared.Range(0, 98);
        for (int i = 0; i < Math.Min(Probability.Length, results.Length); i++)
            if ((roll -= Probability[i]) < 0)
            {
                Fire(results[i]);
                return;
            }
    }
}

/// <summary>Whoever looks for a mistake stops here, with one character only.</summary>
public sealed partial class PMBreakpointTag() : MindAction(Work.Once)
{
    [Authored] public string TagName = "";

    protected override void Do()
    {
        if (Object.Name == TagName && Debugger.IsAttached)
            Debugger.Break();
    }
}

/// <summary>Compares a number with another.</summary>
public sealed partial class CheckNumber() : MindAction(Work.Once)
{
    [Authored] public Var<float> value;
    [Authored] public Var<float> than;
    [Authored(Event = true)] public string storeMore = "", storeLess = "";

    protected override void Do() => Fire(value.In(Machine) > than.In(Machine) ? storeMore : storeLess);
}

/// <summary>Goes one way or the other.</summary>
public sealed partial class CheckTruth() : MindAction(Work.Once)
{
    [Authored] public Var<bool> value;
    [Authored(Event = true)] public string storeYes = "", storeNo = "";

    protected override void Do() => Fire(value.In(Machine) ? storeYes : storeNo);
}
