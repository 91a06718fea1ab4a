/*
 * Asks the player to agree before he enters the clan's chat: one button shows the terms in a web
 * view, the other saves his consent, steps back in the history and loads the chat.
 */
namespace Qov;

/// <summary>Before his first words the player hears how one speaks here.</summary>
public partial class ClanChatAgreementController : Component
{
    [Authored] BaseImgButtonCallbackEvent btnAgreement, btnTerms;

    protected override void OnFirstFrame()
    {
        this.On(btnTerms, static () => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.TosURL, show: true, null));
        this.On(btnAgreement, static () =>
        {
            SaveDataManager.Instance.SaveChatAgreeFlag(true);
            HistoryManager.Instance.ExecBack();
            LoadingManager.Instance.StartAddSceneLoad("ClanChat", LoadUIController.LoadType.Blank);
        });
    }
}
