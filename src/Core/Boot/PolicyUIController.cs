using System.Collections;

namespace Qov;

/// <summary>The terms of use before a new account. They can only be accepted once their page has been shown.</summary>
public partial class PolicyUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent acceptButton;
    [Authored] BaseWebView webView;

    bool failed;

    public static void StartPolicyUI()
    {
        var option = new SceneChangeOption { loadType = LoadUIController.LoadType.Blank, AddHistory = true };
        option.AddScene("PolicyUI");
        LoadingManager.Instance.StartAddSimpleLoad(option);
    }

    /// <summary>The same after the running frame.</summary>
    public static IEnumerator StartPolicyUINextFrame()
    {
        yield return null;
        StartPolicyUI();
    }

    protected override void OnCreate() => acceptButton.SetActive(false);

    protected override void OnFirstFrame()
    {
        webView.AddLoadCompleteFunc(OnLoaded);
        this.On(acceptButton, static () => LoginChecker.Instance?.CreateUser());
        webView.Load(HttpConst.S3WebURL + PlatformConst.FirstTermsURL, showOnLoad: true, null);
    }

    void OnLoaded(bool success)
    {
        failed |= !success;
        acceptButton.SetActive(!failed);
    }
}
