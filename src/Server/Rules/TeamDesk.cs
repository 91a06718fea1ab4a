using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>
/// Changes the teams of one kind. A rule changes first and asks <see cref="Check"/> then: what is refused is forgotten with the call.
/// Against players a statue or a mind is used only once in all teams.
/// </summary>
public sealed class TeamDesk(Call call, bool isPvp)
{
    public const int Members = 3, Assists = 3;

    readonly Player player = call.Player;
    Dictionary<int, OwnedMind>? minds;

    List<Team> Teams => isPvp ? player.pvpTeams : player.teams;

    public Team? Find(int teamNum) => Teams.Find(team => team.teamNum == teamNum);

    /// <summary>Answers with the team as it is after the change, or says why it can't be so.</summary>
    public T Change<T>(int teamNum, Action<Team> change, Action<T, Team> show) where T : ResponseParamBase, new()
    {
        if (Find(teamNum) is not { } team)
            return new() { status = Status.E_TEAM_NOT_EXIST };
        change(team);
        var reply = new T { status = Check(team) };
        if (reply.status == Status.E_OK)
            show(reply, team);
        return reply;
    }

    // Changes

    /// <summary>A whole member as the client wants him. Where nobody stands, nothing is carried.</summary>
    static void Set(Team team, int place, EquipStatueSetting? member)
    {
        Vacate(team, place);
        if (member is not { statueuId: not 0 })
            return;
        team.statues[place] = member.statueuId;
        foreach (var mind in member.equipMindList)
            team.minds.Add(new() { place = place, seq = mind.equipSeq, uid = mind.minduId });
        foreach (var assist in member.assistStatueList)
            team.assists.Add(new() { place = place, seq = assist.equipSeq, uid = assist.statueuId });
    }

    public static void Vacate(Team team, int place)
    {
        team.statues[place] = 0;
        team.minds.RemoveAll(mind => mind.place == place);
        team.assists.RemoveAll(assist => assist.place == place);
    }

    public static void Set(Team team, EquipStatueSetting? leader, EquipStatueSetting? left, EquipStatueSetting? right)
    {
        Set(team, 0, leader);
        Set(team, 1, left);
        Set(team, 2, right);
    }

    public void Select(Team team, int role, int statueuId)
    {
        Place(team, role - 1, statueuId);
        Tidy(team);
    }

    /// <summary>A statue that stands in the team already changes places with the one who is there.</summary>
    static void Place(Team team, int place, int statueuId)
    {
        int from = statueuId == 0 ? -1 : team.statues.IndexOf(statueuId);
        if (from >= 0)
            Swap(team, from, place);
        else if (IsPlace(place) && statueuId == 0)
            Vacate(team, place);
        else if (IsPlace(place))
            team.statues[place] = statueuId;
    }

    /// <summary>Three at once, wherever in the team they stood.</summary>
    public void Arrange(Team team, params ReadOnlySpan<int> statues)
    {
        for (int place = 0; place < statues.Length; place++)
            if (statues[place] != 0)
                Place(team, place, statues[place]);
        for (int place = 0; place < statues.Length; place++)
            if (statues[place] == 0)
                Vacate(team, place); // only now: who left it has taken his things along
        Tidy(team);
    }

    /// <summary>With all that they carry.</summary>
    static void Swap(Team team, int one, int two)
    {
        if (!IsPlace(one) || !IsPlace(two))
            return;
        (team.statues[one], team.statues[two]) = (team.statues[two], team.statues[one]);
        foreach (var carried in team.minds.Concat(team.assists))
            if (carried.place == one || carried.place == two)
                carried.place = one + two - carried.place;
    }

    public static void MakeLeader(Team team, TeamStatueRole role) => Swap(team, 0, (int)role - 1);

    /// <summary>What fills a slot leaves the one in which it was. The number 0 empties it.</summary>
    static void Carry(List<Carried> carried, int place, int seq, int uid)
    {
        carried.RemoveAll(known => known.place == place && known.seq == seq || known.uid == uid);
        if (uid != 0 && IsPlace(place))
            carried.Add(new() { place = place, seq = seq, uid = uid });
    }

    public static void CarryMinds(Team team, int role, List<MultiEquipMindReqInfo> minds) =>
        minds.ForEach(mind => Carry(team.minds, role - 1, mind.equipSeq, mind.minduId));

    public static void CarryAssists(Team team, int role, List<MultiEquipStatueReqInfo> assists) =>
        assists.ForEach(assist => Carry(team.assists, role - 1, assist.equipSeq, assist.statueuId));

