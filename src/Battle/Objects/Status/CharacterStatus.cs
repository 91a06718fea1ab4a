/*
 * Tracks HP and life separately: HP at 0 makes IsDead true, but the character is retired only once
 * DoKnockOut or DoDisappear is called. InitializeHp has to run first, since HP start at 0. It is
 * also what sets life back to Alive; recovering HP leaves life as it is.
 */
namespace Qov;

/// <summary>HP, life, powers and skills of a character of the action battle.</summary>
public class CharacterStatus : BaseStatus
{
    /// <summary>Below this share of its HP a character is about to fall.</summary>
    const float MoribundRate = 0.3f;

    enum Life { Alive, KnockedOut, Disappeared }

    int hp, hpMax = 1, offensePower = 1, defensePower = 1;
    Life life;
    readonly int[] skills = Enumerable.Repeat(GameConst.InvalidSkillId, (int)SkillSlotType.Count).ToArray();

    public static bool IsMoribundHp(int hp, int hpMax) => hp <= hpMax * MoribundRate;

    public void InitializeHp(int most)
    {
        hp = hpMax = Math.Max(1, most);
        life = Life.Alive;
    }

    public void InitializePowers(int offense, int defense) => (offensePower, defensePower) = (offense, defense);

    public void SetSkillId(SkillSlotType slot, int id) => skills[(int)slot] = id;
    public int GetSkillId(SkillSlotType slot) => skills[(int)slot];
    public bool CanUseSkill(SkillSlotType slot) => GetSkillId(slot) != GameConst.InvalidSkillId && !IsDead();

    public int GetOffensePower() => offensePower;
    public int GetDefensePower() => defensePower;

    public int GetHp() => hp;
    public int GetHpMax() => hpMax;
    public void SetHp(int value) => hp = Math.Clamp(value, 0, hpMax);

    /// <summary>
    /// Returns what was really gained: 30 on 90 of 100 HP gives 10. The sum is made as a long, so a
    /// huge value cannot overflow before it is capped.
    /// </summary>
    public int RecoverHp(int value)
    {
        int before = hp;
        SetHp((int)Math.Min((long)hp + value, hpMax));
        return hp - before;
    }

    public int RecoverHpByRate(float rate) => RecoverHp((int)MathF.Round(hpMax * rate));

    public bool IsDead() => hp <= 0;
    public bool IsKnockOut() => life == Life.KnockedOut;
    public bool IsDisappeared() => life == Life.Disappeared;
    public bool IsRetired() => life != Life.Alive;
    public void ForceKill() => hp = 0;

    public void DoKnockOut()
    {
        if (IsDead())
            life = Life.KnockedOut;
    }

    /// <summary>
    /// With isSkipDeadCheck a living character leaves too and keeps its HP, so it is retired
    /// without being dead.
    /// </summary>
    public void DoDisappear(bool isSkipDeadCheck = false)
    {
        if (isSkipDeadCheck || IsDead())
            life = Life.Disappeared;
    }
}
