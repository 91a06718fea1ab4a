using GwSystem.GwFrameWork;

namespace Qov;

public class ClanObjectManager : BaseSingleton<ClanObjectManager>;
