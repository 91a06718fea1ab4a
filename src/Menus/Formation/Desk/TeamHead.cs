using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Over a team: which one it is, what it is worth, the way to the others, and whether it is free. Teams against players get free again by
/// the clock, and when battle points are full.
/// </summary>
[Authored]
public partial class TeamHead
{
    /// <summary>Teams for quests, against players, and for battles by hand.</summary>
    static readonly (TeamType type, bool dtMode)[] kinds = [(TeamType.Default, true), (TeamType.PvP, true), (TeamType.Default, false)];

    static readonly Color normalBpCostColor = Color.Parse("#FFF6DC"), warningBpCostColor = Color.Parse("#FF5A4A");

    public BaseImgButtonCallbackEvent showLeftTeam, showRightTeam, mainTeamButton;
    public SceneObject mainTeamMark, bpCostUI, pvpEditBlock, worthObject;
    public BaseTextBox teamNumberText, bpCostText, pvpEditDisableText;
    public TeamWorth teamWorth;
    public BaseToggleGroup switchTeamToggleGroup;

    int prevBattlePoint = int.MaxValue;
    bool wasBlocked;

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Owned => Formation.DataBase;

    /// <param name="screen">Whose buttons they are.</param>
    /// <param name="changed">Called when another team is looked at.</param>
    /// <param name="makeMain">What the star does.</param>
    public void Initialize(Component screen, Action changed, Func<System.Collections.IEnumerator> makeMain)
    {
        screen.On(showLeftTeam, () => Page(-1));
        screen.On(showRightTeam, () => Page(1));
        screen.On(mainTeamButton, makeMain);
        int kind = Array.IndexOf(kinds, (Formation.CurrentTeamType, Formation.isDtEditMode));
        switchTeamToggleGroup.SetIsOnTrigger(kind, true, forceIgnoreCallRegistFunc: true);
        switchTeamToggleGroup.SetActive(Array.IndexOf(kinds, (TeamType.PvP, true)), Owned.pvpTeamList.Count > 0);
        switchTeamToggleGroup.OnChosen(i => Switch(kinds[i].type, kinds[i].dtMode));
        UpdateBPStatus();

        void Page(int step)
        {
            Formation.SelectedTeamIdx += step;
            changed();
        }

        void Switch(TeamType type, bool dtMode)
        {
            if ((type, dtMode) == (Formation.CurrentTeamType, Formation.isDtEditMode))
                return;
            Formation.SetupTeamEditMode(type, dtMode);
            if (type == TeamType.Default)
                Formation.DefaultSelectedTeamIdx = Owned.GetMainTeamIdx(dtMode);
            changed();
        }
    }

    /// <summary>The team that the player comes to, once the lists are there.</summary>
    public static void Choose()
    {
        if (Owned.GetTeamListCount(Formation.CurrentTeamType, Formation.isDtEditMode) == 0)
            Formation.SetupTeamEditMode(TeamType.Default, dtMode: true);
        if (!Formation.IsResetTeamIndex)
            return;
        Formation.DefaultSelectedTeamIdx = Owned.GetMainTeamIdx(Formation.isDtEditMode);
        Formation.PvPSelectedTeamIdx = 0;
        Formation.IsResetTeamIndex = false;
    }

    /// <param name="team">As it is now.</param>
    /// <param name="saved">As the server has it, to tell what has changed.</param>
    /// <param name="isMain">Whether it is the main one, or would be.</param>
    public void Show(TeamInfo team, TeamInfo saved, bool isMain)
    {
        teamNumberText.SetText(NameOf(saved));
        teamWorth.Show(team, saved);
        mainTeamButton.Object.Active = !saved.IsPvPTeam;
        mainTeamMark.Active = isMain;
        bpCostUI.Active = saved.IsPvPTeam;
        int fatigue = (saved as PvpTeamInfo)?.fatiguCount ?? 0;
        bpCostText.SetIntegerText(fatigue + 1);
        UIUtil.SetTextColor(bpCostText, fatigue > 0 ? warningBpCostColor : normalBpCostColor);
        wasBlocked = WhyBlocked(saved) is not null;
        pvpEditBlock.Active = wasBlocked;
        pvpEditDisableText.SetTextLabel(WhyBlocked(saved) ?? "");
    }

    /// <summary>Call it each frame: true when the shown team has got free in the meantime.</summary>
    public bool GetsFree()
    {
        UpdateBPStatus();
        return wasBlocked && Formation.GetSelectedTeamInfo() is { } team && WhyBlocked(team) is null;
    }

    /// <summary>Full battle points wake tired teams.</summary>
    void UpdateBPStatus()
    {
        if (RequestResponseManager.Instance.responseCacheManager.userInfo is not { } player)
            return;
        int points = player.GetCurrentBattlePoint();
        if (points >= GameConst.battlePointFatigue && points > prevBattlePoint)
        {
            int recovery = SystemConfigManager.Instance.SystemConfig?.bpMaxFatiguDown ?? 0;
            Owned.pvpTeamList.ForEach(team => team.fatiguCount = Math.Max(0, team.fatiguCount - recovery));
        }
        prevBattlePoint = points;
    }

    /// <summary>Teams against players have letters.</summary>
    static string NameOf(TeamInfo team)
    {
        int teams = Owned.GetTeamListCount(Formation.CurrentTeamType, Formation.isDtEditMode);
        string label = team.stageType == BattleType.Battle ? "Formation_HandTeam" : "Formation_Team";
        return team.IsPvPTeam ? TextManager.Instance.GetStringFormat("Formation_ArenaTeam", (char)('A' + team.teamNum - 1))
            : TextManager.Instance.GetStringFormat(label, Owned.GetTeamDisplayNo(team), teams);
    }

    /// <summary>The text that tells why a team can't be changed now; null if it can.</summary>
    public static string? WhyBlocked(TeamInfo team) => team switch
    {
        PvpTeamInfo { IsFormationInterval: true } => "Formation_Massage_08",
        PvpTeamInfo { useFlg: 1 } => "Formation_Massage_11",
        PvpTeamInfo { fatiguCount: > 0 } => "Formation_Massage_06",
        _ => null,
    };

    /// <summary>Tired ones can: it is no work.</summary>
    public static bool CanChooseLeader(TeamInfo team) =>
        team is not PvpTeamInfo pvpTeam || pvpTeam is { IsFormationInterval: false, useFlg: 0 };
}
