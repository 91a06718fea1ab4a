namespace Qov;

/// <summary>A state that came from outside and brings effects for a time.</summary>
public sealed class BuffParam(StateAbnormalityTable.Param row, int uniqueId, int level, ObjectHandle dealer, SkillSlotType slot)
{
    public StateAbnormalityTable.Param Row => row;
    public HashString buffId { get; } = HashString.Create(row.id);
    public HashString nextBuff { get; } = row.nextBuff == "" ? default : HashString.Create(row.nextBuff);
    public BuffGroup buffGroup => row.group;
    public int buffUniqueId => uniqueId;
    public int frameEventIdIn => row.frameEventIdIn;
    public int frameEventIdLoop => row.frameEventIdLoop;
    public int frameEventIdOut => row.frameEventIdOut;
    public int Level => level;
    public ObjectHandle Dealer => dealer;
    public SkillSlotType Slot => slot;
    public bool HasEffectFrameEvent => frameEventIdIn != 0 || frameEventIdLoop != 0;

    public float SecondsLeft { get; set; } = row.seconds > 0 ? row.seconds : float.PositiveInfinity;
}
