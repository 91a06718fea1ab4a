/*
 * Declares a singleton that adds no members to its base.
 */
namespace Qov;

public class LocalPushNotificationManager : BaseSingleton<LocalPushNotificationManager>;
