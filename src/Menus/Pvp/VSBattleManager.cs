/*
 * Adds no members of its own; what it offers comes from BaseSingleton.
 */
namespace Qov;

public class VSBattleManager : BaseSingleton<VSBattleManager>;
