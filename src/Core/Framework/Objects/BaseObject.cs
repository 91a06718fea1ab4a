using System.Numerics;

namespace GwSystem.GwObject;

/// <summary>Makes its scene object one that others find by a handle.</summary>
public partial class BaseObject : Component
{
    ObjectHandle handle;

    /// <summary>Given by the object's manager before anybody uses it; it keeps the first one.</summary>
    public ObjectHandle Handle
    {
        get => handle;
        set
        {
            if (handle.Invalid)
                handle = value;
        }
    }

    /// <summary>What kind of object it is.</summary>
    public HashString ObjectTag { get; private set; }

    public void SetObjectTag(string? tag) => ObjectTag = HashString.Create(tag);

    public Vector3 Position { get => Object.Position; set => Object.Position = value; }
    public Quaternion Rotation { get => Object.Rotation; set => Object.Rotation = value; }
    public Vector3 LocalScale { get => Object.LocalScale; set => Object.LocalScale = value; }
    public Vector3 Forward => Object.Forward;

    public virtual void Offset(Vector3 way) => Position += way;

    /// <summary>Puts it elsewhere.</summary>
    /// <param name="basePosition">Where the way begins, for objects that don't go through walls.</param>
    public virtual void Warp(Vector3 basePosition, Vector3 targetPosition) => Position = targetPosition;

    /// <summary>Turns it about its own axes.</summary>
    public void Rotate(Quaternion rotation) => Rotation *= rotation;
}
