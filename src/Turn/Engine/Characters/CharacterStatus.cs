/*
 * Holds what changes about one character in battle, with the rules for changing it. SetStatueInfo
 * has to run first, since Parameter is null until then and the derived values read it. MaxHp,
 * offense and the like are worked out on each read from the unit's own values and the calculated
 * effects. A skill's result goes through ApplySkillResult, which moves HP, but only
 * DeterminationOfDeath turns 0 HP into a death, and DeadEraceAllBuff does nothing before that.
 * TakeDown writes the state into a record, and Resume brings it back after a load or a rewind.
 */
namespace Qov.dtbattle;

public enum ControllerType { Player, Enemy }

/// <summary>The values that a character entered the battle with.</summary>
public readonly record struct CharacterInitialStatus(long maxHp, int offense, int defense);

/// <summary>As saved with the battle.</summary>
public sealed class CharacterStatusResumeData
{
    public int localTurnCount { get; set; }
    public long hp { get; set; }
    public List<SkillResumeData> skill { get; set; } = [];
    public List<CharacterAffectResumeData> affect { get; set; } = new(48);
    public List<CharacterAffectBuffResumeData> buff { get; set; } = new(8);
    public long attackDamageLog { get; set; }
    public long reciveDamageLog { get; set; }
    public bool confirmedDead { get; set; }

    /// <summary>The part of the turn in which he fell, while nobody has come in for him yet.</summary>
    public DTBattleOnTurnMainPhaseType deadPhase { get; set; }
    public AiInternalMemory aiBackup { get; set; }

    /// <summary>
    /// Swaps the giver of each saved buff for the handle that the function returns. The record
    /// itself is changed, so a second run would map handles that are already mapped.
    /// </summary>
    public void LoadInit(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc) =>
        buff.ForEach(saved => saved.sourceHandle = changeObjHandleFunc(saved.sourceHandle));
}

/// <summary>What changes about a character in battle: HP, skills, effects, and the values that come of them.</summary>
public sealed partial class CharacterStatus(Character owner)
{
    /// <summary>The last blow, for the news of a death.</summary>
    SkillResultInfo lastBlow;

    /// <summary>
    /// Written through the Hp setter, which keeps it between 0 and MaxHp; only Resume writes it
    /// directly.
    /// </summary>
    long hp;

    BattleManager Battle => owner.battle;

    /// <summary>
    /// Scales healing and regeneration by the current turn, and is worked out anew on each read.
    /// </summary>
    float Freshness => DamageRules.Freshness(Battle.actionGaugeManager.CurrentTurn);

    public CharacterParameter Parameter { get; private set; } = null!;
    public CharacterInitialStatus InitialStatus { get; private set; }
    public SkillStatusTable Skills { get; } = new();
    public CharacterAffectGroup Affects { get; } = new();
    public ControllerType ControllerType { get; private set; }

    /// <summary>A death counts only once it has been settled: until then something may still revive.</summary>
    public bool confirmedDead { get; private set; }
    /// <summary>
    /// Both parts are needed: at 0 HP before the death is settled he is not dead yet, and neither
    /// is a settled one whose HP is above 0 again.
    /// </summary>
    public bool IsDead => confirmedDead && Hp < 1;
    public bool IsSpecialRetire { get; set; }

    /// <summary>Damage dealt and taken while an effect waits for it.</summary>
    public long attackDamageLog { get; private set; }
    public long reciveDamageLog { get; private set; }

    /// <summary>
    /// The limits work on writing, not on reading. If MaxHp drops from 1000 to 800, an HP of 900
    /// stays until the next write; LeftHpRate caps the share at 1 meanwhile.
    /// </summary>
    public long Hp { get => hp; set => hp = Math.Min(MaxHp, Math.Max(value, 0)); }
    public int Sp { get; set => field = Math.Clamp(value, 0, MaxSp); }
    public int MaxSp => Parameter.MaxSp;

    /// <summary>Nothing changes the HP of a raid's boss: all who fight it share them.</summary>
    public long MaxHp
    {
        get
        {
            // A boss outside a raid, and everybody else in one, has effects worked into his MaxHp.
            bool isShared = Battle.BattleMode == BattleMode.Raid && Parameter.IsBoss;
            return Math.Max(isShared ? Parameter.MaxHp : Affected(DTCharacterStatusConfigType.HpPower, (int)Parameter.MaxHp), 0);
        }
    }

