/*
 * Holds what a character keeps between turns and links it to the battle's managers. The
 * constructor builds the status and the AI observer around the character, and StatusInitialize
 * then applies the battle's affects once. RunAi and StopAi switch who chooses his actions, which
 * the turn code reads through aiEnable and IsAutoAI. The On... methods report deaths and healing
 * to the battle log, and a death also to the reversal gauge. TakeDown and Resume are a pair that
 * writes the state to a record and reads it back.
 */
namespace Qov.dtbattle;

/// <summary>The parts of a turn; a character remembers in which it fell.</summary>
[Flags]
public enum DTBattleOnTurnMainPhaseType { None = 0, Main = 2, Sub = 4, Counter_After = 8, End = 16 }

/// <summary>What came of a turn beside its results.</summary>
[Flags]
public enum DTTurnMainUniqueAttribute { None = 0, UnitChange = 1, Calmivor = 2, TimeStop = 4 }

/// <summary>One who fights: his state, his AI, and how he spends a turn.</summary>
public sealed partial class Character
{
    internal readonly BattleManager battle;
    /// <summary>
    /// isStatusInitialize is true as long as the initialization is still to be done.
    /// </summary>
    bool aiEnable, isStatusInitialize = true;
    int buckupChargeCount = GameConst.DtCharacterChargeCountNoConfig;

    public Character(BattleManager battle, ObjectHandle handle, CharacterSetup setup)
    {
        this.battle = battle;
        // Handle and StatueId are set before Status and AiObserver are built, since both receive
        // this character and may ask for them.
        Handle = handle;
        StatueId = setup.statueInfo.statueId;
        Status = new(this);
        AiObserver = new(this, AiDataTable.GetDtBattleAiData(setup.aiId));
    }

    public ObjectHandle Handle { get; }
    public string StatueId { get; }

    /// <summary>The second figure of a pair.</summary>
    public ObjectHandle PairHandle { get; set; }
    public ObjectHandle ActionTargetHandle { get; private set; }
    /// <summary>
    /// Set by whatever brings the HP to 0, so it has a meaning only for one who has fallen.
    /// </summary>
    public DTBattleOnTurnMainPhaseType DeadTiming { get; set; }
    public CharacterStatus Status { get; }
    public CharacterAiObserver AiObserver { get; }
    public CharacterAffectGroup Affects => Status.Affects;
    public DTBattleButtonType LastBattleButtonType { get; private set; } = DTBattleButtonType.None;
    public DTTurnMainUniqueAttribute UniqueAttribute { get; private set; }

    /// <summary>The turns that he has taken.</summary>
    public int LocalTurnCount { get; private set; }

    /// <summary>The player isn't to see how long until the next big attack.</summary>
    public bool ChargeMask { get; internal set; }
    /// <summary>
    /// -1 stands for no count, as the AI isn't in charge.
    /// </summary>
    public int ChargeCount => aiEnable ? buckupChargeCount : -1;

    public TeamCharacterInfo? Member => battle.teamManager.GetTeamCharacterInfo(Handle);
    public bool IsFront => Member is { IsFront: true };
    public bool IsAssist => Member is { attribute: InTeamAttribute.Assist };
    public bool IsDead => Status.IsDead;

    /// <summary>Who fell in the finishing stage still stands there to be hit.</summary>
    public bool IsDeadForActor => IsDead && !Affects.HasAffect(GameConst.DTOverkillAffectID.hash);

    /// <summary>His AI plays him although the player would.</summary>
    public bool IsAutoAI =>
        Affects.HasBaseAffect(BaseAffectType.BASE_DT_CHANGE_AI_TABLE) || battle.timeSkipManager.IsAiCommandCharacter(Handle);

    public int CharacterSpeed => battle.reversalManager.AddSpeed(Status.Speed, Handle);

    /// <param name="isRestored">His HP are as they were stored.</param>
    public void StatusInitialize(bool isRestored)
    {
        if (!isStatusInitialize)
            return;
        isStatusInitialize = false;
        // Has to be read before UpdateAffect, which can change MaxHp. If it rises from 1000 to
        // 1200, a character at full HP starts with 1200, while a restored one keeps his stored HP.
        bool isWhole = !isRestored && Status.Hp == Status.MaxHp;
        Affects.UpdateAffect(isBattleLoad: true);
        if (isWhole) // with what only a battle adds, too
            Status.Hp = Status.MaxHp;
    }

    public void RunAi()
    {
        // Cleared only on the change from off to on; a second call leaves the AI's memory as it
        // is.
        if (!aiEnable)
            AiObserver.Clear();
        aiEnable = true;
    }

    public void StopAi() => aiEnable = false;

    public void UpdateAiTable()
    {
        // Also needed with the AI off, when an affect or a time skip makes it play in the player's
        // place.
        if (aiEnable || IsAutoAI)
            AiObserver.UpdateAITable();
    }

