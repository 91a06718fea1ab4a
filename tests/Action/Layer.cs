namespace Qov.Tests;

/// <summary>The topmost layer that these tests need.</summary>
static class Layer
{
    public static void Register()
    {
        FightLayer.Register();
        ActionLayer.Register();
    }
}
