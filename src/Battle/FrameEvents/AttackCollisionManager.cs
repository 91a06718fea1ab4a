namespace Qov;

public class AttackCollisionManager : BaseSingleton<AttackCollisionManager>;
