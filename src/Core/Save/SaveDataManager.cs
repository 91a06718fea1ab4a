using GwSystem.GwFrameWork;

namespace Qov;

public class SaveDataManager : BaseSingleton<SaveDataManager>;
