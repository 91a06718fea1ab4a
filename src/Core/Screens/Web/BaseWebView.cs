using Qov;

namespace GwSystem.GwUI;

/// <summary>A place for web pages in a screen.</summary>
public partial class BaseWebView : Component
{
    public enum EventType { Load, Destroy }

    [Authored] WebPanel webView;

    /// <summary>A window that is only as high as its page, and at most as high as it was written.</summary>
    [Authored] SceneObject? fittedWindow;

    Action<EventType, BaseWebView>? eventCallback;

    public WebPanel GetPlatformWebView() => webView;

    public void Load(string address, bool showOnLoad, Action<EventType, BaseWebView>? callback)
    {
        Prepare(showOnLoad, callback);
        webView.Load(address);
        callback?.Invoke(EventType.Load, this);
    }

    public void LoadHTML(string html, string baseAddress, bool showOnLoad, Action<EventType, BaseWebView>? callback)
    {
        Prepare(showOnLoad, callback);
        webView.LoadHtml(html, baseAddress);
        callback?.Invoke(EventType.Load, this);
    }

    /// <summary>One that isn't shown at once shows itself when its page is there.</summary>
    void Prepare(bool showOnLoad, Action<EventType, BaseWebView>? callback)
    {
        eventCallback = callback;
        webView.Object.NeedArea().IsShown = showOnLoad;
        webView.LoadCompleted -= ShowWhenLoaded;
        if (!showOnLoad)
            webView.LoadCompleted += ShowWhenLoaded;
    }

    void ShowWhenLoaded(bool success) => Show();

    public void Show() => webView.Object.NeedArea().IsShown = true;

    public void Hide() => webView.Object.NeedArea().IsShown = false;

    public void AddLoadCompleteFunc(Action<bool>? handler) => webView.LoadCompleted += handler;

    public void AddOnReceivedMessageFunc(Action<WebMessage>? handler) => webView.MessageReceived += handler;

    protected override void OnCreate()
    {
        webView.CloseRequested += static () =>
        {
            if (!LoadingManager.Instance.IsLoading) // it is closing already
                HistoryManager.Instance.ExecBack();
        };
        if (fittedWindow is not null)
            webView.Fit(fittedWindow.NeedArea());
    }

    protected override void OnDestroyed() => eventCallback?.Invoke(EventType.Destroy, this);
}
