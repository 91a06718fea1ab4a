using GwSystem.GwIO;

namespace Qov;

/// <summary>Gives way to the resource manager's own operations of these names.</summary>
static class UntilResourcesStand
{
    public static object? LoadInAppAsset(this ResourceManager _, string name) => null;
    public static bool IsLoadResourcesAll(this ResourceManager _, string archive) => false;
    public static string[] GetAllAssetNameInBundle(this ResourceManager _, string archive) => [];
}
