namespace Qov;

public class GameScriptManager : BaseSingleton<GameScriptManager>;
