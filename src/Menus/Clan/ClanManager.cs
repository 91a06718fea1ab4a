using GwSystem.GwFrameWork;

namespace Qov;

public class ClanManager : BaseSingleton<ClanManager>;
