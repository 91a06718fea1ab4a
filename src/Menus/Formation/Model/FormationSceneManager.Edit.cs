namespace Qov;

// The copies of the teams that the player changes before he saves them all at once.
public partial class FormationSceneManager
{
    public enum EditTeamExistCondition { None, ExistMember, ExistAssist, ExistOtherTeamMember, ExistOtherTeamAssist }

    /// <summary>As the player has them now, and as they were loaded. Only the first know a main team.</summary>
    public List<EditTeamInfo> editTeamList { get; private set; } = [];
    public List<EditTeamInfo> editPvpTeamList { get; private set; } = [];
    List<EditTeamInfo> editTeamListOriginal = [], editPvpTeamListOriginal = [];

    int normalMainTeamNum, normalMainTeamNumOriginal, dtMainTeamNum, dtMainTeamNumOriginal;
    EditTeamInfo? simpleEditTeamClipBoard;

    List<EditTeamInfo> EditTeams => isPvPEditMode ? editPvpTeamList : editTeamList;

    /// <summary>Copies the teams of the lists, for both kinds of battle.</summary>
    public void setupSimpleTeamInfo()
    {
        var teams = DataBase.teamList;
        var pvpTeams = DataBase.pvpTeamList.FindAll(static team => team.stageType == BattleType.DTBattle);
        editTeamList = teams.ConvertAll(EditTeamInfo.Of);
        editTeamListOriginal = teams.ConvertAll(EditTeamInfo.Of);
        editPvpTeamList = pvpTeams.ConvertAll(EditTeamInfo.Of);
        editPvpTeamListOriginal = pvpTeams.ConvertAll(EditTeamInfo.Of);
        normalMainTeamNum = normalMainTeamNumOriginal = teams.Find(static team => team.IsMainTeam(dtMode: false))?.teamNum ?? 0;
        dtMainTeamNum = dtMainTeamNumOriginal = teams.Find(static team => team.IsMainTeam(dtMode: true))?.teamNum ?? 0;
    }

    public void clearSimpleTeamInfo()
    {
        editTeamList = [];
        editTeamListOriginal = [];
        editPvpTeamList = [];
        editPvpTeamListOriginal = [];
        simpleEditTeamClipBoard = null;
    }

    // The main team

    public void SetEditMainTeam(int teamNum)
    {
        _ = isDtEditMode ? dtMainTeamNum = teamNum : normalMainTeamNum = teamNum;
        foreach (var team in editTeamList.Where(team => team.stageType != BattleType.Battle == isDtEditMode))
            team.mainFlg = team.teamNum == teamNum ? 1 : 0;
    }

    public bool IsEditMainTeam(int teamNum, bool dtMode) => teamNum == (dtMode ? dtMainTeamNum : normalMainTeamNum);

    // What has changed

    public bool IsEdittingTeam => IsEdittingTeamNormal || IsEdittingTeamPvp;
    public bool IsEdittingTeamNormal => dtMainTeamNum != dtMainTeamNumOriginal || normalMainTeamNum != normalMainTeamNumOriginal
        || Differ(editTeamList, editTeamListOriginal);
    public bool IsEdittingTeamPvp => Differ(editPvpTeamList, editPvpTeamListOriginal);

    static bool Differ(List<EditTeamInfo> edited, List<EditTeamInfo> loaded) =>
        edited.Zip(loaded).Any(static pair => CompareEditTeamInfo(pair.First, pair.Second));

    /// <summary>True if members, minds or assists are others.</summary>
    public static bool CompareEditTeamInfo(EditTeamInfo one, EditTeamInfo two) =>
        one.teamNum != two.teamNum || one.Places.Zip(two.Places).Any(static pair => !pair.First.member.IsSame(pair.Second.member));

    // The selected team

    /// <summary>Numbers of teams and of teams against players may be the same: the edited kind decides.</summary>
    public EditTeamInfo? GetEditTeamInfo(int teamNum) => EditTeams.Find(team => team.teamNum == teamNum);

