namespace Qov;

/// <summary>Against whom a turn-based battle goes. Tables keep values by these numbers.</summary>
public enum BattleMode { Unknown = -1, Vorlan, PVP, Raid }
