/*
 * Adds nothing of its own to what BaseSingleton gives it.
 */
namespace Qov;

public class AffectTableManager : BaseSingleton<AffectTableManager>;