    public EditTeamInfo? GetSelectedEditTeamInfo() => GetSelectedTeamInfo() is { } team ? GetEditTeamInfo(team.teamNum) : null;
    public EditStatueSetting? GetSelectedEditStatueSetting() => GetEditStatueSetting(selectedStatuePositionRole);
    public EditStatueSetting? GetEditStatueSetting(TeamStatueRole role) => GetSelectedEditTeamInfo()?.GetStatueSetting(role);

    // Who stands where

    /// <summary>Where a statue stands in a team; against players, in any of them, since there it may stand only once.</summary>
    public EditTeamExistCondition IsExistEditTeam(int teamNum, int statueuId, out TeamStatueRole role, out int otherTeamNum)
    {
        foreach (var team in isPvPEditMode ? editPvpTeamList : editTeamList.FindAll(team => team.teamNum == teamNum))
        {
            var found = IsExistEditTeam(team, statueuId, out role);
            otherTeamNum = team.teamNum;
            if (found == EditTeamExistCondition.None)
                continue;
            if (team.teamNum == teamNum)
                return found;
            return found == EditTeamExistCondition.ExistMember
                ? EditTeamExistCondition.ExistOtherTeamMember : EditTeamExistCondition.ExistOtherTeamAssist;
        }
        role = TeamStatueRole.None;
        otherTeamNum = 0;
        return EditTeamExistCondition.None;
    }

    public static EditTeamExistCondition IsExistEditTeam(EditTeamInfo team, int statueuId, out TeamStatueRole role)
    {
        role = TeamStatueRole.None;
        if (statueuId == GameConst.InvalidStatueUID)
            return EditTeamExistCondition.None;
        foreach (var (place, member) in team.Places)
        {
            role = place;
            if (member.statueuId == statueuId)
                return EditTeamExistCondition.ExistMember;
            if (member.assistStatueList.Exists(assist => assist.statueuId == statueuId))
                return EditTeamExistCondition.ExistAssist;
        }
        role = TeamStatueRole.None;
        return EditTeamExistCondition.None;
    }

    /// <summary>The same character stands in another place of the team.</summary>
    public bool IsExistEditTeamSameChara(int teamNum, StatueInfo? statue, TeamStatueRole role) =>
        statue is { IsValid: true } && GetEditTeamInfo(teamNum) is { } team
        && team.Places.Any(place => place.role != role && place.member.statueInfo?.charaTypeId == statue.charaTypeId);

    /// <summary>A mind is carried by one member of a team at a time.</summary>
    public void RemoveEditTeamMind(int teamNum, int minduId)
    {
        foreach (var (_, member) in GetEditTeamInfo(teamNum)?.Places ?? [])
            member.equipMindList.FindAll(mind => mind.IsValid && mind.minduId == minduId).ForEach(static mind => mind.Remove());
    }

    public void RemoveEditTeamAssist(int teamNum, int statueuId)
    {
        foreach (var (_, member) in GetEditTeamInfo(teamNum)?.Places ?? [])
            member.RemoveAssistStatue(statueuId);
    }

    // A whole team

    public bool IsExistCopyEditTeam => simpleEditTeamClipBoard is not null;

    public void CopySelectedEditTeam()
    {
        if (GetSelectedEditTeamInfo() is { } team)
            simpleEditTeamClipBoard = new(team);
    }

    /// <summary>Not among teams against players: there a statue stands only once.</summary>
    public void PasteSelectedEditTeam()
    {
        if (simpleEditTeamClipBoard is not { } source || isPvPEditMode || GetSelectedEditTeamInfo() is not { } team)
            return;
        foreach (var (role, member) in team.Places)
            member.CopyEditStatueSetting(source.GetStatueSetting(role)!);
    }

    /// <summary>Somebody has to lead: if the player hasn't this statue, the team stays as it is. One against players gets empty.</summary>
    public void ClearSelectedEditTeam(string leaderStatueId)
    {
        if (GetSelectedEditTeamInfo() is not { } team)
            return;
        var leader = DataBase.statueList.Find(statue => statue.statueId == leaderStatueId) ?? team.leaderStatue.statueInfo;
        if (!isPvPEditMode && leader is null)
            return;
        team.Clear();
        if (!isPvPEditMode)
            team.leaderStatue.SetStatueInfo(leader!);
    }
}
