namespace Qov;

public class SaveDataManager : BaseSingleton<SaveDataManager>;
