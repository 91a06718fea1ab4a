/*
 * Shows the download's progress as a bar and a text, and ends the game through its controller when
 * the button is clicked. ChangeBarValue suits a call per frame: the bar is set each time, the text
 * when a size has changed.
 */
using System.Globalization;

namespace Qov;

/// <summary>How far the download is, and the button that ends the game.</summary>
public partial class uiControllerProgressBarGroup : UiControllerInstance2
{
    [Authored] GwBaseTextBoxScript uiText_ProgressPercent;
    [Authored] Image uiImg_ProgressBar;
    [Authored] BaseImgButtonCallbackEvent uiBtn_Next;

    (int Complete, int Total) shown = (-1, -1);

    protected override void onInit() => uiBtn_Next.SetOnClickEvent(() => miniGameController.EndProcess());

    public void ChangeBarValue(float loadingValue, int completeFileSizeKb, int totalFileSizeKb)
    {
        uiImg_ProgressBar.FillAmount = Math.Clamp(loadingValue, 0, 1);
        // The starting pair (-1, -1) lets a first call with 0 and 0 through.
        if (shown == (completeFileSizeKb, totalFileSizeKb))
            return;
        shown = (completeFileSizeKb, totalFileSizeKb);
        bool isKnown = totalFileSizeKb > 0;
        // 1234 of 5678 reads "1,234 / 5,678 KB"; without a known total the text is empty.
        uiText_ProgressPercent.SetText(!isKnown ? ""
            : string.Create(CultureInfo.InvariantCulture, $"{completeFileSizeKb:#,0} / {totalFileSizeKb:#,0} KB"));
    }

    public bool LoadSuccess() => uiImg_ProgressBar.FillAmount >= 1;

    public void SetFinishButton() => animator.SetBool("Finish", true);

    public void FinishActive()
    {
        SetActive(true);
        animator.Play("Finish");
    }
}
