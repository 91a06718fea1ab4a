namespace Qov;

/// <summary>What panels show of a character.</summary>
public sealed record CharacterParam(string statueId, StatueRare rarity, string statueNameLabel);

/// <summary>
/// HP, life, powers and skills of a character of the action battle. The figure beside a main character has powers, effects and permissions
/// of its own; it lives, falls and tires with the other one.
/// </summary>
public sealed partial class CharacterStatus : BaseStatus
{
    readonly CharacterObject character;

    BaseStatueInfo statue = new();
    AssistStatueAddParamCalculator.AddParam bonus;
    StatueAttributeType[] attributes = [];
    CharacterLife life = new();
    int hpPower, offensePower, defensePower;

    public CharacterStatus(CharacterObject character)
    {
        this.character = character;
        Affect = new(character);
    }

    public AffectStatus Affect { get; }
    public CharacterParam param { get; private set; } = new("", StatueRare.Rare_R, "");

    /// <summary>Below this share of its HP a character is about to fall.</summary>
    public static bool IsMoribundHp(int hp, int hpMax) => hp <= hpMax * GameConst.MoribundHpRateThreshold;

    public void SetStatueInfo(CharacterEntry entry)
    {
        statue = entry.statueInfo;
        param = new(statue.statueId, (StatueRare)statue.rare, statue.name);
        attributes = [.. statue.tribeTypeList.Select(static tribe => tribe.tribeTypeId)
            .Where(static type => type != StatueAttributeType.None)];
        bonus = AssistStatueAddParamCalculator.CalcAddParam(entry.assistStatueList);
        Affect.Setup(entry, bonus);
        if (character.IsMainCharacter) // the other one has what they share
            InitializeSkills(entry);
        Begin();
    }

    /// <summary>It comes in: only now it is known how strong its caller is, and who stands there with it.</summary>
    public void Begin()
    {
        InitializePowers(statue.atk + bonus.atk, statue.def + bonus.def);
        Affect.Begin(statue, bonus);
        if (character.IsMainCharacter)
            InitializeHp((int)Math.Min(statue.hp + bonus.hp, int.MaxValue));
    }

    /// <param name="most">Without what effects add.</param>
    public void InitializeHp(int most)
    {
        hpPower = most;
        life.Begin(HpMaxInBattle);
    }

