
/*
 * Plays one battle to its end and reduces it to a few figures. The overload that takes a server's
 * reply packs it into battle data and passes that to the one that runs the BattleManager. Odds
 * calls a given function with a row of seeds and averages the outcomes, so that function has to
 * pass its seed on to the battle.
 */
namespace Qov.dtbattle.Bench;

/// <summary>What came of a battle of turns that nobody watched, both sides on auto play.</summary>
readonly record struct Outcome(bool IsWon, int Turns, double LifeLeft, int Fallen, string Missions, int LongestChain)
{
    public long Damage { get; private init; }
    public long BestHit { get; private init; }
    public List<DTSendDropResultInfo> Drops { get; private init; } = [];

    public static Outcome Of(BattleSceneBaseControllerData data, StageInfo? stage = null, IBattlePresentation? watcher = null)
    {
        // A watcher with a player of his own switches auto mode off, and the moves are left to
        // him.
        data.backupAutoMode = watcher is { HasPlayer: true } ? AutoMode.Off : AutoMode.On;
        var battle = new BattleManager(data, watcher);
        if (watcher is Choices player)
            player.Battle = battle;
        battle.PlayOut();
        var team = battle.teamManager.Members(TeamType.Player).Select(member => battle.GetCharacter(member.handle)).ToList();
        // Life below zero counts as 0: 300, -50 and 700 of 1000 each make 1000 / 3000, a third. A
        // member without a character adds to neither sum, yet counts as fallen.
        double life = team.Sum(static one => Math.Max(0, one?.Status.Hp ?? 0)), whole = team.Sum(static one => one?.Status.MaxHp ?? 0);
        var drops = battle.Blackboard.DropItemList.DistinctBy(static drop => (drop.areaNum, drop.seq));
        return new(battle.nextSceneControllType == NextSceneControllType.Result, battle.Blackboard.TotalTurnNum, life / Math.Max(1, whole),
            team.Count(static one => one is null or { IsDead: true }), battle.battleLogManager.GetClearMissionStr(stage?.starList ?? []),
            battle.Blackboard.MaxChainNum)
        {
            Damage = battle.battleLogManager.AttackTotalDamage(),
            BestHit = battle.Blackboard.MaxDamageToBoss,
            Drops = [.. drops.Select(static drop => new DTSendDropResultInfo { areaNum = drop.areaNum, seq = drop.seq })],
        };
    }

    public static Outcome Of(VorlanStartResponse start, int seed, Qov.TeamInfo? team = null, AbilityInfo? card = null,
        IBattlePresentation? watcher = null) =>
        Of(new BattleSceneControllerData(seed, start.stageInfo!)
        {
            areaInfoList = start.areaList, teamInfo = team ?? start.teamInfo,
            SupportUserInfo = start.supportUserInfo, tarotAbilityInfo = card,
        }, start.stageInfo, watcher);
}

/// <summary>The same battle many times, with other dice.</summary>
sealed record Odds(double Won, double Turns, double LifeLeft, double Fallen, IReadOnlyList<Outcome> All)
{
    public static Odds Of(int times, Func<int, Outcome> play)
    {
        // The seeds are fixed, 7919, 15838 and so on, so two runs can be compared. Average throws
        // on an empty list, so times must be at least 1.
        var all = Enumerable.Range(1, times).Select(i => play(i * 7919)).ToList();
        return new(all.Average(static end => end.IsWon ? 100.0 : 0), all.Average(static end => end.Turns),
            all.Average(static end => end.LifeLeft * 100), all.Average(static end => end.Fallen), all);
    }

    /// <summary>How many of those who won met each mission, by its number, in percent.</summary>
    string Missions
    {
        get
        {
            var won = All.Where(static end => end.IsWon).ToList();
            var met = won.SelectMany(static end => end.Missions.Split(',', StringSplitOptions.RemoveEmptyEntries)).CountBy(static it => it);
            // Without a victory met is empty and nothing is divided by zero. Whole numbers are
            // cut: 2 of 3 gives 66.
            return string.Join(' ', met.Select(mission => $"{mission.Key}:{mission.Value * 100 / won.Count}"));
        }
    }

    public override string ToString() =>
        $"{Won:0}% won, {Turns:0} turns, {LifeLeft:0}% of the life left, {Fallen:0.0} fallen, missions {Missions}";
}
