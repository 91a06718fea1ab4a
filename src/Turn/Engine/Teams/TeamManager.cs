namespace Qov.dtbattle;

public enum TeamType { None, Player, Enemy, Max }

/// <summary>The two teams of a battle, and the handles by which everybody finds their members.</summary>
public sealed class TeamManager
{
    static readonly HandleManager handles = new();

    readonly TeamInfo none = new(TeamType.None), player = new(TeamType.Player), enemy = new(TeamType.Enemy);

    /// <summary>Never the same twice in a run, whatever it stands for.</summary>
    public static ObjectHandle CreateHandle() => handles.CreateHandle();

    public static TeamCharacterInfo CreateTeamCharacterInfo(InTeamAttribute attribute, BaseStatueInfo statueInfo,
        StatueSetting? statueSetting, DTBattleAreaSettingElement? enemyInfo)
    {
        var member = new TeamCharacterInfo
        {
            handle = CreateHandle(),
            subHandle = statueInfo.modelDataList.Count > 1 ? CreateHandle() : default,
            attribute = attribute,
            statueInfo = statueInfo,
            statueSetting = statueSetting,
            enemyInfo = enemyInfo,
        };
        member.TeamCharacterState.Init(isInitBack: enemyInfo is { backFlag: BoolType.True });
        return member;
    }

    public void AddTeam(TeamType teamType, TeamCharacterInfo member) => GetTeamInfo(teamType).AddCharacter(member);

    public TeamInfo GetTeamInfo(TeamType teamType) => teamType switch { TeamType.Player => player, TeamType.Enemy => enemy, _ => none };
    public TeamInfo GetTeamInfo(ObjectHandle handle)
    {
        if (player.IsTeamMember(handle))
            return player;
        return enemy.IsTeamMember(handle) ? enemy : none;
    }

    public TeamType GetTeamType(ObjectHandle handle) => GetTeamInfo(handle).teamType;

    public TeamCharacterInfo? GetTeamCharacterInfo(ObjectHandle handle) =>
        player.GetTeamCharacterInfo(handle) ?? enemy.GetTeamCharacterInfo(handle);

    public int GetIndexInTeam(ObjectHandle handle, out TeamType teamType)
    {
        var team = GetTeamInfo(handle);
        teamType = team.teamType;
        return team.GetIndex(handle);
    }

    /// <summary>Of several bosses the last one.</summary>
    public TeamCharacterInfo? GetBossTeamCharacterInfo() =>
        enemy.characterList.FindLast(static member => member.attribute == InTeamAttribute.Boss);

    public TeamCharacterInfo? GetAssistTeamCharacterInfo(ObjectHandle handle) => GetTeamInfo(handle).assistCharacter;

    /// <summary>The members of a team; of both, the player's first, without one.</summary>
    public TeamMembers Members(TeamType teamType = TeamType.None, bool includeAssist = false) => teamType == TeamType.None
        ? new(player, enemy, includeAssist) : new(GetTeamInfo(teamType), null, includeAssist);

    /// <summary>The voices of these members, each with its own place among the voices of the battle.</summary>
    public static List<StatueCueSheetKey> CreateStatueCueSheetKeyList(TeamType teamType, IEnumerable<TeamCharacterInfo> members) =>
        [.. members.Select((member, i) => new StatueCueSheetKey(member.statueInfo.personalSituationId,
            (teamType == TeamType.Player ? SoundVoiceLimitGroup.VLG_BATTLE_PLAYER1P : SoundVoiceLimitGroup.VLG_BATTLE_BOSS1) + i))];

    public void ClearTeam(TeamType teamType) => GetTeamInfo(teamType).Clear();
}
