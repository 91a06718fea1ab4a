namespace Qov.Server;

/// <summary>The teams that a player has, whatever stands in them.</summary>
public static class Teams
{
    const int count = 5;

    extension(Player player)
    {
        public Team MainTeam => player.teams.Find(static team => team is { mainFlg: 1, stageType: BattleType.DTBattle }) ?? player.teams[0];

        public bool Carries(int minduId) => player.AllTeams.Any(team => team.minds.Exists(mind => mind.uid == minduId));

        public bool StandsInTeam(int statueuId) =>
            player.AllTeams.Any(team => team.statues.Contains(statueuId) || team.assists.Exists(assist => assist.uid == statueuId));

        /// <summary>Those in storage take no room.</summary>
        public int MindNum => player.minds.Count(static mind => mind.storage == 0);

        IEnumerable<Team> AllTeams => player.teams.Concat(player.pvpTeams);

        /// <summary>The first three statues are a new player's team. All other teams have a leader,
        /// those against players nobody yet.</summary>
        /// <returns>The first one for battles by hand, if it is new.</returns>
        public Team? CompleteTeams()
        {
            var first = player.statues.Take(3).Select(static statue => statue.uid).ToList();
            while (player.teams.Count < count)
                player.teams.Add(NewTeam(player.teams.Count == 0 ? first : [first[0], 0, 0], player.teams.Count + 1));
            while (player.pvpTeams.Count < count)
            {
                bool isFirst = player.pvpTeams.Count == 0;
                player.pvpTeams.Add(NewTeam(isFirst ? first : [0, 0, 0], player.pvpTeams.Count + 1));
                player.pvpTeams[^1].followsMain = isFirst;
            }
            if (!player.teams.Exists(static team => team.mainFlg == 1))
                player.teams[0].mainFlg = 1;
            if (player.teams.Count >= 2 * count)
                return null;
            var main = player.MainTeam;
            var byHand = NewActionTeam([.. main.statues], count + 1);
            byHand.mainFlg = 1;
            byHand.assists = main.assists.ConvertAll(static assist => assist.Copy<Carried>());
            player.teams.Add(byHand);
            while (player.teams.Count < 2 * count)
                player.teams.Add(NewActionTeam([main.statues[0], 0, 0], player.teams.Count + 1));
            return byHand;
        }

        /// <summary>
        /// Who stands in another team of the arena already can't stand in this one, too: then it stays as it is. Minds and assists that
        /// another one has are left out.
        /// </summary>
        public void FollowMain(Team team)
        {
            var main = player.MainTeam;
            var others = player.pvpTeams.FindAll(other => other != team);
            if (!team.followsMain || others.Exists(other => main.statues.Exists(uid => uid != 0 && other.Uses(uid))))
                return;
            team.statues = [.. main.statues];
            team.minds = InOrder(main.minds.FindAll(mind => !others.Exists(other => other.minds.Exists(own => own.uid == mind.uid))));
            team.assists = InOrder(main.assists.FindAll(assist => !others.Exists(other => other.Uses(assist.uid))));
        }
    }

    /// <summary>As clients send them back.</summary>
    static List<Carried> InOrder(List<Carried> carried) =>
        [.. carried.OrderBy(static one => one.place).ThenBy(static one => one.seq).Select(static one => one.Copy<Carried>())];

    /// <summary>
    /// One statue takes the places of another that is gone. Nobody stands twice in a team, or in two teams of the arena; leaders always
    /// stand.
    /// </summary>
    public static void Replace(this Player player, int gone, int by)
    {
        foreach (var team in player.AllTeams)
        {
            if (player.pvpTeams.Contains(team) && player.pvpTeams.Exists(other => other != team && other.Uses(by)))
                Leave(team, gone);
            else
                Replace(team, gone, by);
            team.assists.RemoveAll(assist => assist.uid == gone || team.statues.Contains(assist.uid));
        }
    }

    static bool Uses(this Team team, int uid) => team.statues.Contains(uid) || team.assists.Exists(assist => assist.uid == uid);

    static void Replace(Team team, int gone, int by)
    {
        int place = team.statues.IndexOf(gone), other = team.statues.IndexOf(by);
        if (place < 0)
            return;
        team.statues[place] = other < 0 || place == 0 ? by : 0;
        if (other >= 0)
            TeamDesk.Vacate(team, place == 0 ? other : place);
    }

    /// <summary>If it led, the next one leads.</summary>
    static void Leave(Team team, int gone)
    {
        int place = team.statues.IndexOf(gone);
        if (place < 0)
            return;
        TeamDesk.Vacate(team, place);
        int next = team.statues.FindIndex(static uid => uid != 0);
        if (place == 0 && next > 0)
            TeamDesk.MakeLeader(team, (TeamStatueRole)(next + 1));
    }

    static Team NewActionTeam(List<int> statues, int num) => new() { teamNum = num, stageType = BattleType.Battle, statues = statues };

    static Team NewTeam(List<int> statues, int num) => new() { teamNum = num, stageType = BattleType.DTBattle, statues = [.. statues] };
}
