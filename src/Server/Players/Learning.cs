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
                player.stamina.Add(Shapes.StaminaMax(player.rank), call.World.Config.apOneRecoveryTime, call.Utc);
            }
        }

        public void Learn(OwnedStatue statue, int exp)
        {
            statue.newFlg = 0; // whoever has learned something here is no newcomer any more
            (statue.level, statue.exp) = Learn(statue.level, statue.exp + exp, call.World.Statues[statue.statueId].maxLevel,
                call.World.ExpOf);
        }

        public void Learn(OwnedMind mind, int exp)
        {
            mind.newFlg = 0;
            var kind = call.World.Minds[mind.mindId];
            (mind.level, mind.exp) = Learn(mind.level, mind.exp + exp, kind.maxLevel, level => call.World.MindExpOf(kind.rare, level));
        }
    }

    /// <summary>Nobody learns more than the highest level takes.</summary>
    static (int level, int exp) Learn(int level, int exp, int maxLevel, Func<int, int> begins)
    {
        while (level < maxLevel && exp >= begins(level + 1))
            level++;
        return (level, Math.Min(exp, begins(maxLevel)));
    }
}
