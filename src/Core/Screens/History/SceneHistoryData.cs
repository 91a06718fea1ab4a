using System.Runtime.CompilerServices;

namespace Qov;

/// <summary>A change of screen.</summary>
public class SceneHistoryData(SceneChangeOption option, HistoryData.HistoryType historyType, LoadUIController.LoadType loadType)
    : HistoryData(historyType, loadType)
{
    /// <summary>Its own copy, since each return changes it.</summary>
    public SceneChangeOption sceneChangeOption { get; } = option.CreateClone();

    public ScneType getSceneType => sceneChangeOption.sceneType;

    /// <summary>Opens the screen again, without remembering that.</summary>
    public override void RunHistory(LoadUIController.LoadType loadType)
    {
        sceneChangeOption.loadType = loadType;
        sceneChangeOption.AddHistory = false;
        LoadingManager.Instance.StartLoad(sceneChangeOption);
    }

    public override void RunBack() => GameSceneSetManager.Instance.DeleteLatestSceneSet();

    /// <summary>Screens are the same by their number; those without one by the first scene that was added.</summary>
    public override bool Equals(object? other)
    {
        if (other is not SceneHistoryData data)
            return false;
        if (getSceneType != ScneType.Non || data.getSceneType != ScneType.Non)
            return getSceneType == data.getSceneType;
        return sceneChangeOption.addSceneNameList is [var scene, ..] && data.sceneChangeOption.addSceneNameList is [var otherScene, ..]
            && scene == otherScene;
    }

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() =>
        $"Scene : \n SceneType : {getSceneType}\n"
        + $" AddSceneNameList : {string.Concat(sceneChangeOption.addSceneNameList.Select(static scene => scene + "\n"))}\n";
}
