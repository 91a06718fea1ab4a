/*
 * Holds one shared instance through its base and leaves every hook empty.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class EffectController : BaseSingleton<EffectController>;
