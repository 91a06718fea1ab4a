/*
 * Shows the accounts that came with the stored login response, filling one panel per account in
 * the first frame. The response's status then decides between two layouts: two accounts to choose
 * from, or one account beside the offer of a new one. Buttons pass the account's index to the
 * login checker or open the terms of use.
 */
namespace Qov;

/// <summary>Lets the player choose among the accounts that the server found for this device.</summary>
public partial class SelectSaveDataUIController : Component
{
    [Authored]
    public partial class UserSaveInfo
    {
        public BaseTextBox userName, userId, userRank;
    }

    [Authored] BaseImgButtonCallbackEvent data1Button, data2Button, newDataButton, existingButton;
    [Authored] SceneObject data1, data2;
    [Authored] List<UserSaveInfo> userSaveInfoList;

    protected override void OnFirstFrame()
    {
        if (LoginChecker.Instance is not { } login || RequestResponseManager.Instance.GetResponse<LoginResponse>() is not { } response)
            return;
        // Zip ends with the shorter list, so a panel without an account keeps the scene's texts.
        foreach (var (panel, user) in userSaveInfoList.Zip(response.existUser))
        {
            if (user.username == "")
                panel.userName.SetTextLabel("Name_None");
            else
                panel.userName.SetText(Text.Literal(user.username));
            panel.userId.SetText(user.id);
            panel.userRank.SetIntegerText(user.userRank, 0);
        }
        this.On(data1Button, () => login.SaveDataSelect(0));
        this.On(data2Button, () => login.SaveDataSelect(1));
        this.On(existingButton, () => login.SaveDataSelect(0));
        this.On(newDataButton, PolicyUIController.StartPolicyUINextFrame);

        if (response.existStatus is not (LoginResponeStatusPattern.Patter2 or LoginResponeStatusPattern.Patter4))
            return;
        // Patter2 gives each panel its own button; Patter4 hides data2 and offers existingButton,
        // again index 0, beside newDataButton.
        bool two = response.existStatus == LoginResponeStatusPattern.Patter2;
        data1.Active = true;
        data2.Active = two;
        data1Button.SetActive(two);
        data2Button.SetActive(two);
        newDataButton.SetActive(!two);
        existingButton.SetActive(!two);
    }
}
