/*
 * Scrolls a notice from right to left as often as it asks for. OnUpdate takes it from the
 * EmergencyInfoUpdate event and puts it at the right edge; OnFrame then moves it and counts the
 * passes until the strip closes. A new notice replaces a running one at once.
 */
namespace Qov;

/// <summary>A notice from the server that runs across the screen; each only once.</summary>
public partial class EmergencyInfoController : Component
{
    [Authored(Plays = "In Out")] Animator telopAnimator;
    [Authored] BaseTextBox telopTextBox;

    /// <summary>Units a second.</summary>
    [Authored] float telopSecSpeed = 160;

    readonly HashSet<int> emergencyInfoTable = [];
    EmergencyInfo? currentEmergencyInfo;
    int currentEmergencyInfoScrollNum;
    float x, textWidth;

    protected override void OnFirstFrame() => CommonUIManager.Instance.RegistEvent(UIEventType.EmergencyInfoUpdate, OnUpdate);

    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.EmergencyInfoUpdate, OnUpdate);

    void OnUpdate(CommonUIManager.EventParameter parameter)
    {
        // The id is stored only when the event carries a notice; Add gives false for one already
        // seen.
        if (parameter is not EmergencyInfoParameter { emergencyInfo: { } info } || !emergencyInfoTable.Add(info.id))
            return;
        currentEmergencyInfo = info;
        currentEmergencyInfoScrollNum = 0;
        telopTextBox.SetText(info.info.Replace("\n", "").Replace("\r", ""));
        // Measured after SetText, as it depends on the new text.
        textWidth = telopTextBox.Get<Text>()?.PreferredWidth ?? 0;
        // An "Out" still pending from the last notice would close the strip again.
        telopAnimator.ResetTrigger("Out");
        telopAnimator.SetTrigger("In");
        MoveTo(GameConst.DefaultUIScreenWidth);
    }

    protected override void OnFrame()
    {
        if (currentEmergencyInfo is not { } info)
            return;
        MoveTo(x - telopSecSpeed * TimeManager.UnscaledDeltaTime);
        if (x + textWidth >= 0)
            return;
        // With scroll 3 the count goes 1, 2, 3 and the third pass is the last; 0 and 1 both give
        // one pass.
        if (++currentEmergencyInfoScrollNum < info.scroll)
        {
            MoveTo(GameConst.DefaultUIScreenWidth);
            return;
        }
        currentEmergencyInfo = null;
        telopAnimator.ResetTrigger("In");
        telopAnimator.SetTrigger("Out");
    }

    /// <summary>The text's left end, from the left end of the strip.</summary>
    void MoveTo(float left)
    {
        x = left;
        var area = telopTextBox.Object.NeedArea();
        area.Offset = area.Offset with { X = left };
    }
}
