/*
 * Adds no members of its own to the hosted singleton.
 */
namespace Qov;

public class VorlanQuestManager : HostedSingleton<VorlanQuestManager>;
