namespace Qov;

/// <summary>The battle that a screen lies over, whichever of the two runs. Both have registered here.</summary>
public static class RunningBattle
{
    sealed class NoBattle : IBattle;

    static readonly NoBattle none = new();
    static readonly Dictionary<BattleType, IBattle> battles = [];

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    public static void Register(BattleType type, IBattle battle) => battles[type] = battle;

    /// <summary>The one that such a stage is fought in.</summary>
    public static IBattle Of(BattleType type) => battles.GetValueOrDefault(type, none);

    /// <summary>One that doesn't run, if none does.</summary>
    public static IBattle Current
    {
        get
        {
            foreach (var battle in battles.Values)
                if (battle.IsRunning)
                    return battle;
            return none;
        }
    }

    /// <summary>In any of them, also one that no quest has led to.</summary>
    public static bool IsTimeStopped
    {
        get
        {
            foreach (var battle in battles.Values)
                if (battle.IsTimeStopped)
                    return true;
            return false;
        }
    }

    /// <summary>Against an uninvited guest.</summary>
    public static bool IsRaid => Quest.CurrentBattleMode == BattleMode.Raid;

    /// <summary>The label of what it belongs to: a chapter, or the guest himself.</summary>
    public static string? Title => IsRaid ? Quest.selectedStageInfo?.GetStageNameTextLabel() : Quest.selectedChapterInfo?.name;
}
