/*
 * Keeps the gauge and the stages of the reversal mode and sends their look to the display. The
 * AddGauge methods fill currentGauge; once it is full, StartMode turns the mode on and NextTurn
 * counts its turns down. StartOverKill raises a running mode to the finishing stage and
 * StartFinish picks its ending, so the three only take effect in that order. EndMode and
 * EndAreaBattle drop the stages together through ResetMode. Show remembers the look in effectType,
 * from which SetEffectDraw brings it back.
 */
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

public enum FinishType { Non, FinishA, FinishB }

/// <summary>The look that is shown.</summary>
public enum ReversalType { Non, Reversal, OverKill, FinishA, FinishB }

/// <summary>
/// The player's comeback: a gauge fills while his team fights and suffers; once it is full he may start a mode in which the
/// team is faster for some turns, and which may draw out the last kill into a finish of its own.
/// </summary>
public sealed class ReversalManager
{
    /// <summary>
    /// The gauge counts in hundredths of a point: 100 points times PowerGauge give 10000, a full
    /// gauge.
    /// </summary>
    const int PowerGauge = 100, MaxGauge = 10000;
    /// <summary>
    /// Rates are parts of 10000, so a rate of 10000 leaves a value as it is.
    /// </summary>
    internal const int MaxRate = 10000;

    internal BattleManager battle = null!;

    readonly ReversalModeCommand mode = new();

    public bool enable { get; set; } = true;
    public int currentGauge { get; set; }
    public bool active { get; set; }
    /// <summary>
    /// The methods here raise it only while active is set, and ResetMode clears both together.
    /// </summary>
    public bool overKill { get; set; }

    /// <summary>The finishing stage begins as soon as the presentation has shown the hit that led to it.</summary>
    public bool OverKillReservation { get; set; }

    public FinishType finishType { get; set; }
    /// <summary>
    /// Makes IsOverKillEnd true before the finish itself has started; StartFinish clears it, even
    /// when it then refuses to start.
    /// </summary>
    public bool OverKillFinishReservation { get; set; }
    /// <summary>
    /// Turns left, out of the startTurn that the mode began with; the ratio of the two gives the
    /// shown percentage and the refund in EndAreaBattle.
    /// </summary>
    public int activeTurn { get; set; }
    public int startTurn { get; set; }

    /// <summary>The first area has begun.</summary>
    public bool nextBattle { get; set; }

    public bool drawEffect { get; set; } = true;
    public ObjectHandle objCharaHandle { get; set; }
    public TeamType UsedTeamType { get; set; }
    public ReversalType effectType { get; set; }

    [JsonIgnore]
    public ObjectHandle FinalDeadCharaHandle { get; private set; }

    /// <summary>
    /// The mode's look has been started; it keeps ShowMode from starting it twice and must be
    /// cleared wherever the mode ends.
    /// </summary>
    bool enableEffect;

    /// <summary>
    /// Without a parameter table the reversal stays disabled after Init, additions count as 0 and
    /// rates as MaxRate.
    /// </summary>
    DtBattleDamageParam.Param? Tuning => battle.DamageParam;

    public void Init()
    {
        enable = Tuning is { reversalEnable: 1 };
        currentGauge = (Tuning?.reversalStartGauge ?? 0) * PowerGauge;
        drawEffect = true;
        active = overKill = OverKillReservation = OverKillFinishReservation = nextBattle = enableEffect = false;
        finishType = FinishType.Non;
        activeTurn = startTurn = 0;
        objCharaHandle = FinalDeadCharaHandle = default;
        UsedTeamType = TeamType.None;
    }

    /// <summary>
    /// Handles change when a saved battle is loaded, so the saved user must be mapped to the new
    /// one.
    /// </summary>
    public void LoadInit(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc) => objCharaHandle = changeObjHandleFunc(objCharaHandle);

    public void AddGaugePower(int gauge, ObjectHandle useCharaHandle)
    {
        if (!enable || battle.teamManager.GetTeamType(useCharaHandle) != TeamType.Player)
            return;
        // The status bonus is worked out from the plain amount and added on top, before the cap is
        // applied.
        if (battle.GetCharacter(useCharaHandle) is { } character)
            gauge += character.Affects.CharacterStatusConfig.CalcConfigValue(DTCharacterStatusConfigType.KivCharge, gauge);
        currentGauge = Math.Min(currentGauge + gauge, MaxGauge);
    }

