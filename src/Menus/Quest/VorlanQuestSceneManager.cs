using GwSystem.GwFrameWork;

namespace Qov;

public class VorlanQuestSceneManager : BaseSingleton<VorlanQuestSceneManager>;
