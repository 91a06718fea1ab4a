/*
 * Holds a team's members and their places. AddCharacter numbers them as they join,
 * RebuildPositionIdxInTeam lays out the field anew, and ChangeCharacter swaps a fighter with a
 * reserve. The assist is kept outside the list, so counts and places leave it out, while the
 * lookup by handle finds it.
 */
namespace Qov.dtbattle;

/// <summary>One side of the battle.</summary>
public sealed class TeamInfo(TeamType teamType)
{
    public TeamType teamType { get; } = teamType;

    /// <summary>The members in the order in which they joined, without the assist.</summary>
    public List<TeamCharacterInfo> characterList { get; } = [];

    public List<VemoLinkInfo> vemoLinkList { get; set; } = [];

    public TeamCharacterInfo? assistCharacter
    {
        get;
        set
        {
            // The assist doesn't pass through AddCharacter, so its team is set here.
            field = value;
            value?.teamType = teamType;
        }
    }

    public int TeamNum => characterList.Count;
    public int FrontNum => characterList.Count(static member => member.IsFront);

    public void AddCharacter(TeamCharacterInfo member)
    {
        // Taken before the member is added, so the count equals its index: the first gets 0.
        member.TeamCharacterState.PositionIdxInTeam = member.TeamCharacterState.CurrentPositionIdxInTeam = TeamNum;
        member.teamType = teamType;
        characterList.Add(member);
    }

    public TeamCharacterInfo? GetTeamCharacterInfo(InTeamAttribute attribute) =>
        characterList.Find(member => member.attribute == attribute);
    public TeamCharacterInfo? GetTeamCharacterInfo(int index) => characterList.ElementAtOrDefault(index);

    public TeamCharacterInfo? GetTeamCharacterInfo(ObjectHandle handle)
    {
        foreach (var member in characterList)
            if (member.handle == handle)
                return member;
        // Without an assist the comparison is false, and the result is null.
        return assistCharacter?.handle == handle ? assistCharacter : null;
    }

    /// <summary>
    /// The assist gives -1 here although IsTeamMember is true for it.
    /// </summary>
    public int GetIndex(ObjectHandle handle) =>
        characterList.Find(member => member.handle == handle)?.TeamCharacterState.PositionIdxInTeam ?? -1;
    public bool IsTeamMember(ObjectHandle handle) => GetTeamCharacterInfo(handle) is not null;

    /// <summary>The reserve comes forward to where the other stood.</summary>
    public static void ChangeCharacter(TeamCharacterInfo? target, TeamCharacterInfo? reserve)
    {
        target?.TeamCharacterState.FormationPositionType = FormationPositionType.Back;
        reserve?.TeamCharacterState.FormationPositionType = FormationPositionType.Front;
        // Places are swapped only when both are there: a fighter on 1 and a reserve on 3 end up on
        // 3 and 1. PositionIdxInTeam stays, so GetIndex gives the same as before.
        if (target is not null && reserve is not null)
            (target.TeamCharacterState.CurrentPositionIdxInTeam, reserve.TeamCharacterState.CurrentPositionIdxInTeam) =
                (reserve.TeamCharacterState.CurrentPositionIdxInTeam, target.TeamCharacterState.CurrentPositionIdxInTeam);
    }

    /// <summary>Enemies that are shown from the start take the first places on the field, in front; the others wait behind them.</summary>
    public void RebuildPositionIdxInTeam()
    {
        int place = 0;
        foreach (bool isBack in (bool[])[false, true])
            foreach (var member in characterList)
            {
                // The pattern is tested first and then compared with isBack, so each member is
                // placed in exactly one of the two passes. With A hidden and B and C shown, B gets
                // 0, C 1 and A 2. Members without enemyInfo count as waiting.
                if (isBack == member.enemyInfo is { hideEnemyInfo: BoolType.False, backFlag: BoolType.False })
                    continue;
                member.TeamCharacterState.CurrentPositionIdxInTeam = place++;
                member.TeamCharacterState.Init(isBack);
            }
    }

    public void Clear()
    {
        characterList.Clear();
        assistCharacter = null;
    }
}
