namespace Qov;

public class TextManager : BaseSingleton<TextManager>;
