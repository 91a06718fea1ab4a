/*
 * Derives from BaseSingleton closed over itself; QOvLua reaches the shared object through
 * Instance.
 */
namespace Qov;

public class VorlanQuestSceneManager : BaseSingleton<VorlanQuestSceneManager>;
