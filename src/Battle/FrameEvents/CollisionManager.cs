namespace Qov;

public class CollisionManager : BaseSingleton<CollisionManager>;
