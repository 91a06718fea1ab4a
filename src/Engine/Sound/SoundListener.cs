namespace Qov.Engine;

/// <summary>Makes its object, usually a camera, the ear of the player.</summary>
public sealed class SoundListener : Component
{
    protected internal override void OnEnabled() => Sounds.Listener = Object;
}