    public int Offense => Math.Max(Affected(DTCharacterStatusConfigType.OffensePower, Parameter.Statue.atk), 0);
    public int Defense => Math.Max(Affected(DTCharacterStatusConfigType.DefensePower, Parameter.Statue.def), 0);
    public int Speed => Math.Max(Affected(DTCharacterStatusConfigType.SpeedPower, Parameter.Statue.speed), 0);
    public int HitRate => Accuracy(DTAccuracyCalcConfigType.Hit, Parameter.Statue.hitrate);
    public int Evasion => Accuracy(DTAccuracyCalcConfigType.Evasion, Parameter.Statue.evasion);

    public int CriticalRate
    {
        get
        {
            int own = Parameter.Statue.criticalRate;
            return Math.Max(own + Affects.DamageCalcConfig.CalcConfigValue(DTDamageCalcConfigType.CriticalProbability, own), 0);
        }
    }

    /// <summary>
    /// An effect can replace the unit's own type, and affinity, type-bound damage effects and buffs
    /// then all go by the new one.
    /// </summary>
    public StatueType StatueType => Affects.GetAffectedStatueType() ?? Parameter.Statue.statueType;

    int Affected(DTCharacterStatusConfigType type, int value)
    {
        // The two steps build on each other. If the assists add 100 to 1000 and the effects then
        // give a fifth of what they are passed, the result is 1100 + 220 = 1320, not 1300.
        value += Affects.AssistStatueBonusConfig.CalcConfigValue(type, value);
        return value + Affects.CharacterStatusConfig.CalcConfigValue(type, value);
    }

    /// <summary>
    /// Hit and evasion get no bonus from the assists, and do not go below 0.
    /// </summary>
    int Accuracy(DTAccuracyCalcConfigType type, int value) => Math.Max(value + Affects.AccuracyCalcConfig.CalcConfigValue(type, value), 0);

    /// <summary>
    /// The check of MaxHp keeps the division from meeting a 0.
    /// </summary>
    public float LeftHpRate => MaxHp < 1 ? 0 : Math.Clamp((float)Hp / MaxHp, 0, 1);
    public int LeftHpPercentage => MagLeftHpRate(100);
    public int LeftHpPermyriad => MagLeftHpRate(10000);
    /// <summary>
    /// At half HP this gives 50 for 100 and 5000 for 10000.
    /// </summary>
    public int MagLeftHpRate(int mag) => AffectFixAndRateConfigInfo.Round(LeftHpRate * mag);
    /// <summary>
    /// The threshold itself still counts as moribund, and so does 0 HP.
    /// </summary>
    public bool IsMoribundHp => LeftHpRate <= GameConst.MoribundHpRateThreshold;

    /// <summary>The share acts on the size of the resistance, so that it also lessens a weakness.</summary>
    public int GetResistanceValue(DTBuffResistCategory category)
    {
        int value = Parameter.Statue.stEffRateInfo is not { } rates ? 0 : category switch
        {
            DTBuffResistCategory.RUZEL => rates.ruzelAttack,
            DTBuffResistCategory.BIND => rates.bind,
            DTBuffResistCategory.ATKDOWN => rates.atkDown,
            DTBuffResistCategory.DEFDOWN => rates.defDown,
            DTBuffResistCategory.HITDOWN => rates.hitDown,
            DTBuffResistCategory.AVODOWN => rates.avoDown,
            DTBuffResistCategory.CTDOWN => rates.ctDown,
            DTBuffResistCategory.SPDDOWN => rates.spdDown,
            DTBuffResistCategory.SRIP => rates.sripDamage,
            DTBuffResistCategory.STUN => rates.stun,
            DTBuffResistCategory.VAMPIRE => rates.vampireAttack,
            DTBuffResistCategory.MIND => rates.mindAttack,
            DTBuffResistCategory.AGING => rates.aging,
            DTBuffResistCategory.NODEF => rates.nodef,
            DTBuffResistCategory.CHANGESTYPE => rates.changeSType,
            _ => 0,
        };
        // The effect works on the size and is then added. If it gives half of what it is passed, a
        // resistance of 20 becomes 30 and a weakness of -20 becomes -10. A category that the enum
        // does not know gives 0, whatever the effects say.
        return EnumUtil.IsMember<DTBuffResistCategory>((int)category)
            ? value + Affects.BuffResistCategoryConfig.CalcConfigValue(category, Math.Abs(value)) : 0;
    }

