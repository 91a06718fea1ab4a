/*
 * Gathers statistics while battles run, from the log of each turn whose hits are shown.
 * OnHitsShown counts the turn for its area, adds up the log's damage into blows, and lets Note
 * file each blow under the side that dealt it. Turns, sides and hits until a fall pile up over all
 * battles that one instance watches, while the counters of the present battle start afresh when
 * another battle comes in. ToString then gives one row in the order of Head.
 */
using GwSystem.GwObject;

namespace Qov.dtbattle.Bench;

/// <summary>Looks on in battles of turns: how long each area takes, and how much of somebody's life one blow takes.</summary>
sealed class Blows : IBattlePresentation
{
    /// <summary>Of one side, in percent of all the life of whoever was hit; a blow that hits several counts for each.</summary>
    sealed class Side
    {
        const double Usual = 0.5, Hardest = 0.95;

        public List<double> Plain { get; } = [];
        public List<double> Special { get; } = [];

        /// <summary>How many fell from all their life to one blow that wasn't special.</summary>
        public int Felled { get; set; }

        public override string ToString() =>
            $"{Share(Plain, Usual),3:0} {Share(Plain, Hardest),3:0} {Share(Special, Usual),3:0} {Felled,3}";

        /// <summary>
        /// The place in the sorted list is rounded down: of 10 blows, 0.95 takes index 8, the ninth
        /// smallest. An empty list gives index 0, where nothing is found, and so 0.
        /// </summary>
        static double Share(List<double> all, double part) => all.Order().ElementAtOrDefault((int)((all.Count - 1) * part));
    }

    public const string Head =
        "turns of each area | the team's blows: usual, hardest, special, felled at once | the enemies' | hits until one falls";

    /// <summary>
    /// Does the presentation's own part of OnHitsShown, so that this class merely looks on.
    /// </summary>
    static readonly IBattlePresentation nobody = new NoPresentation();

    readonly Side team = new(), enemies = new();
    readonly Dictionary<int, List<int>> turns = [];
    readonly Dictionary<ObjectHandle, bool> unhurt = [];
    readonly List<int> untilOneFell = [];
    BattleManager? current;
    int taken;
    bool hasFallen;

    public double TurnsOf(int area) => turns.TryGetValue(area, out var all) ? all.Average() : 1;

    public override string ToString()
    {
        string areas = string.Join(' ', turns.Keys.Order().Select(area => $"{TurnsOf(area),4:0.0}"));
        return $"{areas} | {team} | {enemies} | {untilOneFell.DefaultIfEmpty().Average(),4:0.0}";
    }

    public void OnHitsShown(BattleManager battle, Character actor)
    {
        // Battles are told apart by reference, so they must be watched one after the other:
        // switching back and forth would reset these counters each time.
        if (battle != current)
        {
            current = battle;
            taken = 0;
            hasFallen = false;
            unhurt.Clear();
        }
        CountTurn(battle.CurrentArea.areaNum, battle.Blackboard.CurrentAreaTurnNum);
        bool isSpecial = actor.LastBattleButtonType is >= DTBattleButtonType.SpSkill1 and <= DTBattleButtonType.SpSkill3;
        var log = battle.battleLogManager.GetCurrentTurnLogList().battleLogList;
        // In these entries handle is who was hit and targetHandle who hit him. Several entries of
        // one pair in a turn are added up and count as one blow.
        foreach (var blow in log.Where(static entry => entry.logType == BattleLogType.Damage)
            .GroupBy(static entry => (Victim: entry.handle, Source: entry.targetHandle)))
            if (battle.GetCharacter(blow.Key.Victim) is { } victim && battle.GetCharacter(blow.Key.Source) is { } source)
                Note(battle, victim, source, blow.Sum(static entry => entry.value), isSpecial && source == actor);
        // This has to come after the blows are noted: Note asks who had all his life before this
        // turn, and the hits are already taken off here.
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { } one)
                unhurt[one.Handle] = one.Status.Hp >= one.Status.MaxHp;
        nobody.OnHitsShown(battle, actor);
    }

    /// <param name="turn">A battle's last one in an area is how many it took.</param>
    void CountTurn(int area, int turn)
    {
        if (!turns.TryGetValue(area, out var all))
            turns[area] = all = [];
        // Turn 1 opens a new entry and later turns overwrite it: 1, 2, 3, 1, 2 leaves 3 and 2. The
        // test for an empty list keeps all[^1] valid when the first turn seen is a later one.
        if (turn == 1 || all.Count == 0)
            all.Add(turn);
        all[^1] = turn;
    }

    void Note(BattleManager battle, Character victim, Character source, long damage, bool isSpecial)
    {
        bool isOwn = battle.teamManager.GetTeamType(source.Handle) == TeamType.Player;
        // Damage within one side is left out.
        if (isOwn == (battle.teamManager.GetTeamType(victim.Handle) == TeamType.Player))
            return;
        var side = isOwn ? team : enemies;
        (isSpecial ? side.Special : side.Plain).Add(damage * 100.0 / victim.Status.MaxHp);
        bool isFallen = victim.Status.Hp <= 0;
        // Somebody not yet recorded in this battle counts as unhurt, which covers its first turn.
        if (isFallen && !isSpecial && unhurt.GetValueOrDefault(victim.Handle, true))
            side.Felled++;
        // From here on it is about enemies' hits on the team, up to the first fall in this battle.
        // A battle in which nobody falls adds nothing to the average.
        if (isOwn || hasFallen)
            return;
        taken++;
        hasFallen = isFallen;
        if (isFallen)
            untilOneFell.Add(taken);
    }
}
