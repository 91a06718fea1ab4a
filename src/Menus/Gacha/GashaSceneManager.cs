using GwSystem.GwFrameWork;

namespace Qov;

public class GashaSceneManager : HostedSingleton<GashaSceneManager>;
