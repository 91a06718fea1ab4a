using Qov;

namespace Viewer;

// What a list of the simulator has in its rows: each object carries its record.

public partial class BattleSimulatorStatueObject : Component { public StatueInfo? statueInfo { get; set; } }
public partial class BattleSimulatorSkillObject : Component { public SkillInfo? skillInfo { get; set; } }
public partial class BattleSimulatorMindObject : Component { public MindInfo? mindInfo { get; set; } }
public partial class BattleSimulatorMindLinkObject : Component { public MindLinkData? mindLinkData { get; set; } }
public partial class BattleSimulatorAbilityObject : Component { public AbilityInfo? abilityInfo { get; set; } }
public partial class BattleSimulatorAffectObject : Component { public AffectTable.Param? affectParam { get; set; } }
public partial class BattleSimulatorCharacteristicObject : Component { public CharacteristicTable.Param? characteristicInfo { get; set; } }

/// <summary>What a mind does beside two others, by the level of the link.</summary>
public sealed record MindLinkData(string mindLinkId, string mindId, string effectAbility, int num2Level, int num3Level, int num4Level);
