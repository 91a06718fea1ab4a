using GwSystem.GwHardware;
using Qov.dtbattle;

namespace Qov;

/// <summary>The battle that a screen lies over, whichever of the two runs: pause, continue and cuts ask nothing else.</summary>
public static class RunningBattle
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static VorlanQuestManager Action => VorlanQuestManager.Instance;

    public static bool IsAction => Action.vorlanQuest is not null;

    /// <summary>Against an uninvited guest.</summary>
    public static bool IsRaid => Quest.CurrentBattleMode == BattleMode.Raid;

    /// <summary>The label of what it belongs to: a chapter, or the guest himself.</summary>
    public static string? Title => IsRaid ? Quest.selectedStageInfo?.GetStageNameTextLabel() : Quest.selectedChapterInfo?.name;

    // The way through it

    public static int AreaIndex => IsAction ? Action.currentAreaIdx : BattleProxy.BattleManager?.battleSceneController.currentAreaIdx ?? 0;

    public static int AreaCount => IsAction ? Action.vorlanQuest!.areaInfoList.Count
        : BattleProxy.BattleManager?.sceneControllData.GetAreaNum() ?? 1;

    /// <summary>The label of what the player has to do in this area.</summary>
    public static string? Goal => IsAction ? Action.GetCurrentAreaGoalPurposeText()
        : BattleProxy.BattleManager?.sceneControllData.GetGoalPurposeText(AreaIndex);

    /// <summary>The label of the boss who was beaten in this area.</summary>
    public static string? FallenBoss => (IsAction ? BossOfAction : BossOfTurns)?.name;

    static BaseStatueInfo? BossOfAction
    {
        get
        {
            var boss = Action.GetCurrentAreaInfo()?.waveList.Find(static row => row.bossFlag == BoolType.True)?.enemyStatueInfo;
            return BattleManager.Instance.defeatStatueList.Exists(fallen => fallen.statueId == boss?.statueId) ? boss : null;
        }
    }

    static BaseStatueInfo? BossOfTurns => BattleProxy.BattleManager is not { } battle ? null
        : battle.teamManager.Members(dtbattle.TeamType.Enemy).FirstOrDefault(member =>
            member.enemyInfo is { bossFlag: BoolType.True } && battle.GetCharacter(member.handle) is { IsDead: true })?.statueInfo;

    /// <summary>What strengthens the whole team against an uninvited guest.</summary>
    public static IReadOnlyList<AbilityInfo> SortieAbilities => BattleProxy.BattleManager?.sceneControllData.sallyAbilityInfoList ?? [];

    // What its screens do with it

    /// <summary>While the menu is open.</summary>
    public static void Pause()
    {
        if (IsAction)
            PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
        else
            BattleProxy.BattleManager?.BattlePauseForMenu();
    }

    public static void Resume()
    {
        if (IsAction)
        {
            PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
            HardwareSettings.ScreenSleep(BattleManager.Instance.AutoMode); // the menu's load has given that back
        }
        else
            BattleProxy.BattleManager?.BattleResumeForMenu();
    }

    /// <summary>At once, whatever it is doing.</summary>
    public static void GiveUp()
    {
        if (IsAction)
            Action.Retire();
        else
            BaseBattleUIManager.GiveUp();
    }

    /// <summary>It is lost, and the player has answered whether it shall go on.</summary>
    public static void Answer(bool goesOn)
    {
        if (!IsAction)
            BattleProxy.SendEvent(goesOn ? BattleProxyEventType.Continue : BattleProxyEventType.Retire);
        else if (goesOn)
            Action.Continue();
        else
            Action.Retire();
    }
}
