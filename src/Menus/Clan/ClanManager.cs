namespace Qov;

public class ClanManager : BaseSingleton<ClanManager>;
