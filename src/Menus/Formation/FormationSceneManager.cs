/*
 * Gives the formation screens one shared manager, reached through Instance.
 */
namespace Qov;

public class FormationSceneManager : HostedSingleton<FormationSceneManager>;
