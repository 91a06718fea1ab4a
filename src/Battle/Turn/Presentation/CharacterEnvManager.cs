/*
 * Makes CharacterEnvManager a singleton that adds nothing to its base.
 */
namespace Qov.dtbattle;

public class CharacterEnvManager : BaseSingleton<CharacterEnvManager>;
