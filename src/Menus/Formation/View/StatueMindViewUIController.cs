using System.Collections;

namespace Qov;

/// <summary>
/// A statue in a room of its own, with the minds that it carries: a swipe turns it, the slider brings it nearer, a picture shows nothing
/// else.
/// </summary>
public partial class StatueMindViewUIController : Component
{
    const string PhotoLock = "a photo";

    /// <summary>At its nearest it is this much larger.</summary>
    const float MostZoom = 2.4f;

    /// <summary>Where the eye goes while it comes nearer: to the statue's face.</summary>
    const float FaceHeight = 1.5f;

    [Authored] SceneObject statuePoint, backScreen, around;
    [Authored] MindsAround mindsAround;
    [Authored] BaseTextBox statueName, descriptionText;
    [Authored] RarityPartUI rarityPartUI;
    [Authored] Slider zoomSlider;
    [Authored] BaseImgButtonCallbackEvent photoModeButton, endphotoModeButton;

    readonly StatueOnShow onShow = new();
    Camera? camera;
    float openingFov, openingTilt, shownZoom;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    /// <summary>Everything stands still for the picture.</summary>
    bool IsPhoto => !around.Active;

    protected override void OnFirstFrame()
    {
        this.On(photoModeButton, () => ShowPhoto(true));
        this.On(endphotoModeButton, () => ShowPhoto(false));
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBackKey);
        this.Open(Load());
    }

    protected override void OnFrame()
    {
        if (IsPhoto)
            return;
        bool isZooming = zoomSlider.Value != shownZoom;
        shownZoom = zoomSlider.Value;
        UpdateScale();
        onShow.Turn(skipSwipe: isZooming);
    }

    /// <summary>The room is others' too: its camera goes back to where it was.</summary>
    protected override void OnDestroyed()
    {
        HistoryManager.ReleaseBackKey(PhotoLock);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBackKey);
        onShow.StandBack();
        if (camera.Exists())
            Look(openingFov, openingTilt);
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
    }

    IEnumerator Load()
    {
        yield return Formation.DataBase.SetupTeamList(Formation.CurrentTeamType);
        yield return HangingMinds.Prepare();
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Disable);
        if (Formation.GetSelectedStatueInfo() is null)
            Formation.selectedStatuePositionRole = TeamStatueRole.Leader;
        var statue = Formation.GetSelectedStatueInfo();
        onShow.Show(statue, statuePoint);
        mindsAround.Hang(Formation.GetSelectedStatueSetting(), showsEmpty: false);
        statueName.SetTextLabel(statue?.name ?? "");
        descriptionText.SetTextLabel(statue?.description ?? "");
        rarityPartUI.Update(statue);
        camera = Camera.Main;
        if (camera is not null)
        {
            openingFov = camera.Fov;
            openingTilt = camera.Object.LocalAngles.X;
        }
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the statue");
        yield return Wait.While(static () => HangingMinds.IsLoading, "its minds");
    }

    void ShowPhoto(bool isOn)
    {
        around.Active = !isOn;
        endphotoModeButton.Object.Active = isOn;
        if (isOn)
            HistoryManager.LockBackKey(PhotoLock);
        else
            HistoryManager.ReleaseBackKey(PhotoLock);
    }

    /// <summary>Back from the picture to the statue.</summary>
    void OnBackKey(CommonUIManager.EventParameter parameter)
    {
        if (IsPhoto)
            ShowPhoto(false);
    }

    /// <summary>The room behind grows with the statue.</summary>
    void UpdateScale()
    {
        if (!camera.Exists())
            return;
        float zoom = 1 + (MostZoom - 1) * zoomSlider.Value;
        float half = MathF.Tan(openingFov * MathF.PI / 360) / zoom;
        var eye = camera.Object.Position;
        float toFace = MathF.Atan2(eye.Y - FaceHeight, statuePoint.Position.Z - eye.Z) * 180 / MathF.PI;
        Look(MathF.Atan(half) * 360 / MathF.PI, openingTilt + (toFace - openingTilt) * zoomSlider.Value);
        backScreen.LocalScale = new(zoom, zoom, 1);
    }

    void Look(float fov, float tilt)
    {
        camera!.Fov = fov;
        camera.Object.LocalAngles = camera.Object.LocalAngles with { X = tilt };
    }
}
