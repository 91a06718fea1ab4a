namespace Qov;

public class BattleManager : BaseSingleton<BattleManager>;
