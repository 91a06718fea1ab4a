namespace Qov.dtbattle;

/// <summary>
/// The numbers of a plain event. What they mean belongs to the event: most are about somebody, or switch something; those below give them
/// names.
/// </summary>
public readonly record struct EventMessageData(long longValue = 0, long longValue2 = 0, long longValue3 = 0, long longValue4 = 0,
    double doubleValue = 0, double doubleValue2 = 0)
{
    public ObjectHandle Handle => new() { Id = (int)longValue };
    public bool IsOn => longValue == 1;

    public static implicit operator EventMessageData(ObjectHandle handle) => new(handle.Id);
    public static implicit operator EventMessageData(bool isOn) => new(isOn ? 1 : 0);
}

/// <summary>A number over somebody's head.</summary>
/// <param name="Sum">What the skill has taken from him so far.</param>
public readonly record struct ShownDamage(ObjectHandle Target, long Sum, long Damage, DTDamageAttribute Attribute)
{
    public static implicit operator EventMessageData(ShownDamage it) => new(it.Target.Id, it.Sum, it.Damage, (long)it.Attribute);
    public static explicit operator ShownDamage(EventMessageData data) =>
        new(data.Handle, data.longValue2, data.longValue3, (DTDamageAttribute)data.longValue4);
}

/// <summary>What a skill has taken from a whole team.</summary>
/// <param name="Targets">From how many.</param>
public readonly record struct TeamDamage(TeamType Team, long Sum, long SumWithoutChain, DTDamageAttribute Attribute, int Targets)
{
    public static implicit operator EventMessageData(TeamDamage it) =>
        new(it.Sum, (long)it.Team, it.SumWithoutChain, (long)it.Attribute, it.Targets);
    public static explicit operator TeamDamage(EventMessageData data) => new((TeamType)data.longValue2, data.longValue, data.longValue3,
        (DTDamageAttribute)data.longValue4, (int)data.doubleValue);
}

/// <summary>How many have struck one after another, and what that brings.</summary>
/// <param name="IsGiven">An effect says what it brings.</param>
public readonly record struct ChainInfo(int Count, float Rate, bool IsGiven)
{
    public static implicit operator EventMessageData(ChainInfo it) => new(it.Count, it.IsGiven ? 1 : 0, doubleValue: it.Rate);
    public static explicit operator ChainInfo(EventMessageData data) =>
        new((int)data.longValue, (float)data.doubleValue, data.longValue2 > 0);
}

/// <summary>Whom the player aims at, and how his own fares against him. Nobody: the mark goes.</summary>
public readonly record struct AimInfo(ObjectHandle Target, StatueTypeAffinity Affinity)
{
    public static implicit operator EventMessageData(AimInfo it) => new(1, it.Target.Id, (long)it.Affinity);
    public static explicit operator AimInfo(EventMessageData data) =>
        new(new() { Id = (int)data.longValue2 }, (StatueTypeAffinity)data.longValue3);
}

/// <summary>An event that takes its time: who receives it says on the record itself when it is done, or what it waits for.</summary>
public abstract class CustomEventMessageData : IOperation
{
    public bool IsEventComplete { get => field || Until is { IsDone: true }; set; }
    public IOperation? Until { get; set; }

    /// <summary>How often it has been told.</summary>
    public int Use { get; private set; }

    /// <summary>It is told, perhaps once more: nobody has done anything for it yet.</summary>
    public void Begin()
    {
        Use++;
        Until = null;
        IsEventComplete = false;
    }

    /// <summary>It is complete, unless it has been told once more since.</summary>
    public void End(int use) => IsEventComplete |= use == Use;

    bool IOperation.IsDone => IsEventComplete;
}

/// <summary>A command to the battle manager.</summary>
public sealed class BattlePlayCommand : CustomEventMessageData;
