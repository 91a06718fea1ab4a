/*
 * Gives QovAIBlackboard one shared instance through BaseSingleton, without members of its own.
 */
namespace Qov.AI;

public class QovAIBlackboard : BaseSingleton<QovAIBlackboard>;
