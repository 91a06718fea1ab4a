using GwSystem.GwTool;

namespace Qov.dtbattle;

// What its action sets and clips say about the damage of its skill.
public sealed partial class CharacterProxy
{
    /// <summary>Which of those it is whom a skill has called.</summary>
    int callNumber;

    /// <summary>Splits the damage of the running skill into hits, each so many percent.</summary>
    /// <param name="rates">None for those of the clip that plays.</param>
    /// <param name="isCreateCharacterSkill">They are for those whom it calls, one for each.</param>
    public void SetSkillDamageDivideRate(int[] rates, bool isCreateCharacterSkill)
    {
        if (rates.Length == 0)
            rates = RatesOfClip();
        if (rates.Length == 0 || Numbers?.Damage is not { } damage)
            return;
        if (isCreateCharacterSkill)
            damage.SetShares(rates);
        else if (SubAttribute == CharacterSubAttribute.CreateSkill)
            damage.SetRatesOf(callNumber, rates);
        else
            damage.SetRates(rates);
    }

    int[] RatesOfClip()
    {
        string clip = GetCharacterObject()?.Get<AnimatorController>()?.Current?.clipName ?? "";
        var keys = FrameEventManager.Instance.SearchGetFrameEventData(HashString.Hash(clip))?.Keys ?? [];
        int[] shares = [.. keys.OfType<FrameEventKeyATKHData>().Where(static key => key is { dtHitType: DtHitType.Damage, damage: > 0 })
            .OrderBy(static key => key.beginSec).Select(static key => key.damage)];
        int whole = shares.Sum();
        return Array.ConvertAll(shares, share => (int)Math.Ceiling(share * 100.0 / whole));
    }
}
