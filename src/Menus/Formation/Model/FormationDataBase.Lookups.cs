namespace Qov;

public sealed partial class FormationDataBase
{
    // Teams. The index of a team counts within its kind: the first one for each kind of battle is 0.

    public int GetTeamListCount(TeamType type, bool isDT) => type switch
    {
        TeamType.Default => teamList.Count(team => IsFor(team, isDT)),
        TeamType.PvP => pvpTeamList.Count,
        _ => 0,
    };

    public bool IsExistTeamList(TeamType type, int index) => GetTeamInfo(type, index, dtMode: false) is not null;

    public TeamInfo? GetTeamInfo(TeamType type, int index, bool dtMode) => type switch
    {
        TeamType.Default => teamList.Where(team => IsFor(team, dtMode)).ElementAtOrDefault(index),
        TeamType.PvP => pvpTeamList.ElementAtOrDefault(index),
        _ => null,
    };

    public TeamInfo? GetTeamInfo(TeamType type, int teamNum) => type switch
    {
        TeamType.Default => teamList.Find(team => team.teamNum == teamNum),
        TeamType.PvP => pvpTeamList.Find(team => team.teamNum == teamNum),
        _ => null,
    };

    /// <summary>0 without a main team.</summary>
    public int GetMainTeamIdx(bool dtMode) =>
        Math.Max(0, teamList.FindAll(team => IsFor(team, dtMode)).FindIndex(team => team.IsMainTeam(dtMode)));

    /// <summary>The number that the player sees: those for each kind of battle count from 1.</summary>
    public int GetTeamDisplayNo(TeamInfo team)
    {
        if (team.IsPvPTeam)
            return team.teamNum;
        var kind = teamList.Where(other => other.stageType == team.stageType).Select(static other => other.teamNum);
        return team.teamNum - kind.DefaultIfEmpty(team.teamNum).Min() + 1;
    }

    /// <summary>Puts a team as the server sent it in its place, and tells everybody if it is the main one.</summary>
    /// <param name="type">Of which kind it is.</param>
    /// <param name="teamNum">Its number.</param>
    /// <param name="team">Without one, all is asked for again.</param>
    public void SetTeamInfo(TeamType type, int teamNum, TeamInfo? team)
    {
        if (team is null)
        {
            ClearAllCache();
            return;
        }
        if (team.IsMainTeam(dtMode: true))
            CommonUIManager.Instance.PushEvent(new SkinChangeManager.TeamInfoEventParameter(team));
        if (type == TeamType.Default)
            Replace(teamList, teamNum, team);
        else if (type == TeamType.PvP && team is PvpTeamInfo pvpTeam)
            Replace(pvpTeamList, teamNum, pvpTeam);
    }

    static void Replace<T>(List<T> teams, int teamNum, T team) where T : TeamInfo
    {
        if (teams.FindIndex(known => known.teamNum == teamNum) is >= 0 and var index)
            teams[index] = team;
    }

    static bool IsFor(TeamInfo team, bool isDT) => team.stageType != BattleType.Battle == isDT;

    // Who stands and what is carried in them

    public bool IsExistStatueInTeam(int statueuId, int teamIndex)
    {
        var members = TeamsAt(teamIndex).SelectMany(static team => team.Places).Select(static place => place.member);
        return statueuId != GameConst.InvalidStatueUID && members.Any(member => member.IsExistsStatue && member.statueuId == statueuId);
    }

    public bool IsExistStatueInTeamList(int statueuId) => TeamIndexes.Any(index => IsExistStatueInTeam(statueuId, index));

    public bool IsExistMindInTeam(int minduId, int teamIndex, out int teamNum, out TeamStatueRole role, out int seq)
    {
        teamNum = 0;
        role = TeamStatueRole.None;
        seq = GameConst.InvalidMindSeq;
        if (minduId == GameConst.InvalidMindUID)
            return false;
        foreach (var team in TeamsAt(teamIndex))
            foreach (var (place, member) in team.Places)
                if (member.equipMindList.Find(mind => mind.minduId == minduId) is { } mind)
                {
                    teamNum = team.teamNum;
                    role = place;
                    seq = mind.seq;
                    return true;
                }
        return false;
    }

    public bool IsExistMindInTeamList(int minduId, out int teamNum, out TeamStatueRole role, out int seq)
    {
        foreach (int index in TeamIndexes)
            if (IsExistMindInTeam(minduId, index, out teamNum, out role, out seq))
                return true;
        teamNum = 0;
        role = TeamStatueRole.None;
        seq = GameConst.InvalidMindSeq;
        return false;
    }

    IEnumerable<int> TeamIndexes => Enumerable.Range(0, Math.Max(teamList.Count, pvpTeamList.Count));

    /// <summary>The player's own team and the one against players that have the same place in their lists.</summary>
    IEnumerable<TeamInfo> TeamsAt(int index)
    {
        if (teamList.ElementAtOrDefault(index) is { } team)
            yield return team;
        if (pvpTeamList.ElementAtOrDefault(index) is { } pvpTeam)
            yield return pvpTeam;
    }

    // Statues, minds, items

    public StatueInfo? GetStatueInfo(int index) => statueList.ElementAtOrDefault(index) is { IsValid: true } statue ? statue : null;
    public StatueInfo? GetStatueInfoByUID(int statueuId) => statueList.Find(statue => statue.statueuId == statueuId);
    public MindInfo? GetMindInfo(int index) => mindList.ElementAtOrDefault(index) is { IsValid: true } mind ? mind : null;
    public MindInfo? GetMindInfoByUID(int minduId) => mindList.Find(mind => mind.minduId == minduId);
    public MindStorageInfo? GetMindStorageInfo(int storageId) => mindStorageList.Find(storage => storage.storageId == storageId);

    /// <summary>A mind that has changed takes the place of the old one.</summary>
    public void SetMindInfo(MindInfo mind)
    {
        if (mindList.FindIndex(known => known.minduId == mind.minduId) is >= 0 and var index)
            mindList[index] = mind;
    }

    public void SetStatueList(List<StatueInfo> statues)
    {
        statueList = statues;
        ClearStatueListCache();
        ClearTeamListCache();
    }

    public void SetMindList(List<MindInfo> minds)
    {
        mindList = Storage(0).mindList = minds;
        ClearMindListCache();
        ClearTeamListCache();
    }

    public void SetItemList(List<ItemInfo> items) => itemList = items;
    public void SetMindSeqInfo(MindSeqInfo slots) => mindSeqInfo = slots;
}
