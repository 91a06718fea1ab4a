namespace Qov.dtbattle;

public enum CommandType { Skill, SkillResult, Counter, CounterResult, InvalidAtk, TurnEnd }

[Flags]
public enum CommandResultType { None = 0, Acted = 1, Counter = 2 }

/// <summary>
/// One character's turn as it is to be shown: the commands of its six phases, and who takes part. It serves again for his next turn.
/// </summary>
public sealed class BattleCommandList
{
    readonly List<BattleCharacterPlayCommandInfo>[] phases = [[], [], [], [], [], []];

    /// <summary>Who takes part; only the phases in which somebody acts ask for it.</summary>
    readonly List<ObjectHandle>[] players = [[], [], [], [], [], []];

    public CommandResultType commandResultType { get; set; }

    public List<BattleCharacterPlayCommandInfo> GetCommandList(CommandType commandType) => phases[(int)commandType];
    public bool IsExecPlayCommandList(CommandType commandType) => GetCommandList(commandType).Count > 0;
    public bool IsOn(CommandResultType checkType) => (commandResultType & checkType) == checkType;

    internal void Clear()
    {
        Array.ForEach(phases, static commands => commands.Clear());
        Array.ForEach(players, static handles => handles.Clear());
        commandResultType = CommandResultType.None;
    }

    internal void Join(CommandType commandType, ObjectHandle handle)
    {
        if (!players[(int)commandType].Contains(handle))
            players[(int)commandType].Add(handle);
    }

    CommandType running;
    int next;
    BattleCharacterPlayCommand? awaited;

    /// <summary>Begins a phase.</summary>
    /// <returns>True if it is over already.</returns>
    public bool PlayCommandList(CommandType commandType, BattleManager battle)
    {
        running = commandType;
        next = 0;
        awaited = null;
        if (commandType is CommandType.Skill or CommandType.Counter or CommandType.InvalidAtk && IsExecPlayCommandList(commandType))
            battle.ShowPlaying(players[(int)commandType]);
        return GoOn(battle);
    }

    /// <summary>Tells the next commands, up to one that takes its time. What fails is passed over: the turn goes on without it.</summary>
    /// <returns>True once the phase is over.</returns>
    public bool GoOn(BattleManager battle)
    {
        var commands = GetCommandList(running);
        while (awaited is not { IsEventComplete: false })
        {
            if (next == commands.Count)
                return true;
            var (eventType, command, isWait) = commands[next++];
            awaited = isWait ? command : null;
            try
            {
                battle.Show(eventType, command);
            }
            catch (Exception error)
            {
                Log.Error($"{eventType}", error);
                awaited = null;
            }
        }
        return false;
    }
}
