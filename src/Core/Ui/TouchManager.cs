namespace Qov;

public class TouchManager : HostedSingleton<TouchManager>
{
    /// <summary>The device's back button went down in this frame.</summary>
    public bool BackButtonDown { get; set; }

    protected override string GetObjectName() => "TouchManagerObject";

    public override void OnFrame() => BackButtonDown = Input.BackPressed;

    /// <summary>Forgets what is touched and pressed.</summary>
    public void Clear() => Input.ReleaseKeys();
}
