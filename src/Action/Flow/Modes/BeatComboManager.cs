/*
 * Tracks the combo of fallen enemies outside vsMode and turns blows and falls into points. Init
 * subscribes to battle events; from then on damage collects points, and a fall scores them, raises
 * the count and refills the time that Update drains. Points leave through the GainBeatComboPoint
 * event, which the rush mode adds to its gauge.
 */
using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov;

/// <summary>Enemies that fall in quick succession. Each gives the next one more time, and points for the rush mode.</summary>
public class BeatComboManager
{
    bool comboActive;

    /// <summary>Points of blows since the last fall.</summary>
    public int DamageGainPointTotal { get; private set; }

    /// <summary>What the falls of this combo have brought.</summary>
    public List<int> ComboPointList { get; } = new(32);

    public int DefeatCount { get; set; }
    /// <summary>
    /// The clamp keeps the rate below within 0 to 1.
    /// </summary>
    public float ComboDurationTimeLeft { get; set => field = Math.Clamp(value, 0, GameConst.BeatComboDurationTime); }

    public bool ComboActive => comboActive && ComboDurationTimeLeft > 0;
    public float ComboDurationTimeLeftRate => ComboDurationTimeLeft / GameConst.BeatComboDurationTime;
    public float DefeatCountBonus => ComboActive ? BeatComboPoint.GetDefeatCountBonus(DefeatCount) : 1;

    public void Init() => BattleManager.Instance.RegistBattleEvent(BattleEventCallback);

    public void Clear() => EndCombo();

    public void Update()
    {
        if (!ComboActive || PauseManager.Instance.IsPauseType(PauseType.BattleStandstill))
            return;
        // A pace of 0.8 makes 5 seconds last 6.25.
        ComboDurationTimeLeft -= TimeManager.DeltaTime * Pace();
        if (ComboDurationTimeLeft <= 0)
            EndCombo();
    }

    /// <summary>Some give their team more time.</summary>
    static float Pace()
    {
        const int Permille = 1000;
        var abilities = TeamManager.Instance.GetControllerCharacter()?.Affect.CharacterStatusConfig;
        int longer = Permille + (abilities?.CalcConfigValue(CharacterStatusConfigType.ComboGaugeRate, Permille) ?? 0);
        // An ability value of 250 gives 1000 / 1250 = 0.8. A sum below 1 returns 0, which avoids
        // the division and lets the time stand.
        return longer < 1 ? 0 : (float)Permille / longer;
    }

    /// <summary>As it was when the battle was stored.</summary>
    public void ResetStatus(bool active, int defeatCount, float comboDurationTimeLeft, IEnumerable<int> comboPointList,
        int damagePointGainTotal)
    {
        // Empties ComboPointList and pushes EndBeatCombo before the stored values go in, so
        // comboPointList must not be that same list.
        EndCombo();
        comboActive = active;
        DefeatCount = defeatCount;
        ComboDurationTimeLeft = comboDurationTimeLeft;
        ComboPointList.AddRange(comboPointList);
        DamageGainPointTotal = damagePointGainTotal;
    }

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        if (targetObj is not CharacterObject { Side: CharacterSide.Enemy } enemy || BattleManager.Instance.vsMode)
            return;
        // A blow on an enemy already dead, or without status, brings nothing.
        if (eventType == BattleEventType.Dead)
            OnDefeat();
        else if (eventType == BattleEventType.Damage && enemy.Status?.IsDead() == false)
            DamageGainPointTotal += Score(BeatComboPointType.Damage, (int)arg1);
    }

    int Score(BeatComboPointType type, int damage) =>
        BeatComboPoint.Create(type, ComboActive, DefeatCount, ComboDurationTimeLeftRate, damage);

    void OnDefeat()
    {
        // Scored before count and time change, so the bonuses reflect the combo as the fall found
        // it. With 40 collected points, a count of 2 and 0.6 of the time left, this is (40 + 500)
        // * 1.4 * 1.2, cut to 907.
        int points = Score(BeatComboPointType.Defeat, DamageGainPointTotal);
        // Read before comboActive is set, or no fall would ever count as the first.
        bool isFirst = !ComboActive;
        comboActive = true;
        DefeatCount = isFirst ? 1 : DefeatCount + 1;
        ComboDurationTimeLeft = GameConst.BeatComboDurationTime;
        // The log holds the longest combo, so only a higher count replaces it.
        if (DefeatCount > BattleManager.Instance.battleLog.GetLogDataValue(BattleLogManager.LogType.Combo))
            BattleManager.Instance.SendLog(BattleLogManager.LogType.Combo, DefeatCount, isAdd: false);
        if (isFirst)
            BattleManager.Instance.PushEvent(BattleEventType.BeginBeatCombo);
        GainComboPoint(points);
        DamageGainPointTotal = 0;
    }

    void GainComboPoint(int points)
    {
        // Summed before adding, so that listeners get the gain and the total it is added to.
        int before = ComboPointList.Sum();
        ComboPointList.Add(points);
        BattleManager.Instance.PushEvent(BattleEventType.GainBeatComboPoint, null, points, before);
    }

    void EndCombo()
    {
        comboActive = false;
        DefeatCount = DamageGainPointTotal = 0;
        ComboDurationTimeLeft = 0;
        ComboPointList.Clear();
        // Pushed even if no combo was running, as Clear and ResetStatus come here unconditionally.
        BattleManager.Instance.PushEvent(BattleEventType.EndBeatCombo);
    }
}
