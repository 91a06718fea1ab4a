using Type = Qov.Socket.ClanMessageCompiler.Type;

namespace Qov.Socket;

/// <summary>Hears that the clan lives in another town now. Until that one is there, whoever comes after it waits.</summary>
public sealed class ChangeBgMessageHandler : IMessageHandler
{
    public int Priority => (int)ClanManager.MessageHandlerPriority.ChangeBackground;
    public bool IsActive { get; set; }

    /// <summary>The town that the clan wants.</summary>
    public int backgroundId { get; private set; } = ClanManager.FirstBackground;

    /// <summary>The change is going on.</summary>
    public bool IsProcessBreak { get; set; }

    public bool IsChange => backgroundId != ClanManager.Instance.backgroundId;

    public void Setup(int current) => backgroundId = current;

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        if (IsProcessBreak)
            return ProcessingResult.Break;
        foreach (var change in compiler.GetMessage((int)Type.ChangeBackground).OfType<MessageChangeBackground>())
            backgroundId = change.BackgroundId;
        return IsChange ? ProcessingResult.Break : ProcessingResult.Continue;
    }
}
