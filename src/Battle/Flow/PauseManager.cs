namespace Qov;

public class PauseManager : BaseSingleton<PauseManager>;
