using GwSystem.GwFrameWork;

namespace Qov;

public class AffectTableManager : BaseSingleton<AffectTableManager>;
