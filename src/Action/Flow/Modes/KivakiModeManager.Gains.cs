/*
 * Gathers the rush mode's points from combo events, from falls and blows in vsMode, and from
 * passing time. These sources meet in GainKivakiPoint, which applies the charge rate and ability
 * of the controlled character before raising the gauge. The PvP calculations only return amounts,
 * and give 0 without a setting or character.
 */
using static Qov.BattleManager;

namespace Qov;

// Where the rush mode's points come from.
public partial class KivakiModeManager
{
    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        switch (eventType)
        {
            case BattleEventType.GainBeatComboPoint:
                GainKivakiPoint((int)arg1);
                break;
            // Outside vsMode a fall already pays through GainBeatComboPoint, which
            // BeatComboManager in turn doesn't push in vsMode, so no fall is paid twice.
            case BattleEventType.Dead when BattleManager.Instance.vsMode:
                GainKivakiPoint(GetGainPointOnPvPCharacterDead(KivakiModeSetting.GetPvPSetting(), targetObj as CharacterObject));
                break;
            // Unlike falls, blows bring nothing while the mode is active.
            case BattleEventType.Damage when BattleManager.Instance.vsMode && !ModeActive:
                var setting = KivakiModeSetting.GetPvPSetting();
                GainKivakiPoint(GetGainPointOnPvPCharacterDamage(setting, targetObj as CharacterObject, (int)arg1));
                break;
            case BattleEventType.OnStageStart:
                OnStageStart();
                break;
            case BattleEventType.OnStageEnd:
                OnStageEnd();
                break;
        }
    }

    public void GainKivakiPoint(int points)
    {
        if (TeamManager.Instance.GetControllerCharacter() is { Status: { } status } led)
        {
            // 500 points at a rate of 120 become 600, and the ability's share is then worked out
            // from those 600. Without a controlled character or status the points go in unscaled.
            points = Round(points * KivakiModeSetting.GetKivakiGaugeChargeRate(status.GetStatueType()) * 0.01f);
            points += led.Affect.CharacterStatusConfig.CalcConfigValue(CharacterStatusConfigType.KivCharge, points);
        }
        // A negative result is dropped, so a gain can't lower the gauge.
        CurrentKivakiPoint += Math.Max(points, 0);
    }

    void GainByTime(float seconds)
    {
        if (ModeActive || !gainsByItself)
            return;
        // The fraction is carried over: 0.7 and then 0.6 seconds make 1.3, which pays one second
        // and keeps 0.3. While the mode is active nothing accumulates.
        gainSeconds += seconds;
        int whole = (int)gainSeconds;
        gainSeconds -= whole;
        if (whole > 0)
            GainKivakiPoint(whole * (KivakiModeSetting.GetPvPSetting()?.autoGainPointPerSec ?? 0));
    }

    /// <summary>Some bring full gauges with them.</summary>
    static int CalcInitialKivakiPoint()
    {
        int gauges = 0;
        TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam)?.ExecTeamMember(member =>
        {
            // Values are whole gauges and add up over the team: members with 1 and 2 start with 3
            // times the capacity. Without a team the result is 0.
            foreach (var affect in member.Affect.GetBaseAffectList(BaseAffectType.BASE_KIVSTC_CHAGE))
                gauges += affect.GetParamValue(0, limit: true);
        });
        return gauges * KivakiGaugePointCapacity;
    }

    public static int GetGainPointOnPvPCharacterDead(KivakiModeSetting.PvPGaugeSetting? setting, CharacterObject? character)
    {
        if (setting is null || character is null)
            return 0;
        // Settings are in gauges, so 0.5 yields half of KivakiGaugePointCapacity. Any side but
        // Enemy counts as the player's.
        float gauges = (character.Side, character.IsCharacterAttribute(CharacterAttribute.SkillCharacter)) switch
        {
            (CharacterSide.Enemy, false) => setting.gainGaugeOnEnemyDead,
            (CharacterSide.Enemy, true) => setting.gainGaugeOnEnemyDeadSkillCharacter,
            (_, false) => setting.gainGaugeOnPlayerDead,
            (_, true) => setting.gainGaugeOnPlayerDeadSkillCharacter,
        };
        return Round(gauges * KivakiGaugePointCapacity);
    }

    public static int GetGainPointOnPvPCharacterDamage(KivakiModeSetting.PvPGaugeSetting? setting, CharacterObject? character, int damage)
    {
        // Damage of 0 or less leaves here, before the guaranteed minimum could pay for it.
        if (setting is null || character is null || damage <= 0)
            return 0;
        float percent = (character.Side, character.IsCharacterAttribute(CharacterAttribute.SkillCharacter)) switch
        {
            (CharacterSide.Enemy, false) => setting.gainPointOnEnemyDamage,
            (CharacterSide.Enemy, true) => setting.gainPointOnEnemyDamageSkillCharacter,
            (_, false) => setting.gainPointOnPlayerDamage,
            (_, true) => setting.gainPointOnPlayerDamageSkillCharacter,
        };
        // At 2 percent, 300 damage gives 6 points; with a minimum of 10 it gives 10. The charge
        // rate is applied afterwards, so the final gain can still differ from the minimum.
        return Math.Max(Round(percent * damage * 0.01f), setting.gainPointOnDamageMinWarranty);
    }

    /// <summary>Halves go to the even neighbour.</summary>
    static int Round(float value) => (int)MathF.Round(value);
}
