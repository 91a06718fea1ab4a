namespace Qov;

/// <summary>Remembers who leads the player's main team: the home screen takes its looks from there.</summary>
public class SkinChangeManager : BaseSingleton<SkinChangeManager>
{
    const int PartWithoutLeader = 4;

    /// <summary>Tells that a team was made the main one.</summary>
    public class TeamInfoEventParameter(TeamInfo? teamInfo) : CommonUIManager.EventParameter(UIEventType.ChangeMainTeam)
    {
        public TeamInfo? teamInfo { get; } = teamInfo;
    }

    public StatueInfo? leaderStatueInfo { get; private set; }

    /// <summary>The part of the story in which the leader appears.</summary>
    public int GetPart() => leaderStatueInfo?.appearedPart ?? PartWithoutLeader;

    public void SetTeamInfo(TeamInfo team) => leaderStatueInfo = team.GetStatueInfo(TeamStatueRole.Leader);

    public override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.ChangeMainTeam, OnChangeMainTeam);

    public override void Destroy() => CommonUIManager.Instance.RemoveEvent(UIEventType.ChangeMainTeam, OnChangeMainTeam);

    void OnChangeMainTeam(CommonUIManager.EventParameter parameter)
    {
        if (parameter is TeamInfoEventParameter { teamInfo: { teamOrder: not null } team } && team.IsMainTeam(dtMode: true))
            SetTeamInfo(team);
    }
}
