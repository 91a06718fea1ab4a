/*
 * Gets Instance and CreateInstance from its base; its frame hooks do nothing.
 */
namespace Qov;

public class EffectController : BaseSingleton<EffectController>;
