using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>How near a character is to its next turn: at 100 it acts.</summary>
public sealed class ActionGaugeInfo
{
    [JsonPropertyName("_currentActionGauge")]
    public double currentActionGauge { get; set; }

    [JsonPropertyName("_charaHandle")]
    public ObjectHandle charaHandle { get; set; }

    /// <summary>Its turn has been decided and not yet ended.</summary>
    [JsonIgnore]
    public bool turnDecideMark { get; set; }

    public void Begin(ObjectHandle handle)
    {
        currentActionGauge = 0;
        charaHandle = handle;
        turnDecideMark = false;
    }

    public void CopyFrom(ActionGaugeInfo other)
    {
        currentActionGauge = other.currentActionGauge;
        charaHandle = other.charaHandle;
        turnDecideMark = other.turnDecideMark;
    }
}

/// <summary>The gauges by handle. Their order decides between equals.</summary>
public sealed class ActionGaugeDictionary : ListDictionary<int, ActionGaugeInfo>
{
    readonly Stock<ActionGaugeInfo> spare = new();

    /// <summary>So many have room.</summary>
    public void Expect(int members)
    {
        spare.Fill(members - Count);
        EnsureCapacity(members);
    }

    /// <summary>Adds one at the beginning of its way.</summary>
    public void Add(ObjectHandle handle)
    {
        var info = spare.Take();
        info.Begin(handle);
        Add(handle.Id, info);
    }

    /// <summary>What it held serves again.</summary>
    public void Empty()
    {
        foreach (var info in valueList)
            spare.Return(info);
        Clear();
    }

    /// <summary>As the other one is now.</summary>
    public void CopyFrom(ActionGaugeDictionary other)
    {
        if (!CollectionsMarshal.AsSpan(keyList).SequenceEqual(CollectionsMarshal.AsSpan(other.keyList)))
        {
            Empty();
            foreach (int key in other.keyList)
                Add(new ObjectHandle { Id = key });
        }
        for (int i = 0; i < Count; i++)
            valueList[i].CopyFrom(other.valueList[i]);
    }
}
