/*
 * Plays light effects for the first touch and draws them through a camera of their own into a
 * texture that a RawImage shows. Init fills the shared effect pools and Dispose empties them,
 * apart from the life of any component. Button events only note a kind of touch; OnFrameEnd fills
 * in the kind from the touch phase if none was noted, has Mark play it and then forgets it. A
 * trail lives across frames through its handle until the touch ends.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwTouch;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Every touch leaves a light where it fell: a tap, a pressed button, and a trail behind a finger that moves. They are drawn into
/// a small picture of their own, which lies over everything else.
/// </summary>
public partial class TouchEffectUIController : Component
{
    public enum MessageType { UIOn, UIOff }

    public enum TouchType { None, Touch, ButtonTouch, Move }

    /// <summary>How far before the camera they are: anywhere that it sees.</summary>
    const float Depth = 1;

    const float TrailFadeSec = 0.5f;

    /// <summary>
    /// Init, Dispose and the check in OnFrameEnd walk this table. An effect that Mark plays has to
    /// be listed here, or it gets no pool and the overlay stays dark while it plays alone.
    /// </summary>
    static readonly (string name, int copies)[] effects =
        [(ResourceConst.TouchDownEffectName, 5), (ResourceConst.TouchTraceEffectName, 1), (ResourceConst.TouchButtonEffectName, 3)];

    [Authored] public Camera camera;
    [Authored] public SceneObject rootObj;
    [Authored] public RawImage touchEffectOffscreen;

    RenderTarget? touchEffectRenderTexture;
    /// <summary>
    /// Holds for one frame only: set by a button or from the phase, used by Mark, then reset.
    /// </summary>
    TouchType touchType;
    /// <summary>
    /// The trail that follows the finger; below zero there is none, and the next move starts one.
    /// </summary>
    int moveEffectHandle = -1;

    /// <summary>Battles hide the marks while they are fought: <c>messageManager.PushEvent(MessageType.UIOff, 0)</c>.</summary>
    public static MessageManager<MessageType, int> messageManager { get; } = new();

    /// <summary>Gets the effects ready. At every way to the title, which forgets them.</summary>
    public static void Init()
    {
        // Clears the pools of an earlier call first, so that repeated calls don't pile them up.
        Dispose();
        foreach (var (name, copies) in effects)
        {
            ResourceManager.Instance.LoadInAppAsset(ResourceConst.TouchEffectPath + name);
            EffectManager.Instance.RegistPauseExclusion(name);
            EffectManager.Instance.CreateEffectPool(ResourceConst.InAppAssetBundleName, ResourceConst.TouchEffectPath + name, copies,
                EffectManager.NotEnoughMode.Increase);
        }
    }

    public static void Dispose()
    {
        foreach (var (name, _) in effects)
        {
            // The pool goes before the asset that it was made from, the reverse of the order in
            // Init.
            EffectManager.Instance.RemoveEffectPool(name);
            ResourceManager.Instance.UnloadAsset(ResourceConst.InAppAssetBundleName, ResourceConst.TouchEffectPath + name);
        }
    }

    protected override void OnFirstFrame()
    {
        // Mark asks for touch positions in this same width and height; if the sizes differed, the
        // lights would fall beside the finger.
        touchEffectRenderTexture = new RenderTarget(GameConst.DefaultTouchScreenWidth, GameConst.DefaultTouchScreenHeight,
            name: "TouchEffectRenderTexture");
        touchEffectOffscreen.Texture = touchEffectRenderTexture.Texture;
        camera.Target = touchEffectRenderTexture;
        // Both event sources are static and would keep this component alive and called after its
        // end, so OnDestroyed has to undo both registrations.
        ButtonTouchEvent.callAllEventList += ButtonEffectCallback;
        messageManager.RegistCallbackFunc(EventCallback);
    }

    protected override void OnDestroyed()
    {
        ButtonTouchEvent.callAllEventList -= ButtonEffectCallback;
        messageManager.UnRegistCallbackFunc(EventCallback);
        touchEffectRenderTexture?.Dispose();
    }

    void ButtonEffectCallback(ButtonTouchEventController button, TouchEventKind kind, PointerEvent? pointer)
    {
        // Only notes the press. The effect is played in OnFrameEnd, where a noted button takes
        // precedence over a plain tap.
        if (kind == TouchEventKind.Down)
            touchType = TouchType.ButtonTouch;
    }

    void EventCallback(MessageType type, int data) => rootObj.Active = type == MessageType.UIOn;

    protected override void OnFrameEnd()
    {
        var phase = GwTouchEventScript.GetTouchPhase(0);
        // Comes before Mark, so a trail that is over is let go before any new one can start.
        if (phase >= TouchPhase.Ended)
            EndTrail();
        // A button pressed in this frame keeps its own kind, so one press leaves one light and not
        // two. A finger that rests gives None and leaves no mark.
        if (touchType == TouchType.None)
            touchType = phase switch { TouchPhase.Began => TouchType.Touch, TouchPhase.Moved => TouchType.Move, _ => TouchType.None };
        if (rootObj.ActiveInHierarchy)
            Mark(touchType);
        // Reset even while the marks are hidden, or a press from that time would light up when
        // they return.
        touchType = TouchType.None;

        // Without a mark there is nothing to draw, nor to lay over the screen.
        bool isLit = false;
        foreach (var (name, _) in effects)
            isLit |= EffectManager.Instance.CountPlaying(name) > 0;
        camera.Enabled = touchEffectOffscreen.Enabled = isLit;
    }

    void Mark(TouchType type)
    {
        string name = type switch
        {
            TouchType.Touch => ResourceConst.TouchDownEffectName,
            TouchType.ButtonTouch => ResourceConst.TouchButtonEffectName,
            _ => ResourceConst.TouchTraceEffectName,
        };
        if (type == TouchType.None || !EffectManager.Instance.HasEffect(name))
            return;
        var place = camera.ToWorld(new Vector3(GwTouchEventScript.GetTouchPosition(0, GameConst.DefaultTouchScreenWidth,
            GameConst.DefaultTouchScreenHeight), Depth));
        // Taps and buttons are played and left to themselves. A trail keeps its handle: the first
        // move plays it, and later moves only shift it.
        if (type != TouchType.Move)
            EffectManager.Instance.Play(name, place, autoDispose: EffectManager.AutoDisposeType.OnlyDispose, simulateMode: true);
        else if (moveEffectHandle < 0)
            moveEffectHandle = EffectManager.Instance.Play(name, place, autoDispose: EffectManager.AutoDisposeType.ManagedDispose,
                simulateMode: true);
        else
            EffectManager.Instance.SetPosition(moveEffectHandle, place);
    }

    void EndTrail()
    {
        EffectManager.Instance.StopEmit(moveEffectHandle);
        EffectManager.Instance.Stop(moveEffectHandle, TrailFadeSec);
        // Without this the next finger would drag the fading trail along instead of starting its
        // own.
        moveEffectHandle = -1;
    }
}
