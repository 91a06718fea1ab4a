namespace Qov;

public class GameObjectManager : BaseSingleton<GameObjectManager>;
