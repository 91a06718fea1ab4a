namespace Qov.Server;

/// <summary>The teams that a player has, whatever stands in them.</summary>
public static class Teams
{
    const int count = 5;

    extension(Player player)
    {
        public Team MainTeam => player.teams.Find(static team => team.mainFlg == 1) ?? player.teams[0];

        public bool Carries(int minduId) => player.AllTeams.Any(team => team.minds.Exists(mind => mind.uid == minduId));

        public bool StandsInTeam(int statueuId) =>
            player.AllTeams.Any(team => team.statues.Contains(statueuId) || team.assists.Exists(assist => assist.uid == statueuId));

        IEnumerable<Team> AllTeams => player.teams.Concat(player.pvpTeams);

        /// <summary>The first three statues are a new player's team. All other teams have a leader,
        /// those against players nobody yet.</summary>
        public void CompleteTeams()
        {
            var first = player.statues.Take(3).Select(static statue => statue.uid).ToList();
            while (player.teams.Count < count)
                player.teams.Add(NewTeam(player.teams.Count == 0 ? first : [first[0], 0, 0], player.teams.Count + 1));
            while (player.pvpTeams.Count < count)
                player.pvpTeams.Add(NewTeam(player.pvpTeams.Count == 0 ? first : [0, 0, 0], player.pvpTeams.Count + 1));
            if (!player.teams.Exists(static team => team.mainFlg == 1))
                player.teams[0].mainFlg = 1;
        }
    }

    static Team NewTeam(List<int> statues, int num) => new() { teamNum = num, stageType = BattleType.DTBattle, statues = [.. statues] };
}