    public void UpdateCharacterAffect(bool updateBuff, ReadOnlySpan<AffectCondition> targetConditionList)
    {
        if (IsDead)
            return;
        Affects.UpdateAffect(isBattleLoad: false, targetConditionList);
        if (updateBuff)
            Affects.UpdateBuffState();
    }

    public int GetDefaultTableChargeCount(int addTurn) =>
        aiEnable ? AiObserver.GetChargeCountPrediction(LocalTurnCount, addTurn, out _) : -1;

    public void UpdateChargeCountEffect()
    {
        int count = GetDefaultTableChargeCount(0);
        // The prediction counts from 0 and the display from 1, so 0 is shown as 1. A negative
        // count means there is none and is passed on unchanged.
        battle.Presentation.UpdateChargeCountEffect(Handle, count >= 0 ? count + 1 : count, ChargeMask);
    }

    public void StartReversalMode()
    {
        var reversal = battle.reversalManager;
        if (!reversal.IsActive(Handle))
            return;
        // Reaches the costs that are already running; for a skill used during the reversal, Act
        // does the scaling.
        foreach (var skill in Status.Skills.All)
        {
            skill.MulCost(reversal.GetAddSkillCoolTimeRate(), ReversalManager.MaxRate);
            // Only a skill with no stock gets some; one with a single use left gets nothing.
            if (skill.Stock == 0)
                skill.AddStok(reversal.GetAddSkillStock());
        }
    }

    internal void OnDied(ObjectHandle killerHandle, SkillType skillType, SkillParameter? skillParam)
    {
        var log = battle.battleLogManager;
        log.AddLog(BattleLogType.Dead, Handle, killerHandle);
        if (Member is { teamType: TeamType.Enemy } member)
        {
            if (member.enemyInfo is { bossFlag: BoolType.True })
            {
                // Slip damage comes with SKILL_TYPE_COMBO and so counts as neither kind of boss
                // kill.
                if (skillType == SkillType.SKILL_TYPE_SPECIAL)
                    log.AddLog(BattleLogType.KillBossWithSPSkill, killerHandle, Handle);
                else if (skillType == SkillType.SKILL_TYPE_NORMAL)
                    log.AddLog(BattleLogType.KillBossWithSkill, killerHandle, Handle);
                if (battle.Blackboard.isActiveGubbubu)
                    log.AddLog(BattleLogType.KillBossWithReversal, killerHandle, Handle);
            }
            // An enemy who brings about his own end is logged as dead, but not as a kill.
            if (killerHandle != Handle)
                log.AddLog(BattleLogType.KillEnemy, killerHandle, Handle);
        }
        // Stands outside the enemy branch, so the gauge hears of deaths on both sides.
        battle.reversalManager.AddGaugeDead(Handle);
    }

    internal void OnHpRecovered(ObjectHandle sourceHandle, long recover) =>
        battle.battleLogManager.AddLog(BattleLogType.Recovery, sourceHandle, Handle, recover);
    /// <summary>
    /// The one who rises stands first and the source second, unlike in the recovery entry.
    /// </summary>
    internal void OnResurrection(ObjectHandle sourceHandle) =>
        battle.battleLogManager.AddLog(BattleLogType.Resurrection, Handle, sourceHandle);

    /// <summary>
    /// The charge count and mask have no field of their own: Resume takes them from the AI's
    /// memory.
    /// </summary>
    public void TakeDown(CharacterStatusResumeData record)
    {
        Status.TakeDown(record);
        record.localTurnCount = LocalTurnCount;
        record.aiBackup = AiObserver.AiMemory;
        record.deadPhase = DeadTiming;
    }

    /// <summary>
    /// With calmivor the turn count isn't set back, while AI memory, status and time of death are
    /// restored.
    /// </summary>
    public void Resume(CharacterStatusResumeData resumeData, bool calmivor)
    {
        if (!calmivor)
            LocalTurnCount = resumeData.localTurnCount;
        AiObserver.AiMemory = resumeData.aiBackup;
        Status.Resume(resumeData, calmivor, usedCalvorn);
        // Needs Status.Resume to have run, as IsDead comes from there. One who is dead without a
        // recorded phase is taken to have fallen at the end of a turn.
        DeadTiming = IsDead && resumeData.deadPhase == 0 ? DTBattleOnTurnMainPhaseType.End : resumeData.deadPhase;
        buckupChargeCount = resumeData.aiBackup.chargeCount;
        ChargeMask = resumeData.aiBackup.chargeMask;
        if (!IsDead)
        {
            battle.Presentation.UpdateChargeCountEffect(Handle, buckupChargeCount, ChargeMask);
            battle.Presentation.RefreshAbnormality(Handle);
        }
        // Cleared last, because Status.Resume above still needs it; the mark serves for one
        // Resume.
        usedCalvorn = false;
    }
}
