using GwSystem.GwFrameWork;

namespace Qov;

public class SkinChangeManager : BaseSingleton<SkinChangeManager>;
