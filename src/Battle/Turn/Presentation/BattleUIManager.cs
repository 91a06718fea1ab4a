/*
 * Names the battle UI's singleton and adds nothing to HostedSingleton.
 */
namespace Qov.dtbattle;

public class BattleUIManager : HostedSingleton<BattleUIManager>;
