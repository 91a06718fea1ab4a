namespace Qov;

public class TeamManager : BaseSingleton<TeamManager>;
