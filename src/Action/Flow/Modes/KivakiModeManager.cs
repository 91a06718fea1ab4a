using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov;

/// <summary>The rush mode. Points fill a row of gauges; with a full one the player can begin, and it lasts until all are burnt.</summary>
public partial class KivakiModeManager
{
    public const int KivakiGaugePointCapacity = 3000, KivakiModePointCostPerSec = 2000, KivakiActionCost = KivakiGaugePointCapacity / 2;

    bool modeActive, gainsByItself;
    float gainSeconds;

    /// <summary>Rush actions that are paid for in the next frame.</summary>
    int payKivakiActionCost;

    ObjectHandle lastFrameControllerCharacterHandle;

    /// <summary>How many gauges the team has.</summary>
    public int KivakiGaugeCountMax { get; set; }

    /// <summary>Since the mode or the one who is led has changed.</summary>
    public int SameControllerCharacterUsedPoint { get; set; }

    public int CurrentKivakiPoint { get; set => field = Math.Clamp(value, 0, KivakiPointMax); }
    public int KivakiPointMax => KivakiGaugeCountMax * KivakiGaugePointCapacity;
    public int CurrentKivakiGaugeCount => CurrentKivakiPoint / KivakiGaugePointCapacity;
    public bool ModeActive => modeActive && CurrentKivakiPoint > 0;
    public bool KivakiActionEnable => CurrentKivakiPoint >= KivakiActionCost;

    public bool ModeReadyForBegin =>
        !ModeActive && CurrentKivakiGaugeCount >= 1 && !IsHindered(TeamManager.Instance.GetControllerCharacter());

    static bool IsHindered(CharacterObject? led) =>
        led?.Status is { } status && (status.IsDead() || status.IsTimeStop() || led.Affect.HasBaseAffect(BaseAffectType.BASE_NOATK));

    public void Init() => BattleManager.Instance.RegistBattleEvent(BattleEventCallback);

    public void Clear() => EndKivakiMode();

    public void Update()
    {
        if (PauseManager.Instance.IsPauseType(PauseType.BattleStandstill))
            return;
        var led = TeamManager.Instance.GetControllerCharacterHandle();
        if (led != lastFrameControllerCharacterHandle)
            SameControllerCharacterUsedPoint = 0;
        lastFrameControllerCharacterHandle = led;
        GainByTime(TimeManager.DeltaTime);
        Use(payKivakiActionCost);
        payKivakiActionCost = 0;
        if (!modeActive)
            return;
        Use((int)MathF.Round(TimeManager.DeltaTime * KivakiModePointCostPerSec, MidpointRounding.AwayFromZero));
        if (CurrentKivakiPoint == 0)
            EndKivakiMode();
    }

    void Use(int points)
    {
        CurrentKivakiPoint -= points;
        SameControllerCharacterUsedPoint += points;
    }

    public void TryBeginKivakiMode()
    {
        if (!ModeReadyForBegin)
            return;
        SameControllerCharacterUsedPoint = 0;
        modeActive = true;
        BattleManager.Instance.PushEvent(BattleEventType.BeginKivakiMode);
        BattleManager.Instance.SendLog(BattleLogManager.LogType.UseKivakiMode, 1, isAdd: true);
    }

    public void PayKivakiActionCost() => payKivakiActionCost += KivakiActionCost;

    /// <summary>The next area begins without it, but with its points.</summary>
    public void Intercept() => EndKivakiMode(keepsPoints: true);

    /// <summary>Whoever hears of the end can still ask how much was used.</summary>
    void EndKivakiMode(bool keepsPoints = false)
    {
        if (modeActive)
            BattleManager.Instance.PushEvent(BattleEventType.EndKivakiMode);
        if (!keepsPoints)
            CurrentKivakiPoint = 0;
        modeActive = false;
        SameControllerCharacterUsedPoint = 0;
    }

    // Where a battle begins, or goes on

    /// <param name="kivakiPoint">Below 0: as at the stage's start.</param>
    public void OnBackBattleTime(int kivakiPoint)
    {
        if (kivakiPoint < 0)
            OnStageStart();
        else
            ResetStatus(kivakiPoint);
    }

    public void ResetStatus(int kivakiPoint)
    {
        EndKivakiMode();
        CurrentKivakiPoint = kivakiPoint;
        payKivakiActionCost = 0;
    }

    void OnStageStart()
    {
        ResetStatus(CalcInitialKivakiPoint());
        gainsByItself = BattleManager.Instance.vsMode;
        gainSeconds = 0;
    }

    void OnStageEnd()
    {
        EndKivakiMode();
        gainsByItself = false;
        gainSeconds = 0;
    }
}
