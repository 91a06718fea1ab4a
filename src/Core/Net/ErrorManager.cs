using GwSystem.GwFrameWork;

namespace Qov;

public class ErrorManager : BaseSingleton<ErrorManager>;
