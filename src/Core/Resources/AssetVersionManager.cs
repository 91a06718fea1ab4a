using GwSystem.GwFrameWork;

namespace GwSystem.GwIO;

public class AssetVersionManager : BaseSingleton<AssetVersionManager>;
