using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace GwSystem.GwFrameWork;

/// <summary>
/// A dictionary that keeps the order in which its keys came. Stored as two lists under the names that saved battles use;
/// subclasses give it a name of its own in such a file.
/// </summary>
public class ListDictionary<TKey, TValue> : IJsonOnDeserialized where TKey : notnull
{
    readonly Dictionary<TKey, int> places = [];

    [JsonPropertyName("_keyList")]
    public List<TKey> keyList { get; set; } = [];

    /// <summary>The i-th value belongs to the i-th key.</summary>
    [JsonPropertyName("_valueList")]
    public List<TValue> valueList { get; set; } = [];

    [JsonIgnore]
    public int Count => keyList.Count;

    public TValue this[TKey key]
    {
        get => valueList[places[key]];
        set
        {
            if (places.TryAdd(key, keyList.Count))
            {
                keyList.Add(key);
                valueList.Add(value);
            }
            else
                valueList[places[key]] = value;
        }
    }

    /// <summary>Adds the pair; a key that is there keeps its place and gets the new value.</summary>
    public void Add(TKey key, TValue value) => this[key] = value;

    /// <summary>So many pairs have room without more memory.</summary>
    public void EnsureCapacity(int pairs)
    {
        places.EnsureCapacity(pairs);
        keyList.EnsureCapacity(pairs);
        valueList.EnsureCapacity(pairs);
    }

    public bool ContainsKey(TKey key) => places.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        bool found = places.TryGetValue(key, out int place);
        value = found ? valueList[place] : default;
        return found;
    }

    public bool Remove(TKey key) => places.TryGetValue(key, out int place) && RemoveIndex(place);

    public bool RemoveIndex(int index)
    {
        if (index < 0 || index >= keyList.Count)
            return false;
        places.Remove(keyList[index]);
        keyList.RemoveAt(index);
        valueList.RemoveAt(index);
        for (int i = index; i < keyList.Count; i++)
            places[keyList[i]] = i;
        return true;
    }

    public void Clear()
    {
        places.Clear();
        keyList.Clear();
        valueList.Clear();
    }

    /// <summary>
    /// Finds the keys again after the lists were read from a file; fails when a key stands there twice or lacks its value.
    /// </summary>
    public void Restore()
    {
        if (keyList.Count != valueList.Count)
            throw new InvalidDataException($"{keyList.Count} keys for {valueList.Count} values");
        places.Clear();
        for (int i = 0; i < keyList.Count; i++)
            places.Add(keyList[i], i);
    }

    void IJsonOnDeserialized.OnDeserialized() => Restore();
}
