/*
 * Derives from BaseSingleton closed over itself, so shared access is typed as this class.
 */
namespace Qov;

public class VorlanDungeonManager : BaseSingleton<VorlanDungeonManager>;
