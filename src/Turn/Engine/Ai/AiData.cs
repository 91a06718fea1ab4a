namespace Qov.dtbattle;

public enum AI_CHARGE_FLAG { NONE, MASK, ON }

/// <summary>How one kind of unit fights: tables of turns that it plays in a circle, and when it goes over to another.</summary>
public sealed class AiData
{
    public List<BehaviourTable> Table { get; } = [];

    /// <param name="ConditionId">When it takes over; the first table needs no reason.</param>
    /// <param name="ChargeReset">It begins with its first turn.</param>
    public sealed record BehaviourTable(string Name, int ConditionId, bool ChargeReset)
    {
        public List<TurnData> TurnTable { get; } = [];

        public TurnData GetTurn(int turn) => TurnTable[(turn % TurnTable.Count + TurnTable.Count) % TurnTable.Count];
    }
}

public sealed record TurnData(AI_CHARGE_FLAG ChargeFlag)
{
    public List<actionData> ActionTable { get; } = [];
}

/// <param name="ConditionId">How it weighs its targets.</param>
/// <param name="Weight">Below 1 it is for when nothing else works.</param>
public sealed record actionData(DTBattleButtonType Attack, int ConditionId, int Weight);

/// <summary>All of them as lines: each is one action, and the lines of a turn, a table and a unit stand together.</summary>
public sealed partial class AiDataTable : Record
{
    public sealed partial class Line : Record
    {
        [Called("turn mind", Often = true)] public string ai = "";
        [Plain] public string table = "";
        [Names("condition of a table")] public int tableCondition;
        public bool chargeReset;
        public int turn;
        public AI_CHARGE_FLAG charge;
        public DTBattleButtonType attack;
        [Names("condition of an action")] public int condition;
        public int weight = 100;
    }

    static Dictionary<int, AiData> all = [];

    public List<Line> lines = [];

    [MasterTable("dtbattle_ai")]
    public static void Use(AiDataTable loaded)
    {
        all = [];
        foreach (var unit in loaded.lines.GroupBy(static line => line.ai))
        {
            var data = new AiData();
            foreach (var rows in unit.GroupBy(static line => line.table))
            {
                var table = new AiData.BehaviourTable(rows.Key, rows.First().tableCondition, rows.First().chargeReset);
                foreach (var actions in rows.GroupBy(static line => line.turn))
                {
                    var turn = new TurnData(actions.First().charge);
                    turn.ActionTable.AddRange(actions.Select(static line => new actionData(line.attack, line.condition, line.weight)));
                    table.TurnTable.Add(turn);
                }
                data.Table.Add(table);
            }
            all[Key(unit.Key)] = data;
        }
    }

    static int Key(string name) => HashString.Hash(name.ToLowerInvariant());

    public static AiData? GetDtBattleAiData(string? name) => string.IsNullOrEmpty(name) ? null : all.GetValueOrDefault(Key(name));
}
