using static Qov.BattleManager;

namespace Qov;

/// <summary>A skill that the player can press: what all hear of it, what it does to his pad, and its key.</summary>
public sealed record BattleCommand(
    SkillSlotType Slot, BattleEventType Trigger, BattleEventType Hold, Action<GamePlayPadManager> Push, Action<GamePlayPadManager> HoldDown,
    Key Key, Key PadKey)
{
    /// <summary>In the order of the slots.</summary>
    public static readonly BattleCommand[] All =
    [
        new(SkillSlotType.Attack, BattleEventType.AttackTrigger, BattleEventType.AttackHold,
            static pad => pad.PushAttack(), static pad => pad.HoldAttack(), Key.J, Key.PadWest),
        new(SkillSlotType.Skill1, BattleEventType.Skill1Trigger, BattleEventType.Skill1Hold,
            static pad => pad.PushSkill1(), static pad => pad.HoldSkill1(), Key.K, Key.PadNorth),
        new(SkillSlotType.Skill2, BattleEventType.Skill2Trigger, BattleEventType.Skill2Hold,
            static pad => pad.PushSkill2(), static pad => pad.HoldSkill2(), Key.L, Key.PadEast),
        new(SkillSlotType.MindSkill, BattleEventType.MindSkillTrigger, BattleEventType.MindSkillHold,
            static pad => pad.PushSkill3(), static pad => pad.HoldSkill3(), Key.I, Key.PadRight),
        new(SkillSlotType.Special1, BattleEventType.SPSkill1Trigger, BattleEventType.SPSkill1Hold,
            static pad => pad.PushSpecial1(), static pad => pad.HoldSpecial1(), Key.U, Key.PadRightTrigger),
        new(SkillSlotType.Special2, BattleEventType.SPSkill2Trigger, BattleEventType.SPSkill2Hold,
            static pad => pad.PushSpecial2(), static pad => pad.HoldSpecial2(), Key.O, Key.PadLeftTrigger),
        new(SkillSlotType.MindSpecial, BattleEventType.MindSPSkillTrigger, BattleEventType.MindSPSkillHold,
            static pad => pad.PushSpecial3(), static pad => pad.HoldSpecial3(), Key.P, Key.PadLeft),
    ];
}
