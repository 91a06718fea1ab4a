namespace Qov;

public class GameObjectSpawnManager : BaseSingleton<GameObjectSpawnManager>;
