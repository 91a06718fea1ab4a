namespace Qov;

[Flags]
public enum CharacterAttribute
{
    None = 0,

    /// <summary>The figure that fights beside a main character.</summary>
    Sub = 1,

    Support = 2, Boss = 4, Disappear = 8,

    /// <summary>Called by a skill.</summary>
    SkillCharacter = 16,

    MagneticForceSource = 32, SlaveCharacter = 64, Assist = 128, MapGimmick = 256,
}

/// <summary>Which table says how a model reacts to hits.</summary>
public enum DamageRactionTableType { DMG_REACT_TYPE_NORMAL, DMG_REACT_TYPE_MINI, DMG_REACT_TYPE_MINI_NO_BLOW }

/// <summary>Which of the common clips fit a model.</summary>
public enum CommonAnimationType { CB_TYPE_NONE, CB_TYPE_SMALL, CB_TYPE_MEDIUM, CB_TYPE_LARGE, CB_TYPE_FEMALE }

public enum ModelAttributeType { None, Human, Stand }

/// <summary>Why a character is hidden. It is shown again when no reason is left.</summary>
[Flags]
public enum CharacterVisibilityReason { NoReason = 0, HitStopVanish = 1, AssistStatueVanish = 2 }

/// <summary>Why a character doesn't push others away.</summary>
[Flags]
public enum CharacterControllerPushDisableReason { None = 0, ActionSetState = 1 }

/// <summary>How far a battle is turned back.</summary>
public enum BattleBackToSaveTimeType { None, Common, Calmivor }

/// <summary>How urgent a wish for another action set is.</summary>
public enum ActionSetPriority { ActionFlow = 0, Damage = 10, Die = 100, UsableStatueAction = 200, PairCharaOutOfRange = 500, Event = 1000 }
