namespace Qov;

public class BattleColorCorrectionCurveManager : BaseSingleton<BattleColorCorrectionCurveManager>;