    static bool IsPlace(int place) => place is >= 0 and < Members;

    public void MakeMain(Team team)
    {
        foreach (var other in Teams.Where(other => other.stageType == team.stageType))
            other.mainFlg = other == team ? 1 : 0;
    }

    /// <summary>After a member has changed: what the new one can't carry falls off, from the last slot on;
    /// and nobody assists who stands there.</summary>
    public void Tidy(Team team)
    {
        team.assists.RemoveAll(assist => team.statues.Contains(assist.uid));
        for (int place = 0; place < Members; place++)
        {
            if (StatueAt(team, place) is not { } statue)
                continue;
            team.minds.RemoveAll(mind => mind.place == place && !MindFit.Suits(MindOf(mind.uid)!, statue));
            foreach (var mind in team.minds.Where(mind => mind.place == place).OrderByDescending(static mind => mind.seq).ToList())
                if (Cost(team, place) > statue.mindCapacity)
                    team.minds.Remove(mind);
        }
    }

    /// <summary>The strongest statues of different characters, each with the minds that it can carry.</summary>
    public void FillBest(Team team, AutChangePlan plan)
    {
        var taken = isPvp
            ? player.pvpTeams.Where(other => other != team)
                .SelectMany(static other => other.statues.Concat(other.assists.Select(static assist => assist.uid))).ToHashSet()
            : [];
        var best = player.statues.Where(statue => !taken.Contains(statue.uid)).Select(call.Statue)
            .Where(static statue => statue.assistAttr != AssistAttribute.OnlyAssist)
            .OrderByDescending(statue => Worth(statue, plan)).DistinctBy(static statue => statue.charaTypeId).Take(Members).ToList();
        if (best.Count == 0)
            return;
        for (int place = 0; place < Members; place++)
            team.statues[place] = best.ElementAtOrDefault(place)?.statueuId ?? 0;
        Tidy(team);
        Equip(team, isPvp ? MindsOf(player.pvpTeams.Where(other => other != team)) : []);
    }

    /// <summary>So that nothing that could be sold or used up before can't be now.</summary>
    public void CarryWhatIsFree(Team team) => Equip(team, MindsOf(player.teams.Concat(player.pvpTeams)));

    /// <summary>Slots once took skills of either kind: a team that still has one of the wrong kind couldn't be saved any more.</summary>
    public void TakeOffMisfits()
    {
        foreach (var team in player.teams.Concat(player.pvpTeams))
            team.minds.RemoveAll(carried => MindOf(carried.uid) is { } mind && !Fits(mind, carried.seq));
    }

    static HashSet<int> MindsOf(IEnumerable<Team> teams) =>
        [.. teams.SelectMany(static team => team.minds).Select(static mind => mind.uid)];

    /// <summary>Each member gets the best minds for his slots, as many as he can carry.</summary>
    void Equip(Team team, HashSet<int> taken)
    {
        team.minds.Clear();
        var ranked = player.minds.Where(mind => mind.storage == 0 && !taken.Contains(mind.uid))
            .OrderByDescending(mind => call.World.Minds[mind.mindId].rare).ThenByDescending(static mind => mind.level).ToList();
        for (int place = 0; place < Members; place++)
            for (int seq = 1; seq <= player.mindSlots; seq++)
                if (ranked.Find(mind => CanCarry(team, place, seq, mind)) is { } best)
                {
                    ranked.Remove(best);
                    team.minds.Add(new() { place = place, seq = seq, uid = best.uid });
                }
    }

    bool CanCarry(Team team, int place, int seq, OwnedMind owned)
    {
        var mind = call.World.Minds[owned.mindId];
        int same = team.minds.Count(other => other.place == place && MindOf(other.uid)!.mindId == mind.mindId);
        return StatueAt(team, place) is { } statue && Fits(mind, seq) && MindFit.Suits(mind, statue)
            && (mind.limitCount <= 0 || same < mind.limitCount) && Cost(team, place) + mind.cost <= statue.mindCapacity;
    }

    static long Worth(StatueInfo statue, AutChangePlan plan) => plan switch
    {
        AutChangePlan.Attack => statue.atk,
        AutChangePlan.Defense => statue.def,
        AutChangePlan.Hp => statue.hp,
        _ => statue.hp + statue.atk + statue.def,
    };

    // What may be

