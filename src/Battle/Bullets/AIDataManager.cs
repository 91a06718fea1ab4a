/*
 * Gives AIDataManager one shared instance through BaseSingleton, without members of its own.
 */
namespace Qov.AI;

public class AIDataManager : BaseSingleton<AIDataManager>;
