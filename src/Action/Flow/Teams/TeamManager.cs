/*
 * Keeps the teams of a battle by type, makes and removes them, and updates each one per frame.
 * Most of the rest passes a question on to the player's team and gives a neutral answer (null, 0,
 * -1, false or a default handle) while there is none. CreateTeam therefore has to come before
 * AddManageCharacter, which otherwise does nothing.
 */
namespace Qov;

/// <summary>The teams of a battle. What it is asked without naming one is asked of the player's.</summary>
public class TeamManager : BaseSingleton<TeamManager>
{
    public enum TeamType { MyTeam, EnemyTeam, FriendTeam1, FriendTeam2 }

    public enum BehaviorState { Stop, Run }

    /// <summary>
    /// Lets the caller choose a derived controller, such as VorlanTeamController.
    /// </summary>
    public delegate TeamController CreateTeamControllerFunc();

    readonly ListDictionary<TeamType, TeamController> teamControllerList = new();

    public BehaviorState State { get; set; }

    /// <summary>
    /// Looked up at each call, so a team that was destroyed or replaced is not held on to.
    /// </summary>
    TeamController? Mine => GetTeam(TeamType.MyTeam);

    public override void OnFrame()
    {
        foreach (var team in teamControllerList.valueList)
            team.Update();
    }

    /// <summary>The one that is there, or a new one.</summary>
    public TeamController CreateTeam(TeamType teamType, CreateTeamControllerFunc? createControllerFunc = null)
    {
        // A known team comes back as it is: createControllerFunc isn't called, and Init doesn't
        // register its battle callback a second time.
        if (GetTeam(teamType) is { } known)
            return known;
        // Without a function, or if it returns null, a plain controller is made, and only MyTeam's
        // is led by the player.
        var team = createControllerFunc?.Invoke() ?? new TeamController(isControlTeam: teamType == TeamType.MyTeam);
        team.Init();
        teamControllerList.Add(teamType, team);
        return team;
    }

    public void DestroyTeam(TeamType teamType)
    {
        // Destroy takes back the battle callback that Init registered. It comes before the
        // removal, after which the team could no longer be found here.
        GetTeam(teamType)?.Destroy();
        teamControllerList.Remove(teamType);
    }

    public void Clear()
    {
        foreach (var team in teamControllerList.valueList)
        {
            // Empties each team as well, which DestroyTeam doesn't do.
            team.Clear();
            team.Destroy();
        }
        teamControllerList.Clear();
    }

    public TeamController? GetTeam(TeamType teamType) => teamControllerList.TryGetValue(teamType, out var team) ? team : null;

    /// <summary>The one that the character belongs to.</summary>
    public TeamController? GetTeamController(ObjectHandle handle)
    {
        // Support and assist count as belonging too, since IsTeamMember looks through both lists.
        foreach (var team in teamControllerList.valueList)
            if (team.IsTeamMember(handle))
                return team;
        return null;
    }

    // The player's team

    public int useCharaIdx => Mine?.GetCurrentTeamControllerSlotIdx() ?? 0;
    /// <summary>
    /// 0 may mean the first slot or no team at all.
    /// </summary>
    public int GetCurrentTeamControllerSlotIdx() => useCharaIdx;
    public int GetTeamMemberNum() => Mine?.GetTeamMemberNum() ?? 0;
    /// <summary>
    /// The number from the team's last count, so somebody who fell since then may still be in it.
    /// </summary>
    public int GetAliveTeamMemberNum() => Mine?.GetAliveTeamMemberNum() ?? 0;
    public IReadOnlyList<TeamUnitInfo>? GetManageCharacterList() => Mine?.GetManageCharacterList();
    public void AddManageCharacter(TeamUnitInfo.MemberType memberType, ObjectHandle handle) => Mine?.AddManageCharacter(memberType, handle);
    /// <summary>
    /// Also takes SupportSlotIdx and AssistSlotIdx; GetUnitObjectHandle knows only members and
    /// gives a default handle for those two.
    /// </summary>
    public CharacterObject? GetUnitCharacter(int idx) => Mine?.GetUnitCharacter(idx);
    public ObjectHandle GetUnitObjectHandle(int idx) => Mine?.GetUnitObjectHandle(idx) ?? default;

    /// <summary>The member whose turn it is, also while he has called somebody in.</summary>
    public CharacterObject? GetCurrentTeamControllerCharacter() => Mine?.GetCurrentTeamControllerCharacter();

    /// <summary>Who is in play.</summary>
    public CharacterObject? GetControllerCharacter() => Mine?.GetControllerCharacter();
    public ObjectHandle GetControllerCharacterHandle() => Mine?.GetControllerCharacterHandle() ?? default;

    /// <summary>
    /// The team's own list, not a copy: its content changes when another member steps in.
    /// </summary>
    public IReadOnlyList<int>? GetUISlotList() => Mine?.GetUISlotList();
    /// <summary>
    /// With the HUD's order 1, 2, 0, place 1 gives slot 2. A place that nobody fills gives -1.
    /// </summary>
    public int ChangeUIIdxToSlotIdx(int uiIdx) => Mine?.ChangeUIIdxToSlotIdx(uiIdx) ?? -1;
    public bool IsEnableChangeUnit(int slotIdx, bool forceChange) => Mine?.IsEnableChangeUnit(slotIdx, forceChange) == true;
    public BaseUsableTeamUnitInfo? GetSupportTeamUnitInfo() => Mine?.GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Support);
    public BaseUsableTeamUnitInfo? GetAssistTeamUnitInfo() => Mine?.GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Assist);
    public bool CanUseSupport() => Mine?.CanUseUsableTeamUnit(TeamUnitInfo.MemberType.Support) == true;
    public bool CanUseAssist() => Mine?.CanUseUsableTeamUnit(TeamUnitInfo.MemberType.Assist) == true;
    /// <summary>
    /// Asks CanUseUsableTeamUnit itself, and false means that nobody was changed.
    /// </summary>
    public bool ChangeSupportUserUnit() => Mine?.ChangeUsableTeamUnit(TeamUnitInfo.MemberType.Support) == true;
    public bool ChangeAssistUnit() => Mine?.ChangeUsableTeamUnit(TeamUnitInfo.MemberType.Assist) == true;
}
