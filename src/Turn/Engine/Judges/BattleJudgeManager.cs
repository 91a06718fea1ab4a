/*
 * Holds the conditions for winning and losing in two lists and turns them into one answer, which
 * BattleManager gets through Judge. Judges are registered for the stage or for an area, NextTurn
 * advances their turn counters, and the first one met decides. That decision is kept until
 * Continue, AreaClear or ClearJudge drops it. TakeDown and LoadSaveData carry the counters to and
 * from a record; loading reaches only judges that are already registered.
 */
namespace Qov.dtbattle;

/// <summary>
/// InJudge has to stay the zero value: a default JudgeInfo stands for an undecided battle in Judge
/// and ClearDecision.
/// </summary>
public enum JudgeState { InJudge, Success, Failed }

public readonly record struct JudgeInfo(JudgeState JudgeState, bool IsForceEnd, bool IsEnableReversalOverkill);

/// <summary>The counters of the judges, as they are saved with the battle.</summary>
public sealed class JudgeData
{
    /// <summary>
    /// An area's success has no counter here, because RegistAreaJudges makes turn judges for an
    /// area only as failures.
    /// </summary>
    public int stageSuccessTotalTurn { get; set; }
    public int stageFailedTotalTurn { get; set; }
    public int areaFailedTotalTurn { get; set; }
}

/// <summary>Won or lost? An answer stands until it is cleared.</summary>
public sealed class BattleJudgeManager
{
    readonly List<IBattleJudge> successJudgeList = [], failJudgeList = [];
    /// <summary>
    /// Set whenever decideJudgeInfo holds a decision, and cleared together with it; Judge relies on
    /// this when it asks the decider again.
    /// </summary>
    IBattleJudge? decideJudge;
    JudgeInfo decideJudgeInfo;

    public void RegistSuccessJudge(IBattleJudge judge, AffectType affectType) => Regist(successJudgeList, judge, affectType);
    public void RegistFailJudge(IBattleJudge judge, AffectType affectType) => Regist(failJudgeList, judge, affectType);

    static void Regist(List<IBattleJudge> list, IBattleJudge judge, AffectType affectType)
    {
        judge.affectType = affectType;
        list.Add(judge);
    }

    /// <summary>Success is asked first: when the last of both sides fall together, the battle is won.</summary>
    public JudgeInfo Judge()
    {
        var state = decideJudgeInfo.JudgeState;
        if (state == JudgeState.InJudge)
        {
            if ((decideJudge = successJudgeList.Find(static judge => judge.Judge())) is not null)
                state = JudgeState.Success;
            else if ((decideJudge = failJudgeList.Find(static judge => judge.Judge())) is not null)
                state = JudgeState.Failed;
            else
                return default;
        }
        // Only the state and its judge are kept; both flags are worked out anew at each call. If a
        // boss has fallen and a turn limit runs out during the finishing stage, the state stays
        // Success while IsForceEnd turns true, and UpdateBattleState ends the stage.
        return decideJudgeInfo = new(state, HasForceEndJudge(), decideJudge!.IsReversalOverkillJudge());
    }

    public bool HasForceEndJudge() =>
        successJudgeList.Exists(static judge => judge.IsForceEnd()) || failJudgeList.Exists(static judge => judge.IsForceEnd());

    public void NextTurn()
    {
        successJudgeList.ForEach(static judge => judge.NextTurn());
        failJudgeList.ForEach(static judge => judge.NextTurn());
    }

    public void Continue()
    {
        ClearDecision();
        // Turn judges start again only in the fail list. With a limit of 3 and an endurance of 5,
        // a battle lost on turn 3 goes on with 0 turns against the limit and 3 endured.
        successJudgeList.ForEach(static judge => judge.Continue(JudgeType.Success));
        failJudgeList.ForEach(static judge => judge.Continue(JudgeType.Failed));
    }

    /// <summary>What counts for the whole stage tells its turns again: those of the area are gone.</summary>
    public void AreaClear()
    {
        successJudgeList.RemoveAll(static judge => judge.affectType == AffectType.Area);
        failJudgeList.RemoveAll(static judge => judge.affectType == AffectType.Area);
        foreach (var judge in successJudgeList.Concat(failJudgeList).OfType<BattleJudgeCheckTurn>())
            judge.TellRest();
        ClearDecision();
    }

    public void ClearJudge()
    {
        successJudgeList.Clear();
        failJudgeList.Clear();
        ClearDecision();
    }

    void ClearDecision()
    {
        decideJudge = null;
        decideJudgeInfo = default;
    }

    public void TakeDown(JudgeData record)
    {
        record.stageSuccessTotalTurn = TurnsOf(successJudgeList, AffectType.Stage);
        record.stageFailedTotalTurn = TurnsOf(failJudgeList, AffectType.Stage);
        record.areaFailedTotalTurn = TurnsOf(failJudgeList, AffectType.Area);
    }

    static int TurnsOf(List<IBattleJudge> list, AffectType affectType)
    {
        int turns = 0;
        foreach (var judge in list)
            if (judge is BattleJudgeCheckTurn counter && counter.affectType == affectType)
                turns = counter.totalTurn;
        // Zero if no such counter is registered; of several, the last one counts.
        return turns;
    }

    public void LoadSaveData(JudgeData data)
    {
        foreach (var judge in Counters(successJudgeList, AffectType.Stage))
            judge.Load(data.stageSuccessTotalTurn);
        foreach (var judge in Counters(failJudgeList, AffectType.Stage))
            judge.Load(data.stageFailedTotalTurn);
        foreach (var judge in Counters(failJudgeList, AffectType.Area))
            judge.Load(data.areaFailedTotalTurn);
    }

    static IEnumerable<BattleJudgeCheckTurn> Counters(List<IBattleJudge> list, AffectType affectType) =>
        list.OfType<BattleJudgeCheckTurn>().Where(judge => judge.affectType == affectType);
}
