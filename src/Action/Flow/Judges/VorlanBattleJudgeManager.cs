using static Qov.VorlanBattleJudgeData;

namespace Qov;

/// <summary>Whether an area of a quest is won or lost. If both become true in one frame, it is won.</summary>
public sealed class VorlanBattleJudgeManager : BaseBattleJudge<VorlanBattleJudgeData, VorlanJudgeState>
{
    int successes;

    public override void Clear()
    {
        successes = 0;
        base.Clear();
    }

    /// <summary>What belongs to the whole stage stays.</summary>
    public void AreaClear()
    {
        successes = Conditions.Take(successes).Count(static judge => judge.judgeAffectType == JudgeAffectType.Stage);
        Conditions.RemoveAll(static judge => judge.judgeAffectType == JudgeAffectType.Area);
        Set(JudgementState.Stop);
    }

    /// <summary>Asked before all that means a defeat.</summary>
    public void AddSuccessJudgementData(VorlanBattleJudgeData judge)
    {
        if (State == JudgementState.Stop)
            Conditions.Insert(successes++, judge);
    }

    public void AddFailureJudgementData(VorlanBattleJudgeData judge)
    {
        if (State == JudgementState.Stop)
            Conditions.Add(judge);
    }

    /// <summary>The seconds that are left, for a stored battle; below 0 without a clock.</summary>
    public float RestSec
    {
        get => Conditions.OfType<VorlanBattleJudgeTimeCheck>().FirstOrDefault()?.RestSec ?? -1;
        set
        {
            if (value >= 0)
                Conditions.OfType<VorlanBattleJudgeTimeCheck>().FirstOrDefault()?.RestSec = value;
        }
    }
}
