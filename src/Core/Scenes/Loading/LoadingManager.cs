/*
 * Provides one shared LoadingManager through HostedSingleton, adding no members.
 */
namespace Qov;

public class LoadingManager : HostedSingleton<LoadingManager>;
