using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

public static class ResponseStatusError
{
    extension(ResponseParameterCode)
    {
        /// <summary>For those who deal with a status themselves: tells the player what it means, and waits until he has read it.</summary>
        public static IEnumerator CheckResponseStatusError(Status status)
        {
            if (status == Status.E_OK)
                yield break;
            var ui = CommonUIManager.Instance;
            if (IsShowErroeCode(status))
                ui.OpenTextBox(MultiWindowUIController.Type.Single, status, GetErrorTextLabel(status), "Client_Mes_OK");
            else
                ui.OpenTextBox(MultiWindowUIController.Type.Single, GetErrorTextLabel(status), "Client_Mes_OK");
            yield return ui.WaitCloseTextBox();
        }
    }
}