    /// <summary>Why the team can't be as it is now.</summary>
    public Status Check(Team team)
    {
        var members = team.statues.Where(static uid => uid != 0).ToList();
        var statues = members.Concat(team.assists.Select(static assist => assist.uid)).ToList();
        if (!statues.TrueForAll(uid => player.statues.Exists(statue => statue.uid == uid)))
            return Status.E_TEAM_EQUIP_STATUE_NOT_EXIST;
        if (team.statues[0] == 0 && (!isPvp || statues.Count > 0))
            return isPvp ? Status.E_PVP_TEAM_LEADER_EMPTY : Status.E_TEAM_EMPTY_MEMBER;
        if (HasDouble(statues))
            return Status.E_TEAM_SET_SAME_STATUE;
        if (HasDouble(members.ConvertAll(uid => call.Statue(uid)!.charaTypeId)))
            return Status.E_TEAM_CHARA_TYPE_DUPLICATE;
        if (members.Exists(uid => call.Statue(uid)!.assistAttr == AssistAttribute.OnlyAssist))
            return Status.E_TEAM_SET_CAN_NOT_SUTATUE;
        if (team.assists.Exists(static assist => assist.seq is < 1 or > Assists)
            || HasDouble(team.assists.ConvertAll(static assist => (assist.place, assist.seq))))
            return Status.E_TEAM_EQUIP_ASSIST_STATUE_LIMIT;
        if (isPvp && player.pvpTeams.Exists(other => other != team
            && statues.Exists(uid => other.statues.Contains(uid) || other.assists.Exists(assist => assist.uid == uid))))
            return Status.E_PVP_TEAM_SET_SAME_STATUE;
        return CheckMinds(team);
    }

    Status CheckMinds(Team team)
    {
        if (team.minds.Exists(mind => MindOf(mind.uid) is null))
            return Status.E_MIND_NOT_FOUND;
        if (HasDouble(team.minds.ConvertAll(static mind => mind.uid))
            || HasDouble(team.minds.ConvertAll(static mind => (mind.place, mind.seq))))
            return Status.E_TEAM_EQUIPED_MIND;
        if (isPvp && player.pvpTeams.Exists(other => other != team
            && other.minds.Exists(mind => team.minds.Exists(own => own.uid == mind.uid))))
            return Status.E_PVP_TEAM_EQUIPED_MIND;
        if (team.minds.Exists(mind => mind.seq < 1 || mind.seq > player.mindSlots))
            return Status.E_TEAM_UNLOCK_MIND_SEQ;
        if (team.minds.Exists(mind => !Fits(MindOf(mind.uid)!, mind.seq)
            || StatueAt(team, mind.place) is { } statue && !MindFit.Suits(MindOf(mind.uid)!, statue)))
            return Status.E_TEAM_EQUIP_MIND_CONDITION;
        if (team.minds.GroupBy(mind => (mind.place, MindOf(mind.uid)!.mindId))
            .Any(same => MindOf(same.First().uid)!.limitCount is > 0 and var limit && same.Count() > limit))
            return Status.E_TEAM_EQUIP_MIND_LIMIT;
        return Enumerable.Range(0, Members).Any(place => StatueAt(team, place) is { } statue && Cost(team, place) > statue.mindCapacity)
            ? Status.E_TEAM_MIND_CAPACITY_OVER : Status.E_OK;
    }

    static bool Fits(BaseMindInfo mind, int seq) => MindFit.KindOf(seq) switch
    {
        MindSeqType.SkillFrame => mind.dtSkillInfo?.skillType == SkillType.SKILL_TYPE_NORMAL,
        MindSeqType.SpSkillFrame => mind.dtSkillInfo?.skillType == SkillType.SKILL_TYPE_SPECIAL,
        _ => mind.mindType == MindType.Ability,
    };

    BaseStatueInfo? StatueAt(Team team, int place) => call.Statue(team.statues[place]);

    /// <summary>Of those that he has with him. They don't change while teams do.</summary>
    BaseMindInfo? MindOf(int uid)
    {
        minds ??= player.minds.Where(static mind => mind.storage == 0).ToDictionary(static mind => mind.uid);
        return minds.TryGetValue(uid, out var owned) ? call.World.Minds[owned.mindId] : null;
    }

    int Cost(Team team, int place) => team.minds.Where(mind => mind.place == place).Sum(mind => MindOf(mind.uid)!.cost);

    static bool HasDouble<T>(List<T> values) => values.Distinct().Count() < values.Count;
}
