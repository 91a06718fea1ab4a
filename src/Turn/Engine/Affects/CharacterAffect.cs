/*
 * Keeps the live state of one effect: whether it is at work (IsPrvs), how often it counts
 * (AmpliAffectNum), how many turns it has run and what it has absorbed. Begin resets all of this,
 * UpdateAffectCondition asks the condition anew and starts the turn count, and
 * UpdateAffectDuration ages the effect and marks it with IsDelete for the group to take out. When
 * a saved battle comes back, Resume sets the saved numbers first, and ResumeCondition later
 * restores whether it was at work without asking the condition.
 */
namespace Qov.dtbattle;

/// <summary>One effect on a character, with the turns that it lasts.</summary>
public sealed class CharacterAffect : AffectBase<CharacterAffect>
{
    /// <summary>-1 until it is at work for the first time.</summary>
    public int DurationTurns { get; set; }

    /// <summary>Ends it after so many turns; 0 or less for never.</summary>
    public int AffectDurationTurns { get; set; }

    public long reciveDamageLog { get; set; }
    public long reciveBarrierLog { get; set; }
    /// <summary>
    /// Holds from the first time at work until UpdateAffectDuration first adds a turn.
    /// </summary>
    public bool AddThisTurn => DurationTurns == 0;

    /// <summary>
    /// What is left of the barrier, never below 0: a value of 500 with 620 logged gives 0, not
    /// -120.
    /// </summary>
    public long UsableBarrierValue => Math.Max(GetGeneralValue(0) - reciveBarrierLog, 0);

    public override void Begin(in CharacterAffectParam param)
    {
        base.Begin(param);
        DurationTurns = GameConst.DTAffectDurationInitialValue;
        AffectDurationTurns = -1;
        reciveDamageLog = 0;
        reciveBarrierLog = 0;
        savedAtWork = null;
    }

    /// <summary>Asks anew whether it is at work.</summary>
    public void UpdateAffectCondition(CharacterAffectGroup group, bool isBattleLoad)
    {
        // A UsableCount of 0 is used up, whatever the condition says; a negative one passes this
        // test.
        IsPrvs = UsableCount != 0 && Holds(group, isBattleLoad);
        // Only the initial value is replaced, so an effect that pauses and comes back goes on from
        // the turns it had.
        if (IsPrvs && DurationTurns == GameConst.DTAffectDurationInitialValue)
            DurationTurns = 0;
    }

