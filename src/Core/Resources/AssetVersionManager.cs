/*
 * Declares a singleton type with no members of its own.
 */
namespace GwSystem.GwIO;

public class AssetVersionManager : BaseSingleton<AssetVersionManager>;
