/*
 * Shares one instance, through which TitleLoad hands over the server's settings.
 */
namespace Qov;

public class SystemConfigManager : BaseSingleton<SystemConfigManager>;
