namespace Qov;

/// <summary>Shown to a client that is too old for the server.</summary>
public partial class CheckVersionUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent toStoreButton, cancelButton;

    protected override void OnFirstFrame()
    {
        toStoreButton.SetOnClickEvent(() =>
        {
            if (Device.Open(PlatformConst.StoreURL))
                UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
            else
                CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Update_by_hand", "Client_Mes_OK");
        });
        cancelButton.SetOnClickEvent(() =>
        {
            ErrorManager.Instance.ClearError();
            LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Normal3);
        });
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }
}