    public void SetStatueInfo(CharacterSetup setup)
    {
        var minds = setup.equipMindList;
        Skills.SetStatueInfo(setup.statueInfo, minds);
        Parameter = new(setup.statueInfo, setup.maxHp);
        var bonus = AssistStatueAddParamCalculator.DTCalcAddParam(setup.assistStatueList, setup.statueInfo.statueType, Battle.DamageParam);
        // Gives the effects their owner, the unit's values and the bonuses before the first
        // ability is added.
        Affects.Setup(owner, setup.statueInfo, bonus, setup.correctionParameter);

        foreach (var ability in setup.statueInfo.dtAbilityList)
            Affects.AddAffect(ability, AffectSourceType.Statue, false);
        Affects.AddAffect(setup.leaderAbilityInfo, AffectSourceType.Leader, false);
        foreach (var mind in minds)
        {
            Affects.AddAffect(mind.dtAbilityInfo, AffectSourceType.Mind, false);
            // Only a mind of the GoldenFrame kind brings this second ability, and the third below
            // counts only in PVP.
            if (GameConst.GetMindSeqType(mind.seq) == MindSeqType.GoldenFrame)
                Affects.AddAffect(mind.dtTokkouInfo, AffectSourceType.MindTokko, false);
            if (Battle.BattleMode == BattleMode.PVP)
                Affects.AddAffect(mind.dtPvpAbilityInfo, AffectSourceType.MindPvP, false);
        }
        foreach (var ability in AssistStatueAddParamCalculator.ActiveAbilities(setup.assistStatueList))
            Affects.AddAffect(ability, AffectSourceType.AssistAbility, false);
        // Runs with only the abilities added above in place; those of support, tarot and raid
        // follow after it. Moving an ability across this line changes whether the restriction
        // meets it.
        Affects.Restriction();
        Affects.AddAffect(setup.supportLeaderAbilityInfo, AffectSourceType.Support, false);
        Affects.AddAffect(setup.tarotAbilityInfo, AffectSourceType.Tarot, false);
        foreach (var ability in setup.sallyAbilityInfoList)
            Affects.AddAffect(ability, AffectSourceType.Raid, false);
        ControllerType = Battle.teamManager.GetTeamType(owner.Handle) == TeamType.Player ? ControllerType.Player : ControllerType.Enemy;
        // Has to come before HP is filled and the initial values are taken, because those are read
        // from the calculated effects.
        Affects.CalcAffect();

        // The effects' values are summed and given to the gauge tenfold: 20 and 30 add 500.
        int start = Affects.GetBaseAffectList(BaseAffectType.BASE_DT_KIVSTC_CHAGE).Sum(static affect => affect.GetGeneralValue(0));
        if (start > 0)
            Battle.reversalManager.AddGaugePower(start * 10, owner.Handle);
        // The HP brought along counts only for a boss and only from 1 upwards; the default of -1
        // leads to full HP.
        Hp = setup.currentHp >= 1 && Parameter.IsBoss ? setup.currentHp : MaxHp;
        Sp = MaxSp;
        // None of these falls below 1, so a ratio taken against them cannot divide by 0.
        InitialStatus = new(Math.Max(MaxHp, 1), Math.Max(Offense, 1), Math.Max(Defense, 1));
    }

    /// <summary>The effect that the stage has on everybody takes the place of the last one.</summary>
    public void ApplyVorlanEffect(AbilityInfo? ability)
    {
        Affects.DeleteAffectBySource(AffectSourceType.Vorlan);
        Affects.AddAffect(ability, AffectSourceType.Vorlan, false);
        // The new effect shows in the values only after this. HP is not rewritten, so a higher
        // MaxHp leaves it where it was.
        Affects.CalcAffect();
    }

