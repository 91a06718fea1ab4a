namespace Qov;

/// <summary>Takes the hits of a character: filters them, and once a frame lets them be felt.</summary>
public partial class AttackReceiver : Component
{
    /// <summary>How hits find the character.</summary>
    public enum Status { Default, Armor, Through, Counter, ArmorType2, CounterType2, CharacteristicCounter }

    public Status ReceiveStatus { get; set; }
    public int ForceDownValue { get; set; }
    public bool CounterSucceed { get; set; }

    public void ApplyAttackReaction() { }
    public void StartTimerInvincible(float sec) { }
}
