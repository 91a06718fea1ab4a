using GwSystem.GwFrameWork;

namespace Qov;

public class AttackCollisionManager : BaseSingleton<AttackCollisionManager>;
