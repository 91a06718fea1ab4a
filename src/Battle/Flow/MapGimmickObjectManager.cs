using GwSystem.GwFrameWork;

namespace Qov;

public class MapGimmickObjectManager : BaseSingleton<MapGimmickObjectManager>;
