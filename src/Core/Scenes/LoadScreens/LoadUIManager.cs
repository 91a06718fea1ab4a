/*
 * Provides one shared LoadUIManager through BaseSingleton, adding no members.
 */
namespace Qov;

public class LoadUIManager : BaseSingleton<LoadUIManager>;
