namespace Qov;

/// <summary>What tunes the damage of the action battle.</summary>
public sealed partial class BattleDamageParam : Record
{
    public sealed partial class Param : Record
    {
        /// <summary>How much the attacker's strength and the receiver's defence count.</summary>
        public int OffensePowerCoeff, DefensePowerCoeff;

        /// <summary>The share of his strength that no defence takes away. Not against players.</summary>
        public float MinimumDamageGuarantee;

        /// <summary>Percent; the second makes a blow so much weaker or stronger, at most.</summary>
        public int CriticalDamagePercent = 100, RandomDamagePercent;

        /// <summary>What everybody has beside his defence, against players.</summary>
        public int DefensePowerIgnoreCounterCoeff;
    }

    static BattleDamageParam? current;

    /// <summary>For quests, against players, and where minds alone fight against players.</summary>
    public List<Param> param = [];

    [MasterTable]
    public static void Use(BattleDamageParam? table) => current = table;

    public static Param? GetParameter(int battleKind) => current?.param.ElementAtOrDefault(battleKind) ?? current?.param.FirstOrDefault();
}

/// <summary>Against players a special skill is worth more after some blows: a row for each number of them.</summary>
public sealed partial class BattlePvpComboParam : Record
{
    public sealed partial class Param : Record
    {
        /// <summary>Factors; the second where minds alone fight.</summary>
        public float magnification = 1, magnificationAIAutoBattle = 1;
    }

    static BattlePvpComboParam? current;

    public List<Param> param = [];

    [MasterTable("battle_combo_param")]
    public static void Use(BattlePvpComboParam? table) => current = table;

    /// <summary>Past its end the last one counts.</summary>
    public static float GetMagnification(bool isAutoBattle, int step)
    {
        if (current?.param is not { Count: > 0 } rows)
            return 1;
        var row = rows[Math.Clamp(step, 0, rows.Count - 1)];
        return isAutoBattle ? row.magnificationAIAutoBattle : row.magnification;
    }
}
