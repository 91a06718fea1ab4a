using System.Numerics;
using GwSystem.GwTouch;
using GwSystem.GwUI;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>What the player touches beside the widgets: the back button, the screen's stick and flicks.</summary>
public class TouchManager : HostedSingleton<TouchManager>
{
    GwTouchEventScript? touchEventScript;
    FlickChecker? flickChecker;

    static readonly (Key Key, Key Same, Vector2 Way)[] ways =
    [
        (Key.W, Key.Up, Vector2.UnitY), (Key.S, Key.Down, -Vector2.UnitY),
        (Key.A, Key.Left, -Vector2.UnitX), (Key.D, Key.Right, Vector2.UnitX),
    ];

    /// <summary>The device's back button went down in this frame.</summary>
    public bool BackButtonDown { get; set; }

    /// <summary>Where the screen's stick points; zero without one.</summary>
    public Vector2 StickDir => touchEventScript.Exists() ? touchEventScript.StickDir : default;

    public float StickStrength => touchEventScript.Exists() ? touchEventScript.StickStrength : 0;

    public bool VirtualKeyTouchDown => touchEventScript.Exists() && touchEventScript.VirtualKeyTouchDown;

    /// <summary>Where a gamepad's stick or keys point; not longer than 1.</summary>
    public static Vector2 PushedByHand
    {
        get
        {
            var pushed = Input.Stick;
            foreach (var (key, same, way) in ways)
                if (Input.IsDown(key) || Input.IsDown(same))
                    pushed += way;
            return pushed.Length() > 1 ? Vector2.Normalize(pushed) : pushed;
        }
    }

    /// <summary>The speed of a flick in the frame in which it ends.</summary>
    public Vector2 VirtualKeyFlickVelocity => flickChecker.Exists() ? flickChecker.flickVelocity : default;

    /// <summary>What the layers above have for developers.</summary>
    public static Action<SceneObject>? DeveloperTools { get; set; }

    protected override string GetObjectName() => "TouchManagerObject";

#if DEBUG
    protected override void SetComponent(SceneObject parentObj)
    {
        parentObj.Add<HeldList>();
        DeveloperTools?.Invoke(parentObj);
    }
#endif

    public override void OnFrame() => BackButtonDown = Input.BackPressed;

    /// <summary>Registers the stick and the flicks of the screen that is shown, or takes them away.</summary>
    public void SetVirtualKey(GwTouchEventScript? touchEventScript, FlickChecker? flickChecker)
    {
        this.touchEventScript = touchEventScript;
        this.flickChecker = flickChecker;
    }

    /// <summary>Lets go of what is held.</summary>
    public void Clear()
    {
        if (touchEventScript.Exists())
            touchEventScript.ForceClear();
        Input.ReleaseKeys();
    }

    /// <summary>Widgets hear touches again.</summary>
    public void Enable() => PointerEvents.Enabled = true;

    public void Disable() => PointerEvents.Enabled = false;

    public static void EnableMultiTouch() => Input.MultiTouch = true;

    public static void DisableMultiTouch() => Input.MultiTouch = false;
}
