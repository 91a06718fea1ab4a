using System.Collections;

namespace Qov.dtbattle.Tests;

/// <summary>Whatever a fight needs is made while its areas load: the rules of a turn, and storing it, take no memory.</summary>
public sealed class MemoryTests
{
    /// <summary>Looks at the memory with each event, from an area's first turn to its end.</summary>
    sealed class Meter : IBattlePresentation
    {
        long before;
        bool isFighting;

        public BattleManager Battle = null!;
        public readonly List<string> Takes = [];

        public void Load() => isFighting = false;

        void Look()
        {
            long taken = GC.GetAllocatedBytesForCurrentThread() - before;
            if (isFighting && taken > 0)
                Takes.Add($"turn {Battle.Blackboard.TotalTurnNum}, {Battle.CurrentMode}: {taken}");
            before = GC.GetAllocatedBytesForCurrentThread();
        }

        BaseBattleSceneController IBattlePresentation.CreateSceneController(BattleManager battle) => new Scenes(battle, this);
        void IBattlePresentation.PushEvent(CharacterProxyEventType type, EventMessageData data) => Look();
        void IBattlePresentation.PushEvent(BattleUIEventType type, EventMessageData data) => Look();

        void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
        {
            Look();
            command.IsEventComplete = true;
        }

        void IBattlePresentation.PushEvent(CharacterProxyEventType type, CustomEventMessageData command)
        {
            Look();
            command.IsEventComplete = true;
            isFighting |= Battle.CurrentMode == BattleManager.Mode.BattleUpdateInit;
        }
    }

    sealed class Scenes(BattleManager battle, Meter meter) : BaseBattleSceneController(battle)
    {
        protected override IEnumerator? OnBaseLoadWait()
        {
            meter.Load();
            return null;
        }
    }

    static readonly string[] characters = ["3040", "4000", "4010", "4020", "4080", "4110", "4270", "4240"];

    static List<string> Play(int seed)
    {
        var random = new System.Random(seed);
        string Any() => characters[random.Next(characters.Length)];
        var meter = new Meter();
        meter.Battle = new(new BattleSceneControllerData(seed, new() { limitTurn = 60 })
        {
            teamInfo = GameTables.Team(Any(), Any(), Any()),
            areaInfoList = [GameTables.Area(Any(), Any()), GameTables.Area(Any(), Any(), Any())],
        }, meter);
        meter.Battle.PlayOut();
        return meter.Takes;
    }

    /// <summary>
    /// The platform makes tables the first time, and now and then something of its own; what the battle takes, it takes each time.
    /// </summary>
    [Fact]
    public void NoTurnTakesMemory()
    {
        TurnWorld.UseTables();
        for (int seed = 1; seed <= 30; seed++)
        {
            var taken = Play(seed);
            for (int again = 0; again < 2 && taken.Count > 0; again++)
                taken = [.. taken.Intersect(Play(seed))];
            Assert.True(taken.Count == 0, $"seed {seed}: {string.Join(", ", taken)}");
        }
    }
}
