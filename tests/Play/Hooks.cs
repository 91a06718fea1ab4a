using System.Reflection;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

/// <summary>What a layer leaves to those above it is there once the game runs: otherwise it would be missing without a word.</summary>
public static class Hooks
{
    /// <summary>These change while the game runs, or are for developers.</summary>
    static readonly string[] mayBeEmpty = ["Sounds.Recorder", "PointerEvents.Focus", "CameraManagerProxy.CurrentManager"];

    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Play]
    public static void Every_hook_is_filled(Session session)
    {
        session.Start();
        session.GoTo(ScneType.Mypage);
        var empty = AppDomain.CurrentDomain.GetAssemblies()
            .Where(static assembly => assembly.GetName().Name!.StartsWith("Qov.", StringComparison.Ordinal))
            .SelectMany(static assembly => assembly.GetTypes()).Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetProperties(Static))
            .Where(static hook => hook.CanWrite && (hook.PropertyType.IsInterface || typeof(Delegate).IsAssignableFrom(hook.PropertyType)))
            .Where(static hook => hook.GetValue(null) is null).Select(static hook => $"{hook.DeclaringType!.Name}.{hook.Name}");
        Assert.Empty(empty.Except(mayBeEmpty));
    }
}
