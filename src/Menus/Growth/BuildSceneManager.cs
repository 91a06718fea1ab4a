using GwSystem.GwFrameWork;

namespace Qov;

public class BuildSceneManager : HostedSingleton<BuildSceneManager>;
