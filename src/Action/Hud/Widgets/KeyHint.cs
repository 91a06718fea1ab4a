namespace Qov;

/// <summary>Which key does the same as the button that it stands on; nothing for somebody who plays with his fingers.</summary>
public partial class KeyHint : Component
{
    [Authored] string key = "", joy = "";
    [Authored] BaseTextBox text;

    InputDevice? shown;

    protected override void OnFrame()
    {
        if (shown == Input.Device)
            return;
        shown = Input.Device;
        string name = Input.Device switch { InputDevice.Keyboard => key, InputDevice.Gamepad => joy, _ => "" };
        text.SetText(name);
        Object.Area!.Alpha = name == "" ? 0 : 1;
    }
}
