namespace Qov;

public class NgWordManager : BaseSingleton<NgWordManager>;
