namespace Qov;

/// <summary>The game's scene sets: one for each screen and each window on top of it.</summary>
public class GameSceneSetManager : SceneSetManager<GameSceneSetManager>
{
    public enum SceneEventType { SceneShow, SceneHide, CloseFooter, VorlanOpenCheck, Maintenance }

    /// <summary>Tells screens what happens to others; with the name of the set concerned.</summary>
    public MessageManager<SceneEventType, string> messageManager { get; } = new();

    /// <summary>The screen that the last change led to.</summary>
    public ScneType CurrentSceneType { get; private set; }

    public void ChangeSceneSet(ScneType type) => ChangeSceneSet(new SceneChangeOption { sceneType = type });

    public void ChangeSceneSet(SceneChangeOption option)
    {
        if (ChangeSceneLock)
            return;
        var setting = SceneData.SceneSettings[option.sceneType];
        CurrentSceneType = option.sceneType;
        ChangeSceneSet(option.sceneType.ToString(), [.. setting.sceneNameList, .. option.addSceneNameList], option.callbackFunc,
            setting.permanent);
    }

    public bool IsEndLoadSceneAsync(ScneType type) => SceneData.SceneSettings[type].sceneNameList.All(IsEndLoadSceneAsync);

    public List<SceneObject>? GetSceneSetRootObjectList(ScneType type, Func<string, bool>? sceneFilter = null,
        Func<string, IReadOnlyList<SceneObject>, IEnumerable<SceneObject>?>? objectFilter = null) =>
        GetSceneSetRootObjectList(type.ToString(), sceneFilter, objectFilter);

    protected override void OnSceneShow(LoadSceneSet set)
    {
        messageManager.PushEvent(SceneEventType.SceneShow, set.SceneSetName);
        if (set.SceneSetName == "InformationUI")
            WebViewUIController.webDetailsFlg = false; // nothing lies over it any more
    }

    protected override void OnSceneHide(LoadSceneSet set) => messageManager.PushEvent(SceneEventType.SceneHide, set.SceneSetName);
}
