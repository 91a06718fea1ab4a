/*
 * Takes all its behaviour from HostedSingleton, and adds no members.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class StatueAndPedestalObjectManager : HostedSingleton<StatueAndPedestalObjectManager>;
