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
    /// <summary>As the other one is now.</summary>
    public void CopyFrom(ActionGaugeDictionary other)
    {
        if (!keyList.SequenceEqual(other.keyList))
        {
            Clear();
            foreach (int key in other.keyList)
                Add(key, new());
        }
        for (int i = 0; i < Count; i++)
            valueList[i].CopyFrom(other.valueList[i]);
    }
}
