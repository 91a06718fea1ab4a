using GwSystem.GwFrameWork;

namespace Qov;

public class TeamManager : BaseSingleton<TeamManager>;
