using GwSystem.GwFrameWork;

namespace Qov;

public class SystemConfigManager : BaseSingleton<SystemConfigManager>;
