namespace Qov;

/// <summary>How fast the rush mode's gauges fill, and what it does to those who fight in it.</summary>
public sealed partial class KivakiModeSetting : Record
{
    public sealed partial class StatueModeInfo : Record
    {
        public StatueType type;

        /// <summary>Of all points, in percent, while a statue of this type is led.</summary>
        public int gaugeChargeRate = 100;
    }

    /// <summary>Shares are percents.</summary>
    public sealed partial class BattleModeSetting : Record
    {
        public float dealDamageRate = GameConst.KivakiAffectDealDamageRate, receiveDamageRate = GameConst.KivakiAffectReceiveDamageRate;

        /// <summary>What each living member lends to a blow, by his type, and what the mode takes from whoever leads them.</summary>
        public float uniteBraveDamageRate, uniteIntelliDamageRate, uniteTenacityDamageRate, uniteMaverickDamageRate, uniteHpReduceRate;

        public int uniteBonusRate;

        /// <summary>What each living member gives up for the one who is led.</summary>
        public float sacrificeBraveAddDEFRate, sacrificeIntelliRecoverHpRate, sacrificeTenacityAddATKRate, sacrificeUniteAddDEFRate,
            sacrificeMaverickAddATKRate, sacrificeHpReduceRate;

        public int sacrificeUniteSpeedUpRate, sacrificeMaverickSpeedUpRate;
    }

    /// <summary>Against players the gauges fill by themselves, by blows and by falls.</summary>
    public sealed partial class PvPGaugeSetting : Record
    {
        public int autoGainPointPerSec;

        /// <summary>In gauges.</summary>
        public float gainGaugeOnPlayerDead, gainGaugeOnPlayerDeadSkillCharacter, gainGaugeOnEnemyDead, gainGaugeOnEnemyDeadSkillCharacter;

        /// <summary>In percent of the damage.</summary>
        public float gainPointOnPlayerDamage, gainPointOnPlayerDamageSkillCharacter, gainPointOnEnemyDamage,
            gainPointOnEnemyDamageSkillCharacter;

        public int gainPointOnDamageMinWarranty;
    }

    static KivakiModeSetting? kivakiModeSetting;

    public List<StatueModeInfo> statueModeInfoList = [];

    /// <summary>In quests, then against players.</summary>
    public List<BattleModeSetting> modeSettingList = [];

    public List<PvPGaugeSetting> pvpGaugeSettingList = [];

    [MasterTable("kivakimode_setting")]
    public static void Use(KivakiModeSetting table) => kivakiModeSetting = table;

    /// <summary>Null until the table is there.</summary>
    public static BattleModeSetting? GetModeSetting(BattleManager.BattleMode battleMode) => battleMode switch
    {
        BattleManager.BattleMode.None => null,
        BattleManager.BattleMode.Vorlan => kivakiModeSetting?.modeSettingList.ElementAtOrDefault(0),
        _ => kivakiModeSetting?.modeSettingList.ElementAtOrDefault(1),
    };

    public static int GetKivakiGaugeChargeRate(StatueType type)
    {
        if (kivakiModeSetting is { } setting)
            foreach (var info in setting.statueModeInfoList)
                if (info.type == type)
                    return info.gaugeChargeRate;
        return 100;
    }

    public static PvPGaugeSetting? GetPvPSetting() => kivakiModeSetting?.pvpGaugeSettingList.FirstOrDefault();
}
