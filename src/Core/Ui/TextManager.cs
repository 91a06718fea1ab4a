namespace Qov;

public class TextManager : BaseSingleton<TextManager>
{
    /// <summary>The text of a label; a label without text is shown as it is.</summary>
    public string GetString(string label) => label;
}
