/*
 * Fills one page of the signboard with its loaded picture and the date its offer ends.
 */
using System.Globalization;

namespace Qov;

/// <summary>One banner of the board.</summary>
public partial class SignboardBannerController : Component
{
    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] BaseTextBox timeLimitTextBox;
    [Authored] SceneObject timeLimitRootObj;

    public void Init(Sprite? picture, string endDate)
    {
        button.SetSprite(picture);
        var end = TimeManager.GetDateTime(endDate);
        timeLimitTextBox.SetText(end.ToString("yyyy年M月d日 HH:mm:ss まで", CultureInfo.InvariantCulture));
        // Dates from ServerDate.Never on mean no end, so the text set above stays hidden.
        timeLimitRootObj.Active = end < ServerDate.Never;
    }
}