    /// <param name="forceExecute">Nothing saves the target.</param>
    /// <param name="isUnitChanging">He is on his way out and leaves alive.</param>
    public void ApplySkillResult(in SkillResultInfo result, bool forceExecute = false, bool isUnitChanging = false)
    {
        long change = result.hpDamageTotal;
        // Logged before the check for death, so a blow against somebody already dead still appears
        // in the log, though it changes nothing else.
        if (change >= 1)
            Battle.battleLogManager.AddLog(BattleLogType.Damage, owner.Handle, result.sourceHandle, change);
        bool revives = result.Has(DTDamageAttribute.Resurrection);
        if (IsDead && !revives)
            return;
        if (change >= 1)
        {
            AddReciveDamageLog(change);
            Hp -= change;
            // Only damage is remembered, not healing. DeterminationOfDeath later names this blow's
            // source and skill as the cause.
            lastBlow = result;
        }
        else if (change < 0)
        {
            // The owner hears of the resurrection before HP rises.
            if (revives)
                owner.OnResurrection(result.sourceHandle);
            RecoverHp(result.sourceHandle, change);
        }
        if (Hp > 0 || forceExecute)
            return;
        // This rescue uses up one of the effect's uses. The two further down set HP to 1 without
        // spending anything, and forceExecute passes over all three.
        if (Affects.HasBaseAffect(BaseAffectType.BASE_DT_HP1))
        {
            Hp = 1;
            Affects.ReduceBaseAffectUsableCount(BaseAffectType.BASE_DT_HP1);
        }
        // A tutorial lets him fall only as it teaches.
        bool isLocked = Affects.HasBaseAffect(BaseAffectType.BASE_DT_SYS_TUTORIAL_FINISHLOCK)
            && !Battle.reversalManager.IsActive() && result.skillType != SkillType.SKILL_TYPE_SPECIAL;
        if (isUnitChanging || isLocked)
            Hp = 1;
    }

    void RecoverHp(ObjectHandle sourceHandle, long recover)
    {
        // The amount is below 0, so subtracting it heals: 200 - (-300) is 500. HP stops at MaxHp,
        // but the owner is told the whole amount.
        Hp -= recover;
        owner.OnHpRecovered(sourceHandle, recover);
    }

    public void DirectHpRecover(ObjectHandle sourceHandle, long healPoint)
    {
        // Takes healing only, as a negative amount; damage, 0 and the dead are ignored.
        if (healPoint < 0 && !IsDead)
            RecoverHp(sourceHandle, healPoint);
    }

    void AddReciveDamageLog(long damage)
    {
        bool isAwaited = Affects.HasBaseAffect(BaseAffectType.BASE_DT_DMGED_BUF)
            || Affects.HasBaseAffect(BaseAffectType.BASE_DT_DMGED_BUF_TEAM_ALL)
            || Affects.HasBaseAffect(BaseAffectType.BASE_DT_DMGED_BUF_ENEMY_ALL);
        // The character's own total grows only while one of the three effects is there, and by the
        // full damage, even where less HP was left. Below, the effects get the damage separately
        // for each type.
        if (isAwaited)
            reciveDamageLog += damage;
        Affects.AddReciveDamageLog(BaseAffectType.BASE_DT_DMGED_BUF, damage);
        Affects.AddReciveDamageLog(BaseAffectType.BASE_DT_DMGED_BUF_TEAM_ALL, damage);
        Affects.AddReciveDamageLog(BaseAffectType.BASE_DT_DMGED_BUF_ENEMY_ALL, damage);
    }

    public void AddAtackDamgeLog(long damage)
    {
        // Damage dealt is counted only while this effect waits for it; amounts of 0 or less are
        // ignored.
        if (damage > 0 && Affects.HasBaseAffect(BaseAffectType.BASE_DT_ADDDMG_BUF))
            attackDamageLog += damage;
    }

    public void ClearAttackDamageLog() => attackDamageLog = 0;
    public void ClearReciveDamageLog() => reciveDamageLog = 0;

