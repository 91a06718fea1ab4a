using GwSystem.GwFrameWork;

namespace Qov;

public class GamePlayPadManager : BaseSingleton<GamePlayPadManager>;
