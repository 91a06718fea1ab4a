/*
 * Passes the waiting character messages on to the town's figures, one kind after the other, and
 * lets the handlers behind it go on.
 */
using Type = Qov.Socket.ClanMessageCompiler.Type;

namespace Qov.Socket;

/// <summary>Tells the town's figures who comes, who goes, and what they do.</summary>
public sealed class CharacterMessageHandler : IMessageHandler
{
    public int Priority => (int)ClanManager.MessageHandlerPriority.Character;
    public bool IsActive => true;

    public TownCharacterManager CharacterManagerInstance { get; } = new();

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        foreach (var message in compiler.GetMessage((int)Type.CharacterHandle).OfType<MessageCharacterHandle>())
            CharacterManagerInstance.Processing(message);
        // Comings and goings are done by now, so a move finds the figure that arrived in the same
        // pass. Each kind has its own container, so the order of arrival between kinds is lost.
        foreach (var message in compiler.GetMessage((int)Type.CharacterMove).OfType<MessageCharacterMove>())
            CharacterManagerInstance.Processing(message);
        foreach (var message in compiler.GetMessage((int)Type.CharacterAction).OfType<MessageCharacterAction>())
            CharacterManagerInstance.Processing(message);
        return ProcessingResult.Continue;
    }
}
