namespace GwSystem.GwUI;

/// <summary>What a canvas is for; its number is its place from back to front.</summary>
public enum CanvasLayerType
{
    UnderLayUI = -1,
    Default = 0,
    DefaultOverlay = 1,
    DefaultOverlay2 = 2,
    DefaultOverlay3 = 3,
    DefaultOverlay4 = 4,
    DefaultOverlay5 = 5,
    Footer = 50,
    Header = 51,
    OverlayUI = 100,
    OverlayUI2 = 101,
    OverlayUI3 = 102,
    WebView = 130,
    Dialog = 150,
    LoadUI = 200,
    ConnectUI = 201,
    DownloadUI = 202,
    MultiWindowUI = 250,
    ErrorUI = 300,
    TouchEffectUI = 500,
    DebugUI = 1000,
}

/// <summary>For canvases in the picture of a camera, which lie below all others.</summary>
public enum CanvasLayerType3D { Default }

/// <summary>Gives the canvas of its object the place of its role.</summary>
public partial class CanvasLayerSettings : Component
{
    [Authored]
    public CanvasLayerType Layer
    {
        get;
        set
        {
            field = value;
            OnSetSortginOrder();
        }
    }

    [Authored]
    public CanvasLayerType3D Layer3D
    {
        get;
        set
        {
            field = value;
            OnSetSortginOrder();
        }
    }

    protected override void OnCreate() => OnSetSortginOrder();

    public void OnSetSortginOrder()
    {
        if (Get<Canvas>() is { } canvas)
            canvas.Order = canvas.Space == CanvasSpace.Screen ? (int)Layer : (int)Layer3D;
    }
}
