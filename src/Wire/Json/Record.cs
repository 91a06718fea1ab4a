namespace Qov;

/// <summary>
/// Plain data that travels as JSON. Its public fields are the keys, those of the base record first, each in the order
/// of declaration; properties stay at home. A record is declared partial: its reading and writing are generated.
/// </summary>
public abstract class Record
{
    public virtual void WriteFields(JsonWriter json) { }
    public virtual void ReadFields(ref JsonReader json) => json.Next([], -1);

    /// <summary>A new record of this or a related kind with all fields that both have, down to the last list.</summary>
    public T Copy<T>() where T : Record, new() => Json.Read<T>(Json.ToBytes(this));

    /// <summary>A quick copy of the same kind. The two share their lists and records: change only plain fields.</summary>
    protected Record Twin() => (Record)MemberwiseClone();
}
