/*
 * Writes the score as plain digits in the invariant culture, because the result step compares this
 * very text with "100".
 */
using System.Globalization;

namespace Qov;

/// <summary>The score of a shot.</summary>
public partial class uiControllerResultWordGroup : UiControllerInstance2
{
    [Authored] Text uiText;

    public void SetText(UiControllerImageScreenGroup.AnimeState state, int score)
    {
        uiText.Value = score.ToString(CultureInfo.InvariantCulture);
        animator.SetTrigger(state.ToString());
    }

    public string GetText() => uiText.Value;
}
