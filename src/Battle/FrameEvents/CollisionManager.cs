using GwSystem.GwFrameWork;

namespace Qov;

public class CollisionManager : BaseSingleton<CollisionManager>;
