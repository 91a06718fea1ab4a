namespace Qov;

public class BulletManager : BaseSingleton<BulletManager>;
