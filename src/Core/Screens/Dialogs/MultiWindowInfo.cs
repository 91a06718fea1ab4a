using SocketState = Qov.SocketStatus.Status;
using Status = Qov.ResponseParameterCode.Status;

namespace Qov;

public partial class CommonUIManager
{
    /// <summary>What a dialog asks, and whom it answers.</summary>
    public sealed record MultiWindowInfo
    {
        public MultiWindowUIController.Type type { get; init; }

        /// <summary>Empty: the plain text is shown.</summary>
        public string textLabel { get; init; } = "";

        public string text { get; init; } = "";

        /// <summary>Labels of the buttons; a single button has the first.</summary>
        public string yesButtonLabel { get; init; } = "";

        public string noButtonLabel { get; init; } = "";

        public Action<bool>? callbackFunc { get; init; }

        /// <summary>A status other than OK is shown as an error code.</summary>
        public Status responseStatus { get; init; } = Status.E_OK;

        public SocketState socketResponseStatus { get; init; } = SocketState.E_OK;

        /// <summary>A ready error code.</summary>
        public string? errorCodeStr { get; init; }

        /// <summary>The code that stands under the text, if any.</summary>
        public string? ErrorCode
        {
            get
            {
                if (responseStatus != Status.E_OK)
                    return ErrorManager.CreateHttpErrorCode(textLabel, responseStatus, 200);
                if (socketResponseStatus != SocketState.E_OK)
                    return ErrorManager.CreateSocketErrorCode(textLabel, socketResponseStatus);
                return string.IsNullOrEmpty(errorCodeStr) ? null : errorCodeStr;
            }
        }
    }
}
