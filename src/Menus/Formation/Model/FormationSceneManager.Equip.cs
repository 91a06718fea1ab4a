using System.Collections;

namespace Qov;

// One change at a time, for the screens that show a single member; and what the player sells, opens or looks up.
public partial class FormationSceneManager
{
    // Minds and assists of a member: what differs from what he has is sent

    /// <param name="type">Of which kind the team is.</param>
    /// <param name="teamNum">Its number.</param>
    /// <param name="role">Whose minds they are.</param>
    /// <param name="wanted">The mind in each slot that the player changed, 0 to empty it.</param>
    /// <param name="result">None if nothing had to be sent.</param>
    public IEnumerator SaveEquipMultipleMindsAPI(
        TeamType type, int teamNum, TeamStatueRole role, IReadOnlyDictionary<int, int> wanted, ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        if (DataBase.GetTeamInfo(type, teamNum)?.GetStatueSetting(role) is not { IsExistsStatue: true } member)
            yield break;
        var equipped = member.equipMindList.ToLookup(static mind => mind.seq, static mind => mind.minduId);
        var minds = SlotChanges(wanted, equipped)
            .ConvertAll(static change => new MultiEquipMindReqInfo { equipSeq = change.seq, minduId = change.uid });
        if (minds.Count == 0)
            yield break;
        int seq = (int)role;
        yield return type == TeamType.PvP
            ? Ask(new PvpEquipMultipleMindsRequest { teamNum = teamNum, statueSeq = seq, mindList = minds }, result,
                reply => TakeInMinds(type, teamNum, reply.pvpTeamInfo))
            : Ask(new EquipMultipleMindsRequest { teamNum = teamNum, statueSeq = seq, mindList = minds }, result,
                reply => TakeInMinds(type, teamNum, reply.teamInfo));
    }

    /// <inheritdoc cref="SaveEquipMultipleMindsAPI"/>
    public IEnumerator SaveEquipMultipleAssistsAPI(
        TeamType type, int teamNum, TeamStatueRole role, IReadOnlyDictionary<int, int> wanted, ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        if (DataBase.GetTeamInfo(type, teamNum)?.GetStatueSetting(role) is not { IsExistsStatue: true } member)
            yield break;
        var equipped = member.assistStatueList.ToLookup(static assist => assist.seq, static assist => assist.statueuId);
        var assists = SlotChanges(wanted, equipped)
            .ConvertAll(static change => new MultiEquipStatueReqInfo { equipSeq = change.seq, statueuId = change.uid });
        if (assists.Count == 0)
            yield break;
        int seq = (int)role;
        yield return type == TeamType.PvP
            ? Ask(new PvpEquipMultipleAssistRequest { teamNum = teamNum, statueSeq = seq, statueList = assists }, result,
                reply => TakeInAssists(type, teamNum, reply.pvpTeamInfo))
            : Ask(new EquipMultipleAssistRequest { teamNum = teamNum, statueSeq = seq, statueList = assists }, result,
                reply => TakeInAssists(type, teamNum, reply.teamInfo));
    }

    /// <summary>What has to be sent so that the slots hold what is wanted. Slots that something leaves are emptied first.</summary>
    public static List<(int seq, int uid)> SlotChanges(IReadOnlyDictionary<int, int> wanted, ILookup<int, int> equipped)
    {
        var changed = wanted.Where(slot => equipped[slot.Key].FirstOrDefault() != slot.Value);
        var changes = changed.Select(static slot => (seq: slot.Key, uid: slot.Value)).ToList();
        var left = from change in changes
                   where change.uid != 0
                   from slot in equipped
                   where slot.Key != change.seq && slot.Contains(change.uid)
                   select (seq: slot.Key, uid: 0);
        return [.. changes.Concat(left.ToList()).Distinct().OrderBy(static change => change.uid)];
    }

    void TakeInMinds(TeamType type, int teamNum, TeamInfo? team)
    {
        DataBase.SetTeamInfo(type, teamNum, team);
        DataBase.ClearMindListCache();
    }

    void TakeInAssists(TeamType type, int teamNum, TeamInfo? team)
    {
        DataBase.SetTeamInfo(type, teamNum, team);
        DataBase.ClearStatueListCache();
    }

    /// <summary>Puts a mind into the selected slot of the selected member; 0 takes it out.</summary>
    public IEnumerator SaveCurrentStatueEquipMind(TeamType type, int minduId, ResponseResult result)
    {
        if (GetSelectedTeamInfo() is not { } team)
            yield break;
        var (role, seq) = ((int)selectedStatuePositionRole, selectedMindPosition + 1);
        if (type == TeamType.PvP)
            yield return Ask(new PvpEquipMindRequest { teamNum = team.teamNum, statueSeq = role, equipSeq = seq, minduId = minduId },
                result, reply => TakeInMinds(type, team.teamNum, reply.pvpTeamInfo));
        else
            yield return Ask(new EquipMindRequest { teamNum = team.teamNum, statueSeq = role, equipSeq = seq, minduId = minduId }, result,
                reply => TakeInMinds(type, team.teamNum, reply.teamInfo));
    }

    /// <summary>Opens the next slot for minds, for all statues. The player pays with materials.</summary>
    public IEnumerator UnlockEquipMindAPI(ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        if (DataBase.mindSeqInfo.unlockInfo is { IsValid: true })
            yield return Ask(new UnlockMindRequest(), result, reply =>
            {
                DataBase.ClearItemListCache();
                DataBase.SetMindSeqInfo(reply.mindSeqInfo ?? DataBase.mindSeqInfo);
                Api.Ask(new UserInfoRequest()); // the header shows what is left of his money
            });
    }

    /// <param name="callback">Gets a refusal too, after the player has read it.</param>
    public IEnumerator SellMind(List<SellInfo> minds, Action<SellResponse> callback)
    {
        if (minds.Count == 0)
            yield break;
        var reply = Api.Ask(new SellRequest { sellList = minds });
        yield return reply;
        if (!reply.IsOk)
            yield break;
        yield return TellStatus(reply.Status);
        if (reply.Succeeded)
        {
            DataBase.SetMindList(reply.Param.dataList?.mindList ?? DataBase.mindList);
            DataBase.ClearItemListCache();
        }
        callback(reply.Param);
    }

    // Marks on what is new

    public IEnumerator OnSaveNewFlagRelease(IReadOnlyCollection<StatueInfo> statues)
    {
        if (!IsApiError && statues.Count > 0)
            yield return DataBase.SaveStatueNewFlagRelease(statues.Select(static statue => statue.statueuId));
    }

    public IEnumerator OnSaveNewFlagRelease(IReadOnlyCollection<MindInfo> minds)
    {
        if (!IsApiError && minds.Count > 0)
            yield return DataBase.SaveMindNewFlagRelease(minds.Select(static mind => mind.minduId));
    }

    public IEnumerator OnSaveAllMindNewFlagRelease() => OnSaveNewFlagRelease(DataBase.mindList.FindAll(static mind => mind.newFlg > 0));

    // Looking up

    public IEnumerator OnGetStatueInfo(int statueuId, Action<StatueInfoResponse> callback)
    {
        if (statueuId != GameConst.InvalidStatueUID)
            yield return Ask(new StatueInfoRequest { statueuId = statueuId }, null, callback);
    }

    public IEnumerator OnGetMindInfo(int minduId, Action<MindInfoResponse> callback)
    {
        if (minduId != GameConst.InvalidMindUID)
            yield return Ask(new MindInfoRequest { minduId = minduId }, null, callback);
    }
}
