using GwSystem.GwFrameWork;

namespace Qov;

public class OptionSettingManager : BaseSingleton<OptionSettingManager>;
