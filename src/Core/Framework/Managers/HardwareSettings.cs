namespace GwSystem.GwHardware;

public static class HardwareSettings
{
    /// <param name="on">True keeps the display from sleeping, false leaves it to the device.</param>
    public static void ScreenSleep(bool on) => Device.KeepsAwake = on;
}
