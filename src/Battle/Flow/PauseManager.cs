using GwSystem.GwFrameWork;

namespace Qov;

public class PauseManager : BaseSingleton<PauseManager>;
