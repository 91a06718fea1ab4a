/*
 * Gives HostedSingleton a type of its own to host; every behaviour is inherited.
 */
namespace Qov;

public class CommonUIManager : HostedSingleton<CommonUIManager>;
