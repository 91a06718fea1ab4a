namespace Qov;

/// <summary>What the two characters of a pair tell each other during an attack.</summary>
[Flags]
public enum PairCharacterMessage
{
    AttackFinish = 1, AttackCancel = 2, AttackReady = 4, CommonMessageA = 8, CommonMessageB = 16, CommonMessageC = 32,
}

/// <summary>The same between a character and those that its skills call.</summary>
[Flags]
public enum SkillCharacterMessage
{
    AttackFinish = 1, AttackCancel = 2, AttackReady = 4, CommonMessageA = 8, CommonMessageB = 16, CommonMessageC = 32,
}

/// <summary>What the turn-based battle hears of a pair's messages.</summary>
[Flags]
public enum DTBattleCoopActionEvent { AttackFinish = 1, AttackCancel = 2, AttackReady = 4 }

/// <summary>What it hears of those from called characters.</summary>
[Flags]
public enum DTBattleSkillCharacterActionEvent { AttackFinish = 1, AttackCancel = 2, AttackReady = 4 }
