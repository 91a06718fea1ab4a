using GwSystem.GwFrameWork;

namespace Qov;

public class GameScriptManager : BaseSingleton<GameScriptManager>;
