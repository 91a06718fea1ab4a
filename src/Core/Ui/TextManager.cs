using GwSystem.GwFrameWork;

namespace Qov;

public class TextManager : BaseSingleton<TextManager>;
