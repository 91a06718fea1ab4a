namespace Qov;

/// <summary>The statue's rarity.</summary>
public sealed partial class FsmEventRarity() : Comparison("Rarity")
{
    [Authored] public int rarity;

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish(); // it is asked on, but nobody waits for it
    }

    protected override float? Value => Fighter?.Rarity;
    protected override float Wanted => rarity;
}
