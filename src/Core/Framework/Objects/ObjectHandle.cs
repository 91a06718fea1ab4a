using System.Text.Json.Serialization;

namespace GwSystem.GwObject;

/// <summary>
/// Stands for an object without holding it: whoever keeps one asks the object's manager whether there is still something behind
/// it. Only handles of the same <see cref="HandleManager"/> can be compared.
/// </summary>
[JsonConverter(typeof(ObjectHandleConverter))]
public struct ObjectHandle : IEquatable<ObjectHandle>
{
    bool init;

    public static ObjectHandle InvalidObjectHandle => default;

    /// <summary>0 stands for nothing.</summary>
    public int Id { get; set; }

    public readonly bool Valid => Id != 0;
    public readonly bool Invalid => Id == 0;

    /// <summary>Only the first time counts.</summary>
    public void Init(int setId)
    {
        if (!init)
        {
            Id = setId;
            init = true;
        }
    }

    public static bool operator ==(ObjectHandle left, ObjectHandle right) => left.Id == right.Id;
    public static bool operator !=(ObjectHandle left, ObjectHandle right) => left.Id != right.Id;
    public readonly bool Equals(ObjectHandle other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is ObjectHandle handle && handle.Id == Id;
    public override readonly int GetHashCode() => Id;
    public override readonly string ToString() => $"object {Id}";
}
