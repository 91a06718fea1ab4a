/*
 * Offers one shared instance, inherited from BaseSingleton.
 */
namespace Qov;

public class StatueActionResourceManager : BaseSingleton<StatueActionResourceManager>;
