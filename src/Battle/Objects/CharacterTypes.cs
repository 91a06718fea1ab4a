namespace Qov;

/// <summary>Which table says how a model reacts to hits.</summary>
public enum DamageRactionTableType { DMG_REACT_TYPE_NORMAL, DMG_REACT_TYPE_MINI, DMG_REACT_TYPE_MINI_NO_BLOW }

/// <summary>Which of the common clips fit a model.</summary>
public enum CommonAnimationType { CB_TYPE_NONE, CB_TYPE_SMALL, CB_TYPE_MEDIUM, CB_TYPE_LARGE, CB_TYPE_FEMALE }
