using GwSystem.GwFrameWork;

namespace Qov;

public class BulletManager : BaseSingleton<BulletManager>;
