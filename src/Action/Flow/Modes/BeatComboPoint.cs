namespace Qov;

public enum BeatComboPointType { Defeat, Damage }

/// <summary>What a blow or a fall is worth for the rush mode.</summary>
public static class BeatComboPoint
{
    const int DamageBase = 5, DefeatBase = 500, LongestCombo = 20;
    const float FastBonus = 1.2f, FastFrom = 0.5f;

    /// <summary>Each enemy of the combo adds a fifth, up to five times as much.</summary>
    public static float GetDefeatCountBonus(int defeatCount) => 1 + 0.2f * Math.Clamp(defeatCount, 0, LongestCombo);

    /// <param name="timeLeftRate">Of the time that the combo has.</param>
    public static float GetSpeedBonus(float timeLeftRate) => timeLeftRate >= FastFrom ? FastBonus : 1;

    /// <param name="damage">Of a blow; for a fall, the points that blows have brought since the last one.</param>
    public static int Create(BeatComboPointType type, bool beatCombo, int defeatCount, float comboDurationTimeLeftRate, int damage)
    {
        float count = beatCombo ? GetDefeatCountBonus(defeatCount) : 1, speed = beatCombo ? GetSpeedBonus(comboDurationTimeLeftRate) : 1;
        return (int)(type == BeatComboPointType.Defeat ? (damage + DefeatBase) * (count * speed) : (damage * 0.01f + DamageBase) * count);
    }
}
