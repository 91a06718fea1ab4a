using System.Globalization;

namespace Qov;

/// <summary>One banner of the board.</summary>
public partial class SignboardBannerController : Component
{
    /// <summary>A banner that ends then or later is there to stay.</summary>
    static readonly DateTime limitTime = new(2036, 1, 1);

    [Authored] BaseImgButtonCallbackEvent button;
    [Authored] BaseTextBox timeLimitTextBox;
    [Authored] SceneObject timeLimitRootObj;

    public void Init(Sprite? picture, string endDate)
    {
        button.SetSprite(picture);
        var end = TimeManager.GetDateTime(endDate);
        timeLimitTextBox.SetText(end.ToString("yyyy年M月d日 HH:mm:ss まで", CultureInfo.InvariantCulture));
        timeLimitRootObj.Active = end < limitTime;
    }
}
