namespace Qov;

/// <summary>What can be asked of a statue's record beyond its data.</summary>
public static class Statues
{
    extension(BaseStatueInfo statue)
    {
        public LevelTable GetLevelTableData() => statue.GetLevelTableData(statue.level);

        public LevelTable GetLevelTableData(int level) => Levels.Row(LevelTableData.Of(statue.statueId), level);

        /// <summary>The level that belongs to an amount of experience, for one who has the start level already.</summary>
        public LevelTable GetLevelTableData(int exp, int startLevel) =>
            Levels.Row(LevelTableData.Of(statue.statueId), exp, startLevel, static row => row.exp);

        /// <summary>The experience at which the next level begins.</summary>
        public int GetNextLevelExp() => statue.GetLevelTableData(statue.level + 1).exp;

        /// <summary>The level that it would reach.</summary>
        public int GetLevelAddedExp(int addedExp) =>
            Math.Min(statue.maxLevel, statue.GetLevelTableData(statue.exp + addedExp, statue.level).level);

        /// <summary>Some fight only where turns are taken, or only by hand.</summary>
        public bool CanFightIn(BattleType battle) =>
            statue.useStageType != (battle == BattleType.Battle ? UseStageType.DtBattle : UseStageType.Battle);

        /// <summary>What his whole team has from him if he leads it.</summary>
        public AbilityInfo? LeaderAbilityIn(BattleType battle) =>
            battle == BattleType.Battle ? statue.leaderAbilityInfo : statue.dtLeaderAbilityInfo;

        /// <summary>The model of the character (1) or of the figure that fights beside it (2).</summary>
        public string ModelName(int modelType) => statue.modelDataList.ElementAtOrDefault(modelType - 1) ?? "";
    }

    extension(StatueInfo statue)
    {
        public int GetDisplayConvergence() => Math.Min(statue.convergence, GameConst.ConvergenceDisplayMax);

        /// <summary>There is something that it can become, and the game allows it at present.</summary>
        public bool IsExistEvolutionTarget =>
            statue.evolutionFlg == EvolutionFlag.Enable && SystemConfigManager.Instance.IsPossibleEvolutionFlag(statue.rare);

        /// <summary>It can evolve now: it has grown enough, and the player has what that costs.</summary>
        public bool IsPossibleEvolutionConditionAll(UserInfo player, IReadOnlyList<ItemInfo> items)
        {
            if (!statue.IsExistEvolutionTarget || statue.openEvolutionTreeFlg != OpenEvolutionTreeFlag.Enable
                || statue.convergence < statue.evolutionConvergence || statue.level < statue.evolutionLevel)
                return false;
            return statue.evolutionUseItemList.Count == 0
                || player.vm >= statue.evolutionUseGold && statue.evolutionUseItemList.TrueForAll(need =>
                    items.FirstOrDefault(held => held.itemId == need.itemId)?.count >= need.count);
        }
    }
}
