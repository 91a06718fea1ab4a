namespace GwSystem.GwIO;

public class LocalStorageManager : BaseSingleton<LocalStorageManager>;
