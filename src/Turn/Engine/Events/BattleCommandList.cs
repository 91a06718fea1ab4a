using System.Collections;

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

    public IEnumerator PlayCommandList(CommandType commandType, BattleManager battle)
    {
        if (commandType is CommandType.Skill or CommandType.Counter or CommandType.InvalidAtk)
            battle.ShowPlaying(players[(int)commandType]);
        foreach (var (eventType, command, isWait) in GetCommandList(commandType))
        {
            battle.Show(eventType, command);
            while (isWait && !command.IsEventComplete)
                yield return null;
        }
    }
}
