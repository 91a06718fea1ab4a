namespace Qov;

/// <summary>What can be asked of a mind's record beyond its data.</summary>
public static class Minds
{
    extension(BaseMindInfo mind)
    {
        public MindLevelTable GetLevelTableData() => mind.GetLevelTableData(mind.level);

        public MindLevelTable GetLevelTableData(int level) => Levels.Row(MindLevelTableData.Of(mind.rare), level);

        /// <summary>The experience at which the next level begins.</summary>
        public int GetNextLevelExp() => mind.GetLevelTableData(mind.level + 1).exp;

        /// <summary>The level that it would reach.</summary>
        public int GetLevelAddedExp(int addedExp) =>
            Math.Min(mind.maxLevel, Levels.Row(MindLevelTableData.Of(mind.rare), mind.exp + addedExp, mind.level, static row =>
                row.exp).level);

        /// <summary>The skill that it teaches there.</summary>
        public SkillInfo? SkillIn(BattleType battle) => battle == BattleType.Battle ? mind.skillInfo : mind.dtSkillInfo;

        /// <summary>What it gives to whoever carries it there.</summary>
        public AbilityInfo? AbilityIn(BattleType battle) => battle == BattleType.Battle ? mind.abilityInfo : mind.dtAbilityInfo;

        /// <summary>It gives something of its own against other players.</summary>
        public bool IsForPvp => mind.pvpAbilityInfo is { IsValid: true } || mind.dtPvpAbilityInfo is { IsValid: true };

        /// <summary>It gives more than usual at this moment.</summary>
        public bool IsBonus(BattleType battle) => battle == BattleType.DTBattle
            ? mind.dtTokkouInfo is { IsValid: true } turn && Runs(turn.tokkouStart, turn.tokkouEnd)
            : mind.tokkouInfo is { IsValid: true } action && Runs(action.tokkouStart, action.tokkouEnd);
    }

    static bool Runs(string from, string to)
    {
        var now = RequestResponseManager.Instance.serverTime;
        return TimeManager.GetDateTime(from) <= now && now <= TimeManager.GetDateTime(to);
    }
}
