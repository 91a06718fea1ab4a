/*
 * Takes a new player's name and sends it to the server. One button puts an offered name into the
 * input box, the other starts RequestChangeUserName, which cleans the text, checks it for bad
 * words and asks the server. Only a success removes the "NameEntryUI" scene set, so after a
 * refusal the box is still there for another try.
 */
using System.Collections;
using GwSystem.GwUI;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>A new player says who he is; whoever can't decide gets a name offered.</summary>
public partial class NameEntryUIController : Component
{
    const int NameEntryDefaultNumMax = 66;

    [Authored] BaseInputField nameInputBox;
    [Authored] BaseImgButtonCallbackEvent? createUUIDButton;
    [Authored] BaseImgButtonCallbackEvent autoCreateButton;

    readonly Random random = new();

    protected override void OnFirstFrame()
    {
        random.SetSeed((int)TimeManager.Instance.GameTimeSecond);
        this.On(createUUIDButton, () => RequestChangeUserName(nameInputBox.GetText()));
        // The number is padded to three digits, so 7 asks for the text "TutorialName_007".
        this.On(autoCreateButton, () =>
            nameInputBox.SetText(TextManager.Instance.GetString($"TutorialName_{random.Range(0, NameEntryDefaultNumMax):D3}")));
        nameInputBox.RegistOnEndEdit(text => nameInputBox.SetText(NgWordManager.Instance.ReplaceEmoji(text, removeNewLine: true)));
        nameInputBox.Focus();
    }

    static IEnumerator RequestChangeUserName(string name)
    {
        // Line breaks go first, because ReplaceEmoji is told to leave them here. The check and the
        // request then work on the same cleaned name.
        name = NgWordManager.Instance.ReplaceEmoji(name.ReplaceLineEndings(""), removeNewLine: false);
        if (NgWordManager.Instance.NgCheck(name))
        {
            Tell("ERROR_TEXT_00100003");
            yield break;
        }
        var reply = Api.Ask(new UpdateUserNameRequest { username = name, tutorial = 1 });
        yield return reply;
        // Succeeded is tested first, since IsOk also holds for an answer that refuses. A reply
        // that is neither gets no message here.
        if (reply.Succeeded)
            GameSceneSetManager.Instance.DeleteSceneSet("NameEntryUI");
        else if (reply.IsOk)
            Tell(reply.Status switch
            {
                Status.E_STRLEN_LLIMIT => "ERROR_TEXT_00100002",
                Status.E_STRLEN_ULIMIT => "ERROR_TEXT_00100001",
                Status.E_CHAR_TYPE => "ERROR_TEXT_00100003",
                Status.E_NG_WORD => "ERROR_TEXT_00100004",
                _ => CommonErrorTextLabel,
            });
    }

    static void Tell(string label) => CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
}
