namespace Qov;

/// <summary>When a skill can be used beyond the rule.</summary>
public enum SkillUsableCondition { None, TimeStopReceiverCanUse }

/// <summary>A number that a skill has beside its own.</summary>
public enum SkillParamIndex { SkillRange, RecoverPercent }

/// <summary>
/// How somebody is, and what he can do: a character, or a bullet that remembers who launched it. Every answer is that of one who can
/// nothing and feels nothing.
/// </summary>
public interface BaseStatus
{
    // Whose it is

    StatueType GetStatueType() => StatueType.None;
    IReadOnlyList<StatueAttributeType> GetStatueAttributeArray() => [];
    bool IsStatueAttribute(StatueAttributeType type) => GetStatueAttributeArray().Contains(type);
    bool IsAssistStatue() => false;
    StatueRare GetRarity() => StatueRare.Rare_R;
    int GetAppearedPart() => 0;
    int GetCharacterTypeId() => 0;
    int GetLevel() => 1;
    int GetMaxLevel() => 1;

    // Its life

    int GetHp() => 0;
    void SetHp(int hp) { }
    int GetHpMax() => 0;
    int GetHpMaxBeforeBattleModeRevision() => GetHpMax();
    float GetLeftHpRate() => GetHpMax() > 0 ? (float)GetHp() / GetHpMax() : 0;

    /// <returns>What was regained.</returns>
    int RecoverHp(int hp) => 0;
    int RecoverHpByRate(float rate) => 0;

    bool IsDead() => false;

    /// <summary>It lies there for good.</summary>
    bool IsKnockOut() => false;
    void DoKnockOut() { }

    /// <summary>It has left the stage.</summary>
    bool IsDisappeared() => false;
    void DoDisappear(bool isSkipDeadCheck = false) { }

    /// <summary>Either of these ends.</summary>
    bool IsRetired() => false;
    void ForceKill() { }
    bool IsReviveReserved() => false;
    void SetReviveReserve(bool reserve, float rate) { }
    void DoRevive() { }
    bool IsSpecialRetire() => false;
    void SetSpecialRetire(bool special) { }

    // Its powers

    int GetOffensePower() => 1;
    int GetDefensePower() => 1;

    // Its skills

    int GetSkillId(SkillSlotType slot) => GameConst.InvalidSkillId;
    HashString GetSkillIdHash(SkillSlotType slot) => default;
    string GetSkillName(SkillSlotType slot) => "";
    int GetSkillLevel(SkillSlotType slot) => 1;
    SkillButtonType GetSkillButtonType(SkillSlotType slot) => SkillButtonType.ONE_ATTACK;

    /// <summary>Metres; -1 without a skill.</summary>
    float GetSkillRange(SkillSlotType slot) => -1;

    /// <summary>Percent, below 0 for one that heals.</summary>
    int GetSkillOffensePowerRate(SkillSlotType slot) => 100;
    int GetSkillParameter(SkillSlotType slot, SkillParamIndex index) => 0;
    bool SearchGetSkillSlotBySkillId(int skillId, out SkillSlotType slot)
    {
        slot = SkillSlotType.Attack;
        return false;
    }

    /// <summary>Seconds since the skill was used, up to the most: then it is ready.</summary>
    float GetSkillCoolTimeCurrent(SkillSlotType slot) => 0;
    float GetSkillCoolTimeMax(SkillSlotType slot) => 0;
    void RestartSkillCoolTime(SkillSlotType slot) { }
    void SetSkillCoolTimeUpdateSkip(SkillSlotType slot, bool skip) { }
    void SetAllSkillCoolTimeUpdateSkip(bool skip) { }
    int GetSkillUsableCountLeft(SkillSlotType slot) => 0;

    /// <summary>0: no limit.</summary>
    int GetSkillUsableMaxCount(SkillSlotType slot) => 0;
    void DecreaseSkillUsableCount(SkillSlotType slot) { }
    bool CanUseSkill(SkillSlotType slot) => false;
    bool CheckSkillCharacterCreatedCanNotUse(SkillSlotType slot) => false;
    bool HasSkillUsableCondition(SkillSlotType slot, SkillUsableCondition condition) => false;

    /// <summary>Which of its variations comes next; -1 without a skill.</summary>
    int GetCurrentSkillBrunchId(SkillSlotType slot) => -1;
    void SetSkillBrunchId(SkillSlotType slot, int id) { }

    // What its action set permits

    void SetCanPlayerCharacterChange(bool can) { }
    bool CanPlayerCharacterChange() => false;
    void SetCanSupportCharacterChange(bool can) { }
    bool CanUseUsableTeamUnit() => false;
    void SetCanUpdateTargetObject(bool can) { }
    bool CanUpdateTargetObject() => false;

    /// <summary>Nobody takes it for a target.</summary>
    void SetIgnoreTarget(bool ignore) { }
    bool IsIgnoreTarget() => false;

    void SetTimeStop(bool stopped) { }
    bool IsTimeStop() => false;
    void ShowFearSign(bool show) { }
    bool IsFearSignAppear() => false;

    /// <summary>The rush mode runs and gives it any of these.</summary>
    bool IsKivakiAffectEnable(KivakiAffectType any) => false;

    /// <summary>What its effects add to a value of the damage.</summary>
    int GetDamageCalcConfigValue(DamageCalcConfigType type, int baseValue) => 0;
    int GetDamageCalcConfigValue(StatueTypeDamageCalcConfigType type, StatueType statueType, int baseValue) => 0;
    int GetDamageCalcConfigValue(StatueAttributeDamageCalcConfigType type, StatueAttributeType attribute, int baseValue) => 0;
}

public enum DamageCalcConfigType
{
    DealDamage, ReceiveDamage, DealStatueTypeWin, ReceiveStatueTypeLose, DealCritical, ReceiveCritical, CriticalProbability,
    ReceiveCriticalProbability,
    NormalSkillOffensePowerRate, SpSkillOffensePowerRate, CharacterClashDamage, BomberAttackDamage, DefenceWeaken, ReceiveDamageUpper,
}

public enum StatueTypeDamageCalcConfigType { DealDamage, ReceiveDamage }
public enum StatueAttributeDamageCalcConfigType { DealDamage, ReceiveDamage }
