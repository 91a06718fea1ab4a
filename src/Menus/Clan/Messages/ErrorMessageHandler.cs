namespace Qov.Socket;

/// <summary>Holds the channel's error until the screen has done something about it. Until then nobody else hears anything.</summary>
public sealed class ErrorMessageHandler : IMessageHandler
{
    public int Priority => (int)ClanManager.MessageHandlerPriority.Error;
    public bool IsActive => true;

    public MessageError? ErrorMessage { get; set; }
    public bool IsError => ErrorMessage is not null;

    public void Cleanup() => ErrorMessage = null;

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        ErrorMessage ??= compiler.GetMessage(MessageCompiler.SystemErrorType).LastOrDefault() as MessageError;
        return IsError ? ProcessingResult.Break : ProcessingResult.Continue;
    }
}
