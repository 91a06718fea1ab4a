/*
 * Gives BaseSingleton a type of its own and adds no members.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class LocalPushNotificationManager : BaseSingleton<LocalPushNotificationManager>;
