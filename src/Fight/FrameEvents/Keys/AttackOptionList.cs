using static Qov.AttackData;

namespace Qov;

/// <summary>Options of a blow as they are written: "HitStopVanish_12,HitOnce". What is no option is passed over.</summary>
public sealed class AttackOptionList
{
    /// <summary>Others have a field of their own, or are given by the game.</summary>
    const Option Written = Option.CharacterCrash | Option.BindBoneRotation | Option.PullMove | Option.FixedDamage | Option.FixedDamageNowHp
        | Option.HitStopVanish | Option.PutBullet | Option.PutMagnetLevel | Option.ChangeTarget | Option.Suicide
        | Option.HitEffectPlayAttacker | Option.GetFamiliarPoint | Option.HitEffectRotation | Option.BomberAttack | Option.ClearAllBuff
        | Option.GetFearPoint | Option.HitStopDraw | Option.FixedDamageAbsolute | Option.BodyBomb | Option.HitOnce
        | Option.ToReleseTimeStop | Option.PauseInHitStop | Option.ClearHitAttack | Option.ManageWallBulletCollisionTime;

    readonly Dictionary<Option, int> numbers = [];

    public AttackOptionList(string text)
    {
        if (text.StartsWith("BOX", StringComparison.Ordinal))
            return;
        foreach (string item in text.Split(','))
        {
            string[] parts = item.Split('_');
            if (!EnumUtil.TryParse(parts[0], out Option option) || (option & Written) == 0)
                continue;
            Flags |= option;
            if (parts.Length > 1 && int.TryParse(parts[1], out int number))
                numbers[option] = number;
        }
    }

    public Option Flags { get; }

    /// <summary>The option's number; otherwise, if it has none.</summary>
    public int NumberOf(Option option, int otherwise) => numbers.GetValueOrDefault(option, otherwise);

    public bool TryGetNumber(Option option, out int number) => numbers.TryGetValue(option, out number);
}
