namespace Qov;

/// <summary>Whoever can be struck.</summary>
public abstract partial class HitReceiver : Component
{
    /// <summary>How hits find him.</summary>
    public enum Status { Default, Armor, Through, Counter, ArmorType2, CounterType2, CharacteristicCounter }
}
