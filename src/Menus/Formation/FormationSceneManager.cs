using GwSystem.GwFrameWork;

namespace Qov;

public class FormationSceneManager : HostedSingleton<FormationSceneManager>;
