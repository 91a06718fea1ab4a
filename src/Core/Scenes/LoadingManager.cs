/*
 * Provides one shared LoadingManager through HostedSingleton, adding no members.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class LoadingManager : HostedSingleton<LoadingManager>;
