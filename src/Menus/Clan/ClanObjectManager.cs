/*
 * Adds no state or behaviour of its own to the singleton base.
 */
namespace Qov;

public class ClanObjectManager : BaseSingleton<ClanObjectManager>;
