/*
 * Names the battle's singleton and adds nothing to HostedSingleton.
 */
namespace Qov.dtbattle;

public class BattleProxy : HostedSingleton<BattleProxy>;