    public void AddGauge(int gauge, ObjectHandle handle) => AddGaugePower(gauge * PowerGauge, handle);
    public void AddGaugeDamage(ObjectHandle handle) => AddGaugePower(Tuning?.reversalAddGaugeDamage ?? 0, handle);
    public void AddGaugeDead(ObjectHandle handle) => AddGaugePower(Tuning?.reversalAddGaugeDead ?? 0, handle);
    /// <summary>
    /// Sets the gauge whatever the team and even when the reversal is disabled, unlike
    /// AddGaugePower; 50 points become 5000.
    /// </summary>
    public void SetDirectGauge(int gauge) => currentGauge = Math.Clamp(gauge * PowerGauge, 0, MaxGauge);
    /// <summary>
    /// Asks for 10000 / 100 = 100 points, enough to fill an empty gauge at once.
    /// </summary>
    public void Continue(ObjectHandle handle) => AddGauge(MaxGauge / PowerGauge, handle);

    public bool IsEnable() => enable;
    public bool IsActive() => active;
    public bool IsOverKill() => overKill;
    public bool IsOverKillFinish() => finishType != FinishType.Non;
    public bool IsActive(ObjectHandle handle) => active && battle.teamManager.GetTeamType(handle) == UsedTeamType;
    /// <summary>
    /// With one turn left, the next NextTurn of this team brings the count to 0.
    /// </summary>
    public bool IsActiveFinalTurn(ObjectHandle handle) => activeTurn <= 1 && IsActive(handle);
    public int GetActiveTurn() => active ? activeTurn : 0;
    /// <summary>
    /// While the mode runs, this is the share of turns left, so 2 of 3 give 66; otherwise it is the
    /// gauge in points, so 5050 gives 50.
    /// </summary>
    public int GetGaugePercent() => active ? activeTurn * 100 / Math.Max(1, startTurn) : currentGauge / PowerGauge;
    public bool CanUseReversalMode() => !active && !battle.IsPriorInputWait && currentGauge >= MaxGauge;

    /// <summary>
    /// Speeds up only the team that started the mode: 120 at a rate of 15000 becomes 180. The
    /// product is taken as long so that it can't overflow before the division.
    /// </summary>
    public int AddSpeed(int speed, ObjectHandle useCharaHandle) =>
        IsActive(useCharaHandle) ? (int)((long)speed * GetAddSpeedUpRate() / MaxRate) : speed;
    public int GetAddSpeedUpRate() => Tuning?.reversalAddSpeedUpRate ?? MaxRate;
    public int GetAddSkillCoolTimeRate() => Tuning?.reversalAddSkillCoolTimeRate ?? MaxRate;
    public int GetAddSkillStock() => Tuning?.reversalAddSkillStock ?? 0;

    public void StartMode(ObjectHandle useCharaHandle)
    {
        if (!enable || active || !CanUseReversalMode())
            return;
        // The user and his team are set before active, since IsActive compares teams with
        // UsedTeamType and Show sends both on. The gauge stays as it is until the mode ends.
        objCharaHandle = useCharaHandle;
        UsedTeamType = battle.teamManager.GetTeamType(useCharaHandle);
        if (UsedTeamType == TeamType.None)
            return;
        active = true;
        overKill = false;
        activeTurn = startTurn = Tuning?.reversalMaxTurn ?? 0;
        ShowMode(isLoopStart: false);
    }

    void ShowMode(bool isLoopStart)
    {
        if (!active || enableEffect || UsedTeamType == TeamType.None)
            return;
        Show(true, ReversalType.Reversal, isLoopStart);
        enableEffect = true;
    }

    /// <summary>A turn has ended; true when the display has something new to show.</summary>
    public bool NextTurn(ObjectHandle useCharaHandle)
    {
        if (!active)
            return true;
        if (!IsActive(useCharaHandle))
            return false;
        // Only turns of the mode's own team count, so a mode of 3 turns ends with that team's
        // third. If the whole team is dead, the rest is cut short.
        activeTurn = IsTeamDead ? 0 : Math.Max(activeTurn - 1, 0);
        if (activeTurn > 0)
            return false;
        // In the finishing stage, running out of turns plays the finish but leaves active and
        // overKill set; EndMode or EndAreaBattle clears them later.
        if (overKill)
        {
            battle.Show(CharacterProxyEventType.OverKillFinish, new BattleCharacterBaseCommand());
            battle.Presentation.PlayFinishDeaths();
            battle.timeStopManager.DirectEndTimeStop(true);
            battle.timeSkipManager.DirectEndTimeSkip(true);
        }
        else
        {
            // Must be cleared before Show, which takes over the type Non into effectType only when
            // the mode is no longer active.
            active = false;
            currentGauge = 0;
            if (enableEffect)
                Show(false, ReversalType.Non);
        }
        enableEffect = false;
        return true;
    }