    bool Holds(CharacterAffectGroup group, bool isBattleLoad)
    {
        if (HoldsFor(group.StatueBaseParameter) is { } fits)
            return fits;
        // Cleared before the yes-or-no conditions, which return without setting it, so no count
        // from an earlier asking stays behind.
        AmpliAffectNum = 0;
        // Outside a running battle the answer is no, except while one is being loaded.
        if (group.Owner is not { } owner || (!isBattleLoad && !owner.battle.IsBattle))
            return false;

        var (battle, handle, status) = (owner.battle, owner.Handle, owner.Status);
        if (HoldsAt(status.LeftHpRate) is { } isAt)
            return isAt;
        var board = battle.Blackboard;
        var team = board.GetMyTeamList(handle);
        int value = GetGeneralValue(2);
        switch (Param.condition)
        {
            case AffectCondition.PRVS_KIVAKI: return battle.reversalManager.IsActive(handle);
            case AffectCondition.PRVS_DYING: return status.IsMoribundHp;
            case AffectCondition.PRVS_ALONE: return CountStanding(team, but: owner) == 0;
            case AffectCondition.PRVS_SP_SKILL_USE_COUNT: return status.Skills.GetStatus(DTBattleButtonType.SpSkill2) is { Stock: > 0 };
            case AffectCondition.PRVS_EVENT: return board.QuestCategoryId == value;
            // Both enemy limits include the value itself: with 2, this one holds for 0 to 2
            // standing enemies and the next for 2 or more.
            case AffectCondition.PRVS_UNDER_ENEMY: return battle.IsBattle && value >= Enemies();
            case AffectCondition.PRVS_OVER_ENEMY: return battle.IsBattle && value <= Enemies();
            case AffectCondition.PRVS_UNDER_CHAIN: return value >= board.CurrentChainNum;
            case AffectCondition.PRVS_OVER_CHAIN: return value <= board.CurrentChainNum;
            case AffectCondition.PRVS_STATE: return group.HasAffect(value);
            case AffectCondition.PRVS_USE_GORVEMNILE: return battle.timeSkipManager.IsTimeSkipTeam(handle);
            case AffectCondition.PRVS_GORVEMNILE: return battle.timeSkipManager.IsTimeSkipEnemyTeam(handle);
            case AffectCondition.PRVS_USE_ZENDRITH: return battle.timeStopManager.IsTimeStopCharacter(handle);
            case AffectCondition.PRVS_ZENDRITH: return battle.timeStopManager.IsTimeStopOtherCharacter(handle);
        }
        // These conditions count instead of answering yes or no: a team of 4 with 1 dead gives
        // PRVS_DEAD_PARTY 4 - 3 = 1. A count of 0 means not at work.
        AmpliAffectNum = Param.condition switch
        {
            AffectCondition.PRVS_MEMBER_COUNT => CountStanding(team),
            AffectCondition.PRVS_STYPE_COUNT => CountAlike(team, status.StatueType),
            AffectCondition.PRVS_DEAD_PARTY => (team?.Count ?? 0) - CountStanding(team),
            AffectCondition.PRVS_UNDER_DEFEAT_DT => board.GetPrivateCharaInfo(handle)?.killCharaNum ?? 0,
            _ => 0,
        };
        return AmpliAffectNum > 0;

        int Enemies() => CountStanding(board.GetOpposeTeamList(handle));
    }

    /// <summary>
    /// A null team counts as 0, because a comparison with a null Count is false and the loop never
    /// starts.
    /// </summary>
    static int CountStanding(List<Character>? team, Character? but = null)
    {
        int count = 0;
        for (int i = 0; i < team?.Count; i++)
            count += team[i] == but || team[i].IsDead ? 0 : 1;
        return count;
    }

    static int CountAlike(List<Character>? team, StatueType type)
    {
        int count = 0;
        for (int i = 0; i < team?.Count; i++)
            count += team[i].Status.StatueType == type ? 1 : 0;
        return count;
    }

    public void UpdateAffectDuration(int turnCount)
    {
        if (!IsPrvs || IsDelete)
            return;
        DurationTurns += turnCount;
        // With a limit of 2 the count goes from 0 to 1 to 2, and the second turn at work ends it.
        IsDelete = (AffectDurationTurns > 0 && DurationTurns >= AffectDurationTurns) || UsableCount == 0;
    }

    public override void Recover()
    {
        base.Recover();
        DurationTurns = GameConst.DTAffectDurationInitialValue;
    }

    /// <summary>
    /// A negative saved count on an effect with a limit means the full limit: -1 with a maximum of
    /// 3 gives 3, while a saved 0 stays used up.
    /// </summary>
    public void ResumeUsableCount(int usableCount) =>
        UsableCount = usableCount < 0 && Param.usableCountMax >= 0 ? Param.usableCountMax : usableCount;

    int? savedAtWork;

    internal void ResumeCondition()
    {
        if (savedAtWork is { } times)
        {
            IsPrvs = times > 0;
            // An effect that doesn't count is saved as 1 when at work, so that number must not be
            // taken for a count.
            AmpliAffectNum = IsAmpliAffect ? times : 0;
        }
        // Used once; a later call must not overwrite what a fresh asking has found.
        savedAtWork = null;
    }

    internal void Resume(CharacterAffectResumeData saved)
    {
        savedAtWork = saved.atWork;
        ResumeUsableCount(saved.usableCount);
        DurationTurns = saved.durationTurns;
        reciveDamageLog = saved.reciveDamageLog;
        reciveBarrierLog = saved.reciveBarrierLog;
    }
}
