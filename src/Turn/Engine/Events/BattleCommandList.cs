namespace Qov.dtbattle;

public enum CommandType { Skill, SkillResult, Counter, CounterResult, InvalidAtk, TurnEnd }

[Flags]
public enum CommandResultType { None = 0, Acted = 1, Counter = 2 }

/// <summary>
/// One character's turn as it is to be shown: the commands of its six phases, and who takes part. It serves again for his next turn.
/// </summary>
public sealed class BattleCommandList
{
    const int Usual = 16;

    readonly List<BattleCharacterPlayCommandInfo>[] phases = [.. Enum.GetValues<CommandType>().Select(static _ => new
        List<BattleCharacterPlayCommandInfo>(Usual))];

    /// <summary>Who takes part; only the phases in which somebody acts ask for it.</summary>
    readonly List<ObjectHandle>[] players = [.. Enum.GetValues<CommandType>().Select(static _ => new List<ObjectHandle>(Usual))];

    /// <summary>All commands, first those of this turn. The others have been played, and serve again.</summary>
    readonly List<BattleCharacterPlayCommand> made =
    [
        new SkillSetupCommand(), new CameraChangeCommand(), new ActionSetCommand(), new ActionSetCommand(), new ActionSetCommand(),
        new BattleCharacterPlayCommand(), new SkillSetupCommand(), new ActionSetCommand(), new ActionSetCommand(),
        new BattleCharacterPlayCommand(), new SkillSetupCommand(), new ActionSetCommand(),
        new TurnEndCommand(), new TurnEndCommand(), new TurnEndCommand(), new BattleCharacterPlayCommand(),
    ];
    int used;

    public CommandResultType commandResultType { get; set; }

    public List<BattleCharacterPlayCommandInfo> GetCommandList(CommandType commandType) => phases[(int)commandType];
    public bool IsExecPlayCommandList(CommandType commandType) => GetCommandList(commandType).Count > 0;
    public bool IsOn(CommandResultType checkType) => (commandResultType & checkType) == checkType;

    internal void Clear()
    {
        Array.ForEach(phases, static commands => commands.Clear());
        Array.ForEach(players, static handles => handles.Clear());
        commandResultType = CommandResultType.None;
        used = 0;
    }

    /// <summary>Adds a command to somebody. It keeps nothing of the turn in which it was used before.</summary>
    internal T Add<T>(CommandType phase, CharacterProxyEventType eventType, ObjectHandle handle, bool isWait = true)
        where T : BattleCharacterPlayCommand, new()
    {
        int free = used;
        while (free < made.Count && made[free].GetType() != typeof(T))
            free++;
        if (free == made.Count)
            made.Add(new T());
        var command = (T)made[free];
        (made[used], made[free]) = (made[free], made[used]);
        used++;
        command.Begin(handle);
        GetCommandList(phase).Add(new(eventType, command, isWait));
        return command;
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
