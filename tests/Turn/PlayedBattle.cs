/*
 * Steps a battle's coroutine by hand until the player is asked for a command, and leaves it there.
 * A test then looks at the fighters or calls Press, which answers and runs on to the next question
 * or the end.
 */
using System.Collections;

namespace Qov.dtbattle.Tests;

/// <summary>A battle whose player is the test: it stands still whenever he has to choose.</summary>
sealed class PlayedBattle : IBattlePresentation
{
    readonly Stack<IEnumerator> routine;
    BattleUIInputCommand? input;

    public PlayedBattle(BattleSceneBaseControllerData data)
    {
        Battle = new(data, this);
        routine = new([Battle.BattleRoutine()]);
        // The first question is thus already waiting when the constructor returns.
        Go();
    }

    public BattleManager Battle { get; }
    public bool HasPlayer => true;

    /// <summary>Whose command is asked for; none once the battle is over.</summary>
    public Character? Choosing => input is null ? null : Battle.GetCharacter(input.handle);

    public Character Player(int index) => Battle.GetCharacter(Battle.teamManager.GetTeamInfo(TeamType.Player).characterList[index].handle)!;
    public Character Enemy(int index) => Battle.GetCharacter(Battle.teamManager.GetTeamInfo(TeamType.Enemy).characterList[index].handle)!;

    public void Press(DTBattleButtonType button)
    {
        var command = input!;
        // Must be empty before Go, which doesn't take a step while a question is open.
        input = null;
        command.touchCallbackFunc(button);
        command.IsEventComplete = true;
        Go();
    }

    /// <summary>
    /// A yielded enumerator runs to its end before the one that yielded it goes on; other yielded
    /// values are just stepped over.
    /// </summary>
    void Go()
    {
        while (input is null && routine.TryPeek(out var top))
            if (!top.MoveNext())
                routine.Pop();
            else if (top.Current is IEnumerator inner)
                routine.Push(inner);
    }

    void IBattlePresentation.PushEvent(BattleUIEventType type, CustomEventMessageData command)
    {
        if (command is BattleUIInputCommand asked)
            input = asked;
        else
            command.IsEventComplete = true;
    }
}
