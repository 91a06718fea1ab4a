/*
 * Joins a table row with the id, level, giver and remaining time of one buff; being a struct, it
 * has to be changed through a reference into the list that holds it.
 */
namespace Qov;

/// <summary>A state that came from outside and brings effects for a time.</summary>
public record struct BuffParam(StateAbnormalityTable.Param Row, int buffUniqueId, int Level, ObjectHandle Dealer, SkillSlotType Slot)
{
    public HashString buffId { get; } = HashString.Create(Row.id);
    public readonly HashString nextBuff => Row.nextBuff == "" ? default : HashString.Create(Row.nextBuff);
    public readonly BuffGroup buffGroup => Row.group;
    public readonly int frameEventIdIn => Row.frameEventIdIn;
    public readonly int frameEventIdLoop => Row.frameEventIdLoop;
    public readonly int frameEventIdOut => Row.frameEventIdOut;
    public readonly bool HasEffectFrameEvent => frameEventIdIn != 0 || frameEventIdLoop != 0;

    /// <summary>
    /// A row with 0 seconds or less lasts until something removes it.
    /// </summary>
    public float SecondsLeft { get; set; } = Row.seconds > 0 ? Row.seconds : float.PositiveInfinity;
}
