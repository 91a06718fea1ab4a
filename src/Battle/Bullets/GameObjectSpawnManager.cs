using GwSystem.GwFrameWork;

namespace Qov;

public class GameObjectSpawnManager : BaseSingleton<GameObjectSpawnManager>;
