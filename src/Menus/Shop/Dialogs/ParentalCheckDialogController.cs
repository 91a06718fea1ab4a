/*
 * Puts a yes or no question through the buttons of ShopDialogController, and adds one that opens
 * the terms in a web view.
 */
namespace Qov;

/// <summary>Do your parents know?</summary>
public partial class ParentalCheckDialogController : ShopDialogController
{
    [Authored] BaseImgButtonCallbackEvent termsButton;

    protected override void OnFirstFrame()
    {
        // Wires confirm and cancel, without which the window could not be answered.
        base.OnFirstFrame();
        termsButton.SetOnClickEvent(static () => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.TosURL, show: true,
            null));
    }

    public void initDialog() => Open();
}
