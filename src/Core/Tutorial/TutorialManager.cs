namespace Qov;

public class TutorialManager : BaseSingleton<TutorialManager>;
