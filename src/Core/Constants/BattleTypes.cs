namespace Qov;

// What fights are made of, as far as more than the battles speak of it.

public enum CharacterSide { Player, Enemy }

public enum SkillSlotType { Attack, Skill1, Skill2, MindSkill, Special1, Special2, MindSpecial, Assist, Count }

public enum DTBattleButtonType { None = -1, Attack, Skill1, Skill2, SpSkill1, SpSkill2, SpSkill3, Assist, Cancel, UnitChange, Num }

/// <summary>The layers of objects: which meet is a setting of the physics, which are seen one of the cameras.</summary>
public enum CollisionLayer
{
    Normal, Player, Enemy, PlayerAtk, EnemyAtk, PlayerImageEffectNon, EnemyImageEffectNon, ScreenEffect,
    MapWall, MapFloor, AirWall, PlayerBullet, EnemyBullet, TouchEffect, PlayerAtkReceive, EnemyAtkReceive,
    ClanCharacter, PlayerThrough, EnemyThrough, ClanTouch, MapWallPlayerOnly, MapWallEnemyOnly, EventTrigger, NoSideAtk,
}

public enum AttackReactionType
{
    None, DamageSmall, DamageBig, DamageHeavy, DamageBlow, DamageBind, DamageParalysis,
    Down, DamageBindDown, DamageParalysisDown, DamagePull, DamageInvidible, DamageVidible, DIE, DIE_DOWN,
}

public enum HitEffectType
{
    None, KnockS, KnockL, SlashS, SlashL, ExplosionS, ExplosionM, ExplosionL,
    KnockS_Loop, KnockL_Loop, SlashS_Loop, SlashL_Loop, ExplosionS_Loop, ExplosionM_Loop, ExplosionL_Loop, Shave_Loop, Armor, Armor_Loop,
}

public enum ExHitEffectType { None, Shock, Freeze, Burn }

public enum DefensePowerIgnoreType { None, Little, Medium, Large, Full }

/// <summary>Who wins by type: the attacker against the one who is hit.</summary>
public enum StatueTypeAffinity { Win, Lose, Even }

[Flags]
public enum DamageAttribute
{
    None = 0, Critical = 1, AffinityLose = 2, AffinityWin = 4, CannotKill = 8, Skill = 16, SpSkill = 32,
    AllSlipDamage = 64, BodyBomb = 128, FriendTargetDamage = 256,
}

/// <summary>The skills that an effect works on.</summary>
[Flags]
public enum AffectSkillSlotAttribute
{
    None = 0, Attack = 1, Skill1 = 2, Skill2 = 4, MindSkill = 8, Special1 = 16, Special2 = 32, MindSpecial = 64,
    AllSkill = 128, AllSpSkill = 256, AllAttack = 512,
}

/// <summary>What the rush mode gives to a statue, by its type.</summary>
[Flags]
public enum KivakiAffectType
{
    None = 0, NoramlActionAndRunSpeedUp = 1, SkillActionSpeedUp = 2, SkillStatusChange = 4, SpSkillStatusChange = 8,
    DealDamageUp = 16, ReceiveDamageDown = 32, ArmorPlus = 64, TeamMemberUnite = 128, TeamMemberSacrifice = 256,
}

/// <summary>Where an effect on a unit comes from.</summary>
public enum AffectSourceType
{
    None, Buff, Statue, Mind, VemoLink, MindLink, Leader, Support, ClanObject, MindTokko, MindPvP, AssistAbility, Tarot, Vorlan, Skill,
    Raid,
}

public enum AbnormalStatusIconType { Icon_None, Icon_Buff, Icon_Debuff, Icon_Arise, Icon_SkillUp }

/// <summary>The characters that skills call, each a row of their table.</summary>
public enum SkillCharacterType
{
    None, CadaverATK, CadaverDEF, Vantoblix, OrientalMan, TattooedMan, Vantoblix_Enemy, Mattugrin_R, Mattugrin_SR, Mattugrin_SSR,
    Mattugrin_Enemy, SenatorCar, DeutschArmy, Scorpion, Taxi, ShipZombi, FenwissCar, Mattugrin_Enemy_2, VottraSquirre, Lutvane, Quillane,
    Parvish, Dummy_22, Dummy_23, Dummy_24, Dummy_25, Dummy_26, Dummy_27, Dummy_28, Dummy_29, Dummy_30,
}

public enum StatueRare { Rare_R = 3, Rare_SR, Rare_SSR, Rare_UR }

/// <summary>The shelf of the quest screens that a category lies on.</summary>
public enum VorlanCategoryOutlineType { STORY, DAILY, EVENT }

public enum VorlanBannerShowType { None, Story, Daily, Event, Extra }

/// <summary>How an action set is to run.</summary>
[Flags]
public enum ActionSetOption
{
    None = 0,

    /// <summary>The player pressed before the set before it was over.</summary>
    PrecedeSkill = 1,

    CancelAction = 2,

    /// <summary>Answers an attack.</summary>
    Reversal = 4,

    /// <summary>A reaction to a hit.</summary>
    Damage = 8,

    ReverseTimeStop = 16,

    /// <summary>Belongs to the rush mode.</summary>
    KivakiAction = 32,

    PullWarp = 64,
    PullMove = 128,
    HitStopVanish = 256,
    ForbidReversal = 512,
    SkillCreateCharacterFirstAction = 1024,
    HitStopDraw = 2048,
    MasterCommand = 4096,
}

/// <summary>What a character that a skill has called may do, and what it shares with its caller.</summary>
[Flags]
public enum SkillCharacterOption
{
    None = 0,
    CameraShakePermission = 1,
    CameraChangePermission = 2,
    AiChaseParentTarget = 4,
    SlaveToParent = 8,
    GrudgeEnergy = 16,
    IndivisualSkillLevel = 32,
}
