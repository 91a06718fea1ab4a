using GwSystem.GwFrameWork;

namespace Qov;

public class GameObjectManager : BaseSingleton<GameObjectManager>;
