using GwSystem.GwFrameWork;

namespace Qov;

public class TutorialManager : BaseSingleton<TutorialManager>;
