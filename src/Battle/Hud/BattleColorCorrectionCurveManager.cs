/*
 * Declares a singleton that adds nothing to its base class.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class BattleColorCorrectionCurveManager : BaseSingleton<BattleColorCorrectionCurveManager>;
