namespace Qov;

// Managers that count while a battle runs.

/// <summary>Enemies that fall in quick succession.</summary>
public class BeatComboManager
{
    public bool ComboActive => false;
    public int DefeatCount => 0;
    public float ComboDurationTimeLeftRate => 0;
    public float DefeatCountBonus => 1;
}

/// <summary>The rush mode, and the points that it lives on.</summary>
public class KivakiModeManager
{
    public bool ModeActive => false;
    public bool ModeReadyForBegin => false;
    public bool KivakiActionEnable => false;
    public int CurrentKivakiPoint => 0;
    public int CurrentKivakiGaugeCount => 0;

    public void TryBeginKivakiMode() { }
    public void PayKivakiActionCost() { }
}

/// <summary>Who has stopped time for all others.</summary>
public class TimeStopManager
{
    public sealed record TimeStopInfo(ObjectHandle stopperObjectHandle, float stopTimeLeft, bool cannotReverse);

    public bool TimeStopRunning => false;
    public bool ReversableTimeStopExist => false;
    public bool TimeStopEffectExist => false;

    public void TryBeginTimeStop(CharacterObject tryCharacter, float stopTime, bool cannotReverse, bool playTimeStopTimeline) { }
    public void TryEndTimeStop(QovObject tryObject) { }
    public bool IsTimeStopperCharacter(CharacterObject? character, bool checkReversableTimeStopOnly = false) => false;
}
