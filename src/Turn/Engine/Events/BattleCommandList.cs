using System.Collections;

namespace Qov.dtbattle;

public enum CommandType { Skill, SkillResult, Counter, CounterResult, InvalidAtk, TurnEnd }

[Flags]
public enum CommandResultType { None = 0, Acted = 1, Counter = 2 }

/// <summary>One character's turn as it is to be shown: the commands of its six phases, and who takes part.</summary>
public sealed class BattleCommandList
{
    readonly List<BattleCharacterPlayCommandInfo>[] phases = [[], [], [], [], [], []];
    readonly Dictionary<CommandType, List<ObjectHandle>> targets = [];

    public CommandResultType commandResultType { get; set; }

    public List<BattleCharacterPlayCommandInfo>? GetCommandList(CommandType commandType) => phases.ElementAtOrDefault((int)commandType);
    public bool IsExecPlayCommandList(CommandType commandType) => GetCommandList(commandType) is { Count: > 0 };
    public bool IsOn(CommandResultType checkType) => (commandResultType & checkType) == checkType;

    /// <param name="commands">None leaves the phase empty.</param>
    /// <param name="handles">Who takes part; only the phases in which somebody acts ask for it.</param>
    internal void Set(CommandType commandType, List<BattleCharacterPlayCommandInfo>? commands, List<ObjectHandle>? handles = null)
    {
        phases[(int)commandType] = commands ?? [];
        if (commandType is CommandType.Skill or CommandType.Counter or CommandType.InvalidAtk)
            targets[commandType] = handles ?? [];
    }

    public IEnumerator PlayCommandList(CommandType commandType, BattleManager battle)
    {
        if (GetCommandList(commandType) is not { } commands)
            yield break;
        if (commandType is CommandType.Skill or CommandType.Counter or CommandType.InvalidAtk)
            battle.ShowPlaying(targets.GetValueOrDefault(commandType, []).Contains);
        foreach (var (eventType, command, isWait) in commands)
        {
            battle.Show(eventType, command);
            while (isWait && !command.IsEventComplete)
                yield return null;
        }
    }
}
