/*
 * Holds a character's skills in one array indexed by slot, and lets the rest of the battle ask
 * about and change them by slot. SetStatueInfo fills it through InitializeSkills for a main
 * character only; the figure beside it reads the same array once ShareLifeWith has handed it over.
 * CanUseSkill decides whether a skill may begin, PaySkillCost then starts its rest and takes a
 * use, and Step lets the rest go on.
 */
using static Qov.KivakiAffectType;

namespace Qov;

public sealed partial class CharacterStatus
{
    /// <summary>
    /// ShareLifeWith gives the pair this very array, so change its elements and don't assign a new
    /// array, or the two would drift apart.
    /// </summary>
    public SkillParam[] skill { get; private set; } = [.. Enumerable.Range(0, (int)SkillSlotType.Count)
        .Select(static _ => new SkillParam())];

    /// <summary>
    /// Order matters where two skills claim one slot: a valid skill from mindList replaces the
    /// statue's own, and the assist skill is set last.
    /// </summary>
    void InitializeSkills(CharacterEntry entry)
    {
        for (int i = 0; i < statue.skillList.Count; i++)
            SetSkill(GameConst.GetSkillTypeFromSkillArray(i), statue.skillList[i]);
        foreach (var mind in entry.mindList)
            if (mind.skillInfo is { IsValid: true } taught)
            {
                taught.SetupFromSkillData();
                SetSkill(GameConst.GetSkillTypeFromMindInfo(taught), taught);
            }
        if (statue.assistSkillInfo is { } assists)
            SetSkill(SkillSlotType.Assist, assists);
    }

    /// <summary>Puts a skill into a slot; an empty record leaves the slot empty.</summary>
    public void SetSkill(SkillSlotType slot, SkillInfo info) =>
        skill[(int)slot] = info.IsValid ? new(info, BattleManager.Instance.vsMode) : new();

    /// <summary>
    /// A slot outside 0 to Count - 1 yields the shared empty record instead of throwing. SetSkill
    /// indexes the array itself and needs a slot in range.
    /// </summary>
    SkillParam this[SkillSlotType slot] => slot is >= 0 and < SkillSlotType.Count ? skill[(int)slot] : empty;

    static readonly SkillParam empty = new();

    public int GetSkillId(SkillSlotType slot) => this[slot].skillId;
    public HashString GetSkillIdHash(SkillSlotType slot) => this[slot].skillIdHash;
    public string GetSkillName(SkillSlotType slot) => this[slot].skillName;
    public int GetSkillLevel(SkillSlotType slot) => this[slot].skillLevel;
    public SkillButtonType GetSkillButtonType(SkillSlotType slot) => this[slot].skillButtonType;
    public float GetSkillRange(SkillSlotType slot) => this[slot].range;
    public int GetSkillOffensePowerRate(SkillSlotType slot) => this[slot].powerRate;
    public int GetSkillParameter(SkillSlotType slot, SkillParamIndex index) => this[slot].GetParameter(index);

    /// <summary>
    /// The lowest matching slot wins. InvalidSkillId ends the loop before its first pass; on
    /// failure slot is Attack, so only the return value tells whether something was found.
    /// </summary>
    public bool SearchGetSkillSlotBySkillId(int skillId, out SkillSlotType slot)
    {
        for (int i = 0; i < skill.Length && skillId != GameConst.InvalidSkillId; i++)
            if (skill[i].skillId == skillId)
            {
                slot = (SkillSlotType)i;
                return true;
            }
        slot = SkillSlotType.Attack;
        return false;
    }

    public float GetSkillCoolTimeCurrent(SkillSlotType slot) => this[slot].CoolTime;
    public float GetSkillCoolTimeMax(SkillSlotType slot) => this[slot].CoolTimeMax;
    public void RestartSkillCoolTime(SkillSlotType slot) => this[slot].RestartCoolTime();
    public void SetSkillCoolTimeUpdateSkip(SkillSlotType slot, bool skip) => this[slot].CoolTimeStands = skip;

    public void SetAllSkillCoolTimeUpdateSkip(bool skip)
    {
        foreach (var entry in skill)
            entry.CoolTimeStands = skip;
    }

    public int GetSkillUsableCountLeft(SkillSlotType slot) => this[slot].usableCount.left;
    public int GetSkillUsableMaxCount(SkillSlotType slot) => this[slot].usableCount.max;
    public void DecreaseSkillUsableCount(SkillSlotType slot) => this[slot].Use();
    public int GetCurrentSkillBrunchId(SkillSlotType slot) => this[slot].BrunchId;
    public void SetSkillBrunchId(SkillSlotType slot, int id) => this[slot].BrunchId = id;

    public bool CanUseSkill(SkillSlotType slot)
    {
        var wanted = this[slot];
        if (wanted.IsEmpty || IsDead() || Affect.HasBaseAffect(BaseAffectType.BASE_NOATK) || CheckSkillCharacterCreatedCanNotUse(slot))
            return false;
        bool isFree = EnumUtil.IsSpecialSkill(slot) && IsKivakiAffectEnable(SpSkillStatusChange);
        bool canMove = !IsTimeStop() || HasSkillUsableCondition(slot, SkillUsableCondition.TimeStopReceiverCanUse);
        // CoolTime counts up: at 3 of 10 a free special skill must still wait, at 10 it may begin
        // even if IsReady is false.
        return canMove && (wanted.IsReady || isFree && wanted.CoolTime >= wanted.CoolTimeMax);
    }

    /// <summary>It would call somebody, and as many as can be have come.</summary>
    public bool CheckSkillCharacterCreatedCanNotUse(SkillSlotType slot) =>
        this[slot].Summons && character.SkillCharacterHandles.Count >= GameConst.SkillCreateCharacterMax;

    public bool HasSkillUsableCondition(SkillSlotType slot, SkillUsableCondition condition) => this[slot].UsableCondition == condition;

    /// <summary>Begins the rest after a skill, and takes one of its uses: not where the rush mode makes skills free. Who helps with his
    /// always pays.</summary>
    internal void PaySkillCost(SkillSlotType slot)
    {
        // Special skills and the others are made free by different effects, so one can cost
        // nothing while the other still pays.
        if (!EnumUtil.IsAssistSkill(slot) && IsKivakiAffectEnable(EnumUtil.IsSpecialSkill(slot) ? SpSkillStatusChange : SkillStatusChange))
            return;
        this[slot].RestartCoolTime();
        this[slot].Use();
    }

    internal void RefillCoolTimes()
    {
        // A CoolTime equal to its maximum means fully rested; the uses left are passed back
        // unchanged.
        foreach (var entry in skill)
            entry.Restore(entry.CoolTimeMax, entry.usableCount.left);
    }

    /// <summary>Time passes, also for those who wait.</summary>
    public void Step(float seconds)
    {
        // Runs before the maximum HP is worked out below, because that figure includes what
        // effects add.
        Affect.Step(seconds);
        if (!character.IsMainCharacter)
            return; // the other one counts what they share
        // HP moves in proportion: 50 of 100 becomes 75 when the maximum rises to 150.
        life.ChangeMost(HpMaxInBattle);
        // Stopped time halts only the rest of skills; effects have already moved on above.
        if (!IsTimeStop())
            foreach (var entry in skill)
                entry.Step(seconds);
    }
}
