namespace Qov;

public class BuildSceneManager : HostedSingleton<BuildSceneManager>;
