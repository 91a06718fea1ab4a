namespace Qov;

/// <summary>The teams of a battle.</summary>
public class TeamManager : BaseSingleton<TeamManager>
{
    public enum TeamType { MyTeam, EnemyTeam, FriendTeam1, FriendTeam2 }

    public TeamController? GetTeam(TeamType teamType) => null;

    /// <summary>The one that the character belongs to.</summary>
    public TeamController? GetTeamController(ObjectHandle handle) => null;

    /// <summary>Whom the player leads.</summary>
    public CharacterObject? GetControllerCharacter() => GetTeam(TeamType.MyTeam)?.GetControllerCharacter();
    public ObjectHandle GetControllerCharacterHandle() => GetControllerCharacter()?.Handle ?? default;
}

/// <summary>One team: its members, and who of them is led.</summary>
public class TeamController
{
    public enum MemberType { Team, Support, Assist }

    public CharacterObject? GetControllerCharacter() => null;
    public void AddManageCharacter(MemberType memberType, ObjectHandle handle) { }
    public bool IsTeamMember(ObjectHandle handle) => false;
    public bool CanUseUsableTeamUnit(MemberType memberType) => false;
    public bool ChangeUsableTeamUnit(MemberType memberType) => false;
    public int GetAliveTeamMemberNum(bool forceUpdate = false) => 0;
    public bool ChangeControllUnit(int slotIdx, bool forceChange) => false;
}