    public void StartOverKill(bool hide)
    {
        // The reservation is used up even when the checks below refuse the stage, so it can't
        // start one later by itself.
        OverKillReservation = false;
        if (!enable || !active || overKill)
            return;
        overKill = true;
        // The stage counts from here on; hiding only leaves out the look and the HUD update.
        if (hide)
            return;
        Show(drawEffect, ReversalType.OverKill);
        battle.ShowHud(BattleUIEventType.OverkillUpdate, true);
    }

    bool IsTeamDead => battle.characterManager.IsAllDead(UsedTeamType);

    public bool IsOverKillEnd() => overKill && (OverKillFinishReservation || IsTeamDead);

    public void StartFinish(FinishType type, ObjectHandle finishCharaHandle)
    {
        OverKillFinishReservation = false;
        // The first finish stands: another one is refused until ResetMode has put finishType back
        // to Non.
        if (!enable || !active || !overKill || IsOverKillFinish())
            return;
        finishType = type;
        FinalDeadCharaHandle = finishCharaHandle;
        Show(drawEffect, type == FinishType.FinishA ? ReversalType.FinishA : ReversalType.FinishB);
    }

    public void EndFinish()
    {
        if (enable && overKill && IsOverKillFinish())
            EndMode(outPlay: true);
    }

    public void EndMode(bool outPlay)
    {
        if (!active)
            return;
        // Resetting comes first, so that Show finds the mode inactive and forgets the old look;
        // otherwise SetEffectDraw could later bring it back.
        ResetMode(gauge: 0);
        FinalDeadCharaHandle = default;
        Show(false, ReversalType.Non, outPlay: outPlay);
        enableEffect = false;
    }

    /// <summary>
    /// Leaves objCharaHandle and UsedTeamType alone, because the Show that follows still sends
    /// them.
    /// </summary>
    void ResetMode(int gauge)
    {
        currentGauge = gauge;
        active = overKill = false;
        activeTurn = startTurn = 0;
        finishType = FinishType.Non;
    }

    public void StartAreaBattle()
    {
        // The first call after Init only notes that the battle has begun. Later ones show the
        // running stage from its loop, and overKill is asked first because turns may be left in
        // that stage too.
        if (!nextBattle)
            nextBattle = true;
        else if (overKill)
            Show(drawEffect, ReversalType.OverKill, isLoopStart: true);
        else if (activeTurn > 0)
            ShowMode(isLoopStart: true);
    }

    /// <summary>What is left of the mode goes back into the gauge.</summary>
    public void EndAreaBattle()
    {
        // The refund is computed before ResetMode clears the turns: 2 of 3 left give 2 * 10000 / 3
        // = 6666. The check for 0 avoids a division by zero.
        if (active)
            ResetMode(gauge: startTurn == 0 ? 0 : activeTurn * MaxGauge / startTurn);
        Show(false, ReversalType.Non);
        enableEffect = false;
    }

    public void Resume(bool calmivor)
    {
        if (calmivor)
            EndMode(outPlay: false);
    }

    public void ResetPost()
    {
        // The finishing stage and the finish keep their colours; EndMode takes care of them when
        // they are over.
        if (enable && !overKill && !IsOverKillFinish())
            battle.Presentation.EndColorCorrection();
    }

    /// <summary>Other scenes hide the look for a while.</summary>
    public void SetEffectDraw(bool flag)
    {
        if (drawEffect == flag)
            return;
        drawEffect = flag;
        // Hiding leaves effectType as it was, so the later call with true shows the same look
        // again.
        if (active && UsedTeamType != TeamType.None)
            Show(flag, effectType);
    }

    void Show(bool drawFlag, ReversalType type, bool isLoopStart = false, bool outPlay = true)
    {
        // What is drawn again after it was hidden is what ran before.
        if (drawFlag || type == ReversalType.Non && !active)
            effectType = type;
        // Without a closing animation nothing else here would end the colour correction, so it is
        // ended directly.
        if (!drawFlag && !outPlay)
            battle.Presentation.EndColorCorrection();
        // One command object serves all calls, so each field is set anew; one left out would carry
        // the value of the call before.
        mode.useCharaHandle = objCharaHandle;
        mode.drawFlag = drawFlag;
        mode.useTeam = UsedTeamType;
        mode.effectType = type;
        mode.isLoopStart = isLoopStart;
        mode.outPlay = outPlay;
        battle.Show(CharacterProxyEventType.ReversalMode, mode);
    }
}