    /// <summary>
    /// Runs what hurts or heals over time. The callback gets who runs it and whose it is, each amount (damage above 0), its buff and who
    /// gave it.
    /// </summary>
    public void ExecuteHpBuff(BaseAffectType type, Character actor, Action<Character, Character, long, HashString, ObjectHandle> callback)
    {
        if (!Affects.HasBaseAffect(type))
            return;
        foreach (var (buffId, source, rate, resisted, _) in Affects.GetBaseAffectParameterList(type))
        {
            // HP is not changed here: the amount goes to the callback, and HP is read anew for the
            // next entry. RATE_RVVL brings HP to a part of MaxHp: at 200 HP and a part of 500 the
            // amount is -300, which heals; above that part it becomes damage.
            long amount = type switch
            {
                BaseAffectType.BASE_DT_RATE_RVVL => Hp - AffectFixAndRateConfigInfo.Part(MaxHp, rate),
                BaseAffectType.BASE_DT_REGEN_RATE => -AffectFixAndRateConfigInfo.Part(MaxHp, rate),
                BaseAffectType.BASE_DT_REGEN_FIX => -rate,
                BaseAffectType.BASE_DT_SLIP_RATE => AffectFixAndRateConfigInfo.Part(MaxHp, rate),
                BaseAffectType.BASE_DT_SLIP_FIX or BaseAffectType.BASE_DT_SLIP_DAM_CON => rate,
                BaseAffectType.BASE_DT_SLIP_RATE_CURRENT => OfCurrentHp(rate, EnumUtil.Parse<DTBuffResistCategory>(resisted)),
                _ => 0,
            };
            // Only regeneration changes with the turn; damage over time and RATE_RVVL do not.
            if (type is BaseAffectType.BASE_DT_REGEN_RATE or BaseAffectType.BASE_DT_REGEN_FIX)
                amount = (long)(amount * Freshness);
            // The amount is already fixed by the HP and MaxHp from before the buffs go.
            if (type == BaseAffectType.BASE_DT_RATE_RVVL)
                Affects.EraceAllBuff();
            callback(actor, owner, amount, buffId, source);
        }
        // Counts as one use for the type, however many entries have run.
        Affects.ReduceBaseAffectUsableCount(type);

        long OfCurrentHp(int rate, DTBuffResistCategory resisted)
        {
            // The resistance is a percentage of the rate, and the rate is in thousandths: 100 with
            // a resistance of 30 leaves 70, which takes 140 from 2000 HP. Even full resistance
            // lets 1 through.
            float left = rate + GetResistanceValue(resisted) * -0.01f * rate;
            return Math.Max((long)(left * Hp * 0.001f), 1);
        }
    }

    public void DeterminationOfDeath()
    {
        // A death already settled is not reported again.
        if (Hp > 0 || confirmedDead)
            return;
        // Without a blow from a valid source and a skill there is nobody to name, so the death is
        // only logged.
        if (lastBlow.sourceHandle.Valid && lastBlow.skillType != SkillType.NONE)
            owner.OnDied(lastBlow.sourceHandle, lastBlow.skillType, lastBlow.skillParam);
        else
            Battle.battleLogManager.AddLog(BattleLogType.Dead, owner.Handle, default, 0);
        // Set last, so IsDead is still false while the owner handles OnDied.
        confirmedDead = true;
    }

    public void DeadEraceAllBuff(bool overkill)
    {
        if (!IsDead)
            return;
        if (overkill)
            Affects.EraceBuffOverKill();
        else
            Affects.EraceAllBuff();
    }

    /// <summary>As good as new, for a battle that goes on after a defeat.</summary>
    public void Recover()
    {
        Affects.EraceAllBuff();
        Affects.Recover();
        // The effects are renewed before HP is filled, because MaxHp is read from them.
        Affects.UpdateAffect(isBattleLoad: false);
        Hp = MaxHp;
        Sp = MaxSp;
        IsSpecialRetire = false;
        confirmedDead = false;
        // Otherwise a later death without a new blow would be put down to the old one.
        lastBlow = default;
        foreach (var skill in Skills.All)
            skill.Recover();
    }

    public void OnTurnBegin()
    {
        Affects.OnTurnBegin();
        if (!Affects.HasBaseAffect(BaseAffectType.BASE_DT_CLTURN_CON))
            return;
        bool isThisTurn = Affects.IsBaseAffectThisTurn(BaseAffectType.BASE_DT_CLTURN_CON);
        // The index is the skill type itself, and 0 is passed over. The flag is read once, so all
        // types are treated alike.
        for (int type = 1; type < Affects.SkillTypeCoolTurnConfig.Length; type++)
            Skills.ApplyAffectCoolTurnDecreaseValue((SkillType)type, Affects.SkillTypeCoolTurnConfig[type], isThisTurn);
    }

