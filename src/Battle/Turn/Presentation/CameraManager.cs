using GwSystem.GwFrameWork;

namespace Qov.dtbattle;

public class CameraManager : BaseSingleton<CameraManager>;
