/*
 * Shows one page in a scene of its own. StartWebView puts the request into static fields, since
 * the component that needs it comes only with the scene, and then has the scene added;
 * OnFirstFrame reads the fields and starts the load. Messages from the page go the other way:
 * OnMessage writes them into static properties and raises sceneMoveFlg for whoever looks there.
 */
using System.Collections;

namespace Qov;

/// <summary>The screen for one web page. Whoever wants to show a page says which; the screen reads that when it opens.</summary>
public partial class WebViewUIController : Component
{
    static string showUrl = "", loadHtmlStr = "", baseUrl = "";
    static bool showOnLoad;
    static Action<BaseWebView.EventType, BaseWebView>? eventCallback;

    const double LongestWait = 0.5;

    [Authored] BaseWebView webView;

    /// <summary>
    /// Set by a failed load as well as a good one, as either ends the wait.
    /// </summary>
    bool isThere;

    // What a page asked the game to do. The information screen looks for it and acts on it.

    public static bool sceneMoveFlg { get; set; }
    public static string scene { get; private set; } = "vorlan";
    public static string category { get; private set; } = "";
    public static string chapterId { get; private set; } = "";
    public static string urlWeb { get; private set; } = "";
    public static string urlMode { get; private set; } = "";

    /// <summary>Gacha details lie over the information screen.</summary>
    public static bool webDetailsFlg { get; set; }

    public static void StartWebView(string address, bool show, Action<BaseWebView.EventType, BaseWebView>? callback) =>
        StartWebView(address, "", "", show, callback);

    public static void StartWebView(string html, string baseAddress, bool show, Action<BaseWebView.EventType, BaseWebView>? callback) =>
        StartWebView("", html, baseAddress, show, callback);

    static void StartWebView(string address, string html, string baseAddress, bool show,
        Action<BaseWebView.EventType, BaseWebView>? callback)
    {
        // All five fields are written each time, so nothing of an earlier request remains, and
        // before the scene is asked for, as it reads them. The source that isn't used is passed as
        // "".
        showUrl = address;
        loadHtmlStr = html;
        baseUrl = baseAddress;
        showOnLoad = show;
        eventCallback = callback;
        var option = new SceneChangeOption { AddHistory = true };
        option.AddScene("WebViewUI");
        LoadingManager.Instance.StartAddSimpleLoad(option);
    }

    protected override void OnFirstFrame()
    {
        // The handlers must be there before the load: an address that can't be used fails inside
        // Load itself, and its event would be missed.
        webView.AddLoadCompleteFunc(_ => isThere = true);
        webView.AddOnReceivedMessageFunc(OnMessage);
        this.Open(UntilItIsThere());
        if (showUrl != "")
            webView.Load(showUrl, showOnLoad, eventCallback);
        else if (loadHtmlStr != "")
            webView.LoadHTML(loadHtmlStr, baseUrl, showOnLoad, eventCallback);
    }

    /// <summary>The window opens as high as its page.</summary>
    IEnumerator UntilItIsThere()
    {
        double opened = Clock.RealTime;
        // A page that takes longer than half a second no longer holds the window back.
        yield return Wait.Until(() => isThere || Clock.RealTime > opened + LongestWait);
    }

    protected override void OnDestroyed() => webDetailsFlg = false;

    public static void OnMessage(WebMessage message)
    {
        // Paths are compared with their capitals, and an unknown one does nothing.
        switch (message.Path)
        {
            case "openurl":
                Device.Open($"{message.Arg("scheme")}://{message.Arg("url")}");
                break;
            case "vorlan":
                scene = "vorlan";
                // Only a missing category gives way to the scheme, an empty one doesn't:
                // "vorlan?scheme=event" gives "event", "vorlan?category=&scheme=event" gives "".
                category = message.Args.GetValueOrDefault("category") ?? message.Arg("scheme");
                chapterId = message.Arg("chapterId");
                sceneMoveFlg = true;
                break;
            case "Details":
                scene = "Details";
                urlMode = message.Args.GetValueOrDefault("gashaId") ?? "0";
                // Without an address in the message, the one from an earlier message stays.
                urlWeb = message.Args.GetValueOrDefault("url") ?? urlWeb;
                sceneMoveFlg = true;
                break;
        }
    }
}