    public void OnTurnEnd()
    {
        // The skills are updated while the reductions applied at the start of the turn still hold.
        // These are dropped afterwards, and the effects end their turn last.
        Skills.Update();
        foreach (var skill in Skills.All)
            skill.ResetAffectCoolTurnDecreaseValue();
        Affects.OnTurnEnd();
    }

    /// <param name="requestAI">The AI asks, which may do what the player may not.</param>
    public bool CanUseSkill(ObjectHandle ownerHandle, DTBattleButtonType button, bool requestAI)
    {
        if (button == DTBattleButtonType.Cancel)
            return true;
        if (Affects.HasBaseAffect(BaseAffectType.BASE_DT_NOATK))
            return false;
        var stop = Battle.timeStopManager;
        var skip = Battle.timeSkipManager;
        // A button without a skill can only be a unit change, and that needs time to be neither
        // stopped nor skipped.
        if (Skills.GetStatus(button) is not { BaseParam: var skill } status)
            return button == DTBattleButtonType.UnitChange && !stop.TimeStopRunning && !skip.TimeSkipRunning;
        if (stop.TimeStopRunning && !WorksInStoppedTime())
            return false;
        if (skip.TimeSkipTurnRunning && !WorksInSkippedTime())
            return false;
        // An assist depends on the one who calls it. This holds for the AI too, whereas the check
        // on this character's own table below stops only the player.
        if (button == DTBattleButtonType.Assist && Battle.GetCharacter(ownerHandle) is { } caller && IsRemote(caller.Affects))
            return false;
        return (requestAI || !IsRemote(Affects)) && status.CanUseSkill;

        // The others can only stop time themselves.
        bool WorksInStoppedTime() => stop.IsTimeStopCharacter(ownerHandle)
            ? skill.dtSkillData is { useZendrith: not 0 }
            : skill.IsProcessType(DTSkillProcessType.WORLD);

        // Nobody changes units in a skipped turn. Otherwise only the team whose time is skipped is
        // held back, unless the AI asks or the skill has useGorv set.
        bool WorksInSkippedTime() => button != DTBattleButtonType.UnitChange
            && (!skip.IsTimeSkipEnemyTeam(ownerHandle) || requestAI || skill.dtSkillData is { useGorv: not 0 });

        // He acts by a table that an effect has put upon him.
        static bool IsRemote(CharacterAffectGroup affects) => affects.HasBaseAffect(BaseAffectType.BASE_DT_CHANGE_AI_TABLE);
    }

    public void TakeDown(CharacterStatusResumeData record)
    {
        // The turn count, death phase and AI memory of the record are not touched here.
        record.hp = Hp;
        Skills.TakeDown(record.skill);
        Affects.TakeDown(record.affect);
        Affects.TakeDown(record.buff);
        record.attackDamageLog = attackDamageLog;
        record.reciveDamageLog = reciveDamageLog;
        record.confirmedDead = confirmedDead;
    }

    /// <param name="calmivor">A rewind: only the one who turned time back gets his HP back with it, and keeps his stock of skills.</param>
    public void Resume(CharacterStatusResumeData saved, bool calmivor, bool usedCalvorn)
    {
        // The stock is kept only if this is a rewind and this character caused it; a plain load
        // resets it.
        Skills.Resume(saved.skill, dontResetStock: calmivor && usedCalvorn);
        Affects.ResumeAffect(saved.affect, calmivor);
        Affects.ResumeBuff(saved.buff, saved.affect);
        // Comes after both affects and buffs are back, so that the values include them.
        Affects.CalcAffect();
        // After a rewind the others keep their present HP and confirmedDead, so somebody who has
        // died since stays dead. The Hp setter would cut a saved 900 down to 800 if MaxHp read 800
        // at this moment.
        if (!calmivor || usedCalvorn)
        {
            hp = saved.hp; // as they were: not all that adds to the whole is at work yet
            confirmedDead = saved.confirmedDead;
        }
        // The damage logs come back in every case, also for those whose HP a rewind leaves alone.
        attackDamageLog = saved.attackDamageLog;
        reciveDamageLog = saved.reciveDamageLog;
    }
}
