using GwSystem.GwFrameWork;

namespace Qov;

public class VorlanDungeonManager : BaseSingleton<VorlanDungeonManager>;
