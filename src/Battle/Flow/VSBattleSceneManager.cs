/*
 * Gives VSBattleSceneManager one shared instance through HostedSingleton, without members of its
 * own.
 */
namespace Qov;

public class VSBattleSceneManager : HostedSingleton<VSBattleSceneManager>;