    int AffectedHp => hpPower + Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.HpPower, hpPower);

    /// <summary>Against players all have more of it: a match isn't over with the first blows.</summary>
    int HpMaxInBattle =>
        (int)Math.Min((long)AffectedHp * PvPStatueStatusParameter.GetHpPercent(BattleManager.Instance.battleMode) / 100, int.MaxValue);

    public void InitializePowers(int offense, int defense)
    {
        offensePower = offense;
        defensePower = defense;
    }

    /// <summary>The figure beside it lives with it.</summary>
    public void ShareLifeWith(CharacterStatus pair)
    {
        pair.life = life;
        pair.skill = skill;
    }

    // Whose it is

    public StatueType GetStatueType() => statue.statueType;
    public IReadOnlyList<StatueAttributeType> GetStatueAttributeArray() => attributes;
    public bool IsStatueAttribute(StatueAttributeType type) => attributes.Contains(type);
    public bool IsAssistStatue() => character.IsCharacterAttribute(CharacterAttribute.Assist);
    public StatueRare GetRarity() => param.rarity;
    public int GetAppearedPart() => statue.appearedPart;
    public int GetCharacterTypeId() => statue.charaTypeId;
    public int GetLevel() => statue.level;
    public int GetMaxLevel() => statue.maxLevel;

    // Its life

    public int GetHp() => life.Hp;
    public int GetHpMax() => life.HpMax;
    public int GetHpMaxBeforeBattleModeRevision() => AffectedHp;
    public void SetHp(int value) => life.SetHp(value);
    public int RecoverHp(int value) => life.Recover(value);
    public int RecoverHpByRate(float rate) => life.RecoverByRate(rate);
    public bool IsDead() => life.IsDead;
    public bool IsKnockOut() => life.IsKnockedOut;
    public bool IsDisappeared() => life.IsDisappeared;
    public bool IsRetired() => life.IsRetired;
    public void ForceKill() => life.SetHp(0);
    public void DoKnockOut() => life.KnockOut();
    public void DoDisappear(bool isSkipDeadCheck = false) => life.Disappear(isSkipDeadCheck);
    public bool IsReviveReserved() => life.IsRevivalReserved;
    public void SetReviveReserve(bool reserve, float rate) => life.Reserve(reserve ? rate : null);
    public void DoRevive() => life.Revive();

    // Its powers

    public int GetOffensePower() => Math.Max(GameConst.AffectedOffensePowerMin,
        offensePower + Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.OffensePower, offensePower));
    public int GetDefensePower() => Math.Max(GameConst.AffectedDefensePowerMin,
        defensePower + Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.DefensePower, defensePower));

    public int GetDamageCalcConfigValue(DamageCalcConfigType type, int baseValue) =>
        Affect.DamageCalcConfig.CalcConfigValue(type, baseValue);
    public int GetDamageCalcConfigValue(StatueTypeDamageCalcConfigType type, StatueType statueType, int baseValue) =>
        Affect.StatueTypeDamageCalcConfig[(int)statueType, type].CalcConfigValue(baseValue);
    public int GetDamageCalcConfigValue(StatueAttributeDamageCalcConfigType type, StatueAttributeType attribute, int baseValue) =>
        Affect.StatueAttributeDamageCalcConfig[(int)attribute, type].CalcConfigValue(baseValue);

    // What its action set permits, and what others have done to it

    bool canPlayerChange, canSupportChange, canUpdateTarget, isIgnored, isStopped, isSpecialRetire, showsFear;

    public void SetCanPlayerCharacterChange(bool can) => canPlayerChange = can;
    public bool CanPlayerCharacterChange() => canPlayerChange && CanChange;
    public void SetCanSupportCharacterChange(bool can) => canSupportChange = can;
    public bool CanUseUsableTeamUnit() => canSupportChange && CanChange;
    public void SetCanUpdateTargetObject(bool can) => canUpdateTarget = can;
    public bool CanUpdateTargetObject() => canUpdateTarget;
    public void SetIgnoreTarget(bool ignore) => isIgnored = ignore;
    public bool IsIgnoreTarget() => isIgnored;
    public void SetTimeStop(bool stopped) => isStopped = stopped;
    public bool IsTimeStop() => isStopped;
    public void SetSpecialRetire(bool special) => isSpecialRetire = special;
    public bool IsSpecialRetire() => isSpecialRetire;

    /// <summary>The blow that has killed it has made a bomb of it.</summary>
    public bool BodyBombDie { get; set; }

    public void ShowFearSign(bool show) => showsFear = show;
    public bool IsFearSignAppear() => showsFear;

    bool CanChange => !IsDead() && !PauseManager.Instance.IsPause;

    // The rush mode

    /// <summary>What the members of its team give it there.</summary>
    public KivakiAffectType UniteKivakiAffectType
    {
        get
        {
            var given = KivakiAffectType.None;
            if (GetStatueType() == StatueType.Unity && character.MyTeam is { } team)
                for (int i = 0; i < team.GetTeamMemberNum(); i++)
                    if (team.GetUnitCharacter(i)?.Status is { } member && !member.IsDead())
                        given |= EnumUtil.GetKivakiAffectType(member.GetStatueType());
            return given;
        }
    }

    public bool IsKivakiAffectEnable(KivakiAffectType any) =>
        character.KivakiMode && ((EnumUtil.GetKivakiAffectType(GetStatueType()) | UniteKivakiAffectType) & any) != 0;
}
