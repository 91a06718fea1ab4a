using System.Runtime.InteropServices;
using GwSystem.GwTool;

namespace Qov.dtbattle;

// What its action sets and clips say about the damage of its skill.
public sealed partial class CharacterProxy
{
    /// <summary>Which of those it is whom a skill has called.</summary>
    int callNumber;

    /// <summary>Of the clip that plays, for whoever asks now.</summary>
    static readonly List<FrameEventKeyATKHData> blowsOfClip = new(16);
    static readonly List<int> ratesOfClip = new(16);

    /// <summary>Splits the damage of the running skill into hits, each so many percent.</summary>
    /// <param name="rates">None for those of the clip that plays.</param>
    /// <param name="isCreateCharacterSkill">They are for those whom it calls, one for each.</param>
    public void SetSkillDamageDivideRate(ReadOnlySpan<int> rates, bool isCreateCharacterSkill)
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

    ReadOnlySpan<int> RatesOfClip()
    {
        string clip = GetCharacterObject()?.Get<AnimatorController>()?.Current?.clipName ?? "";
        blowsOfClip.Clear();
        int whole = 0;
        var keys = FrameEventManager.Instance.SearchGetFrameEventData(HashString.Hash(clip))?.Keys ?? [];
        for (int i = 0; i < keys.Count; i++)
            if (keys[i] is FrameEventKeyATKHData { dtHitType: DtHitType.Damage, damage: > 0 } blow)
            {
                int place = blowsOfClip.Count;
                while (place > 0 && blowsOfClip[place - 1].beginSec > blow.beginSec)
                    place--;
                blowsOfClip.Insert(place, blow);
                whole += blow.damage;
            }
        ratesOfClip.Clear();
        foreach (var blow in blowsOfClip)
            ratesOfClip.Add((int)Math.Ceiling(blow.damage * 100.0 / whole));
        return CollectionsMarshal.AsSpan(ratesOfClip);
    }
}
