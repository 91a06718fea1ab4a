namespace Qov;

public class OptionSettingManager : BaseSingleton<OptionSettingManager>;
