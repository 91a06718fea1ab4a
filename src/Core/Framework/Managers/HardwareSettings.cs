namespace GwSystem.GwHardware;

public static class HardwareSettings
{
    /// <summary>The program asks for the display to stay on; the window follows.</summary>
    public static bool KeepsScreenAwake { get; private set; }

    /// <param name="on">True keeps the display from sleeping, false leaves it to the device.</param>
    public static void ScreenSleep(bool on) => KeepsScreenAwake = on;
}
