namespace Qov;

public enum JudgementState { Stop, Run, Pause }

public enum JudgeReason { None, KillAll, DeadChara, TimeUp }

/// <summary>One thing that can end a battle.</summary>
/// <typeparam name="TResult">What it can say; 0 is nothing yet.</typeparam>
public abstract class BaseBattleJudgeData<TResult> where TResult : struct, Enum
{
    public TResult judgeState { get; protected set; }
    public JudgeReason judgeReason { get; protected set; }
    public JudgementState state { get; protected set; }

    /// <summary>Where time decides. It runs from start to stop.</summary>
    protected virtual BattleClock? Clock => null;

    public virtual void Start()
    {
        state = JudgementState.Run;
        Clock?.Start();
    }

    public virtual void Stop()
    {
        state = JudgementState.Stop;
        Clock?.Stop();
    }

    public virtual void Pause() => state = JudgementState.Pause;
    public virtual void Resume() => state = JudgementState.Run;

    /// <summary>The battle goes on although it was over.</summary>
    public virtual void Continue()
    {
        judgeState = default;
        judgeReason = JudgeReason.None;
        state = JudgementState.Run;
    }

    /// <summary>In each frame.</summary>
    public abstract TResult Update();

    /// <summary>The battle was turned back to where it was stored.</summary>
    public virtual void BackToSaveTime() { }

    protected void Decide(TResult result, JudgeReason reason)
    {
        judgeState = result;
        judgeReason = reason;
        state = JudgementState.Stop;
    }
}

/// <summary>Asks in each frame whether the battle is over. The first that says so decides; the others aren't asked any more.</summary>
public abstract class BaseBattleJudge<TCondition, TResult> where TCondition : BaseBattleJudgeData<TResult> where TResult : struct, Enum
{
    protected List<TCondition> Conditions { get; } = [];

    public JudgementState State { get; protected set; }
    public TResult LastJudgementState { get; protected set; }
    public JudgeReason LastJudgementReason { get; protected set; }

    public virtual void Clear()
    {
        Conditions.Clear();
        Set(JudgementState.Stop);
    }

    public void Start()
    {
        Conditions.ForEach(static condition => condition.Start());
        Set(JudgementState.Run);
    }

    public void Continue()
    {
        Conditions.ForEach(static condition => condition.Continue());
        Set(JudgementState.Run);
    }

    /// <summary>What was decided can still be read.</summary>
    public void Stop()
    {
        Conditions.ForEach(static condition => condition.Stop());
        State = JudgementState.Stop;
    }

    /// <summary>Only what runs can pause, and only what pauses goes on.</summary>
    public void Pause()
    {
        if (State != JudgementState.Run)
            return;
        Conditions.ForEach(static condition => condition.Pause());
        State = JudgementState.Pause;
    }

    public void Resume()
    {
        if (State != JudgementState.Pause)
            return;
        Conditions.ForEach(static condition => condition.Resume());
        State = JudgementState.Run;
    }

    public void BackToSaveTime() => Conditions.ForEach(static condition => condition.BackToSaveTime());

    public void Update()
    {
        if (State != JudgementState.Run || PauseManager.Instance.IsPause)
            return;
        foreach (var condition in Conditions)
        {
            var result = condition.Update();
            if (EqualityComparer<TResult>.Default.Equals(result, default))
                continue;
            EndJudge(result, condition.judgeReason);
            OnDecided(condition);
            return;
        }
    }

    public void EndJudge(TResult result, JudgeReason reason)
    {
        LastJudgementState = result;
        LastJudgementReason = reason;
        State = JudgementState.Stop;
    }

    protected virtual void OnDecided(TCondition condition) { }

    protected void Set(JudgementState state)
    {
        State = state;
        LastJudgementState = default;
        LastJudgementReason = JudgeReason.None;
    }
}
