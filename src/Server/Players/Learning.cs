namespace Qov.Server;

/// <summary>What players and their statues learn.</summary>
public static class Learning
{
    extension(Call call)
    {
        /// <summary>Each new rank fills the stamina once more.</summary>
        public void Learn(Player player, int exp)
        {
            player.exp += exp;
            while (player.exp >= Shapes.NextExp(player.rank))
            {
                player.exp -= Shapes.NextExp(player.rank);
                player.rank++;
                player.stamina.Add(Shapes.StaminaMax(player.rank), call.World.Config.apOneRecoveryTime, call.Now);
            }
        }

        public void Learn(OwnedStatue statue, int exp)
        {
            int maxLevel = call.World.Statues[statue.statueId].maxLevel;
            statue.exp = Math.Min(statue.exp + exp, call.World.ExpOf(maxLevel));
            while (statue.level < maxLevel && statue.exp >= call.World.ExpOf(statue.level + 1))
                statue.level++;
        }
    }
}
