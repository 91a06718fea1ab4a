using GwSystem.GwFrameWork;

namespace Qov.dtbattle;

public class CharacterEnvManager : BaseSingleton<CharacterEnvManager>;
