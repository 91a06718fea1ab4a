namespace Qov.dtbattle;

/// <summary>A unit's own values, before anything works on them.</summary>
public sealed class CharacterParameter
{
    /// <param name="bossHp">The HP of a raid's boss, who is weakened by many players; below 1 for everybody else.</param>
    public CharacterParameter(BaseStatueInfo statue, long bossHp)
    {
        Statue = statue;
        IsBoss = bossHp >= 1;
        MaxHp = IsBoss ? bossHp : statue.hp;
        if (CharacteristicTable.GetAffectList(statue.characteristicList) is [var first, ..])
            Characteristic = first;
    }

    public BaseStatueInfo Statue { get; }
    public bool IsBoss { get; }
    public long MaxHp { get; }
    public int MaxSp => 0;
    public int BoostCount => 0;
    public int CriticalResist => 0;
    public float CriticalDamageRate => 1;

    /// <summary>The first of the unit's characteristics decides whom it hits harder.</summary>
    public CharacteristicTable.Affect? Characteristic { get; }
}
