namespace Qov;

/// <summary>The HP of a character, and whether it still takes part. A pair has one life.</summary>
public sealed class CharacterLife
{
    enum Stage { Fights, KnockedOut, Disappeared }

    Stage stage;

    /// <summary>The share of its HP with which it will rise; none if it won't.</summary>
    float? revival;

    public int Hp { get; private set; } = 1;
    public int HpMax { get; private set; } = 1;
    public bool IsDead => Hp <= 0;
    public bool IsKnockedOut => stage == Stage.KnockedOut;
    public bool IsDisappeared => stage == Stage.Disappeared;

    /// <summary>For good: nobody waits for it any longer.</summary>
    public bool IsRetired => stage != Stage.Fights;
    public bool IsRevivalReserved => revival is not null;

    public void Begin(int most)
    {
        Hp = HpMax = Math.Max(GameConst.AffectedMaxHpMin, most);
        stage = Stage.Fights;
        revival = null;
    }

    public void SetHp(int value) => Hp = Math.Clamp(value, 0, HpMax);

    /// <summary>It keeps the share that it had.</summary>
    public void ChangeMost(int most)
    {
        most = Math.Max(GameConst.AffectedMaxHpMin, most);
        if (most == HpMax)
            return;
        int hp = IsDead ? 0 : Math.Max(1, (int)((long)Hp * most / HpMax));
        HpMax = most;
        Hp = hp;
    }

    /// <summary>Who has fallen can only be revived.</summary>
    /// <returns>What was regained.</returns>
    public int Recover(int value)
    {
        if (IsDead)
            return 0;
        int before = Hp;
        SetHp((int)Math.Min((long)Hp + value, HpMax));
        return Hp - before;
    }

    public int RecoverByRate(float rate) => Recover((int)MathF.Round(HpMax * rate));

    public void KnockOut()
    {
        if (IsDead)
            stage = Stage.KnockedOut;
    }

    public void Disappear(bool evenAlive)
    {
        if (evenAlive || IsDead)
            stage = Stage.Disappeared;
    }

    public void Reserve(float? rate) => revival = rate;

    public void Revive()
    {
        if (revival is not { } rate)
            return;
        revival = null;
        stage = Stage.Fights;
        SetHp(Math.Max(1, Hp + (int)MathF.Round(HpMax * rate)));
    }

    /// <summary>As good as new.</summary>
    public void Refill() => Begin(HpMax);
}
