namespace Qov.dtbattle;

/// <summary>
/// Helps somebody who hesitates: when he has been asked for a while, the guide shows up with which the battle was begun. Somebody new
/// has one in every battle.
/// </summary>
public partial class DTBattleGuideUIController : Component
{
    [Authored] List<SceneObject> targetRootObjList;
    [Authored] string beginnersGuide = "";
    [Authored] float beginnersSeconds;

    SceneObject? uiRootObj;

    /// <summary>Seconds until the guide shows; null when it doesn't wait.</summary>
    float? timer;

    protected override void OnFirstFrame()
    {
        CommonUIManager.Instance.RegistEvent(UIEventType.ShowBattleGuideUI, OnShow);
        CommonUIManager.Instance.RegistEvent(UIEventType.HideBattleGuideUI, OnHide);
    }

    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.ShowBattleGuideUI, OnShow);
        CommonUIManager.Instance.RemoveEvent(UIEventType.HideBattleGuideUI, OnHide);
    }

    void OnShow(CommonUIManager.EventParameter parameter)
    {
        OnHide(parameter);
        var settings = VorlanQuestSceneManager.Instance.battleSettings;
        bool isForBeginner = settings.battleGuideUIName == "" && DTBattleLesson.IsForBeginner;
        string wanted = isForBeginner ? beginnersGuide : settings.battleGuideUIName;
        uiRootObj = null;
        foreach (var guide in targetRootObjList)
            if (uiRootObj is null && guide.Name == wanted)
                uiRootObj = guide;
        timer = isForBeginner ? beginnersSeconds : settings.battleGuideUIIntervalSec;
    }

    void OnHide(CommonUIManager.EventParameter parameter)
    {
        uiRootObj?.Active = false;
        timer = null;
    }

    protected override void OnFrame()
    {
        if (uiRootObj is null)
            return;
        if (Clock.Scale == 0)
        {
            if (uiRootObj.Active)
            {
                uiRootObj.Active = false;
                timer = 0; // back as soon as time goes on
            }
        }
        else if (timer is { } rest && (timer = rest - Clock.Delta) <= 0)
        {
            uiRootObj.Active = true;
            timer = null;
        }
    }
}
