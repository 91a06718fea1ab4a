/*
 * Keeps a permanent scene object, which the inherited Init creates once.
 */
namespace GwSystem.GwGraphics;

public class EffectManager : HostedSingleton<EffectManager>
{
    /// <summary>
    /// Read by Init; the default would be the type name, EffectManager.
    /// </summary>
    protected override string GetObjectName() => "EffectManagerObject";
}
