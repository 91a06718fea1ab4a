/*
 * Creates the hazards of an area from their data, keeps them in one list, and passes disposal and
 * the return to a stored battle on to them. The list isn't pruned when an object is destroyed
 * elsewhere, so each walk checks Exists first.
 */
namespace Qov;

/// <summary>The hazards of an area.</summary>
public class MapGimmickObjectManager : BaseSingleton<MapGimmickObjectManager>
{
    readonly List<MapGimmickObject> createdObjectList = [];

    public void CreateMapGimmick(MapGimmickInfo? mapGimmickInfo)
    {
        if (mapGimmickInfo is not { IsValid: true } info)
            return;
        // Not exclusive: data with both bullets and a valid statue makes two hazards that share
        // one Info but keep separate timers.
        if (info.bulletList.Count > 0)
            Create<MapGimmickBulletObject>(info);
        if (info.assistStatueMasterInfo is { IsValid: true })
            Create<MapGimmickAssistStatueObject>(info);
    }

    void Create<T>(MapGimmickInfo info) where T : MapGimmickObject, new()
    {
        var made = new SceneObject(info.gimmickId);
        made.SetParent(Scenes.FindObject(GameConst.MapGimmickRootName));
        var gimmick = made.Add<T>();
        // Must happen before the gimmick's first frame, which reads Info.
        gimmick.Info = info;
        GameObjectManager.Instance.Add(gimmick, GameObjectManager.ObjectType.MapGimmick);
        createdObjectList.Add(gimmick);
    }

    public void DisposeMapGimmick()
    {
        foreach (var gimmick in createdObjectList)
            if (gimmick.Exists())
                gimmick.Object.Destroy();
        createdObjectList.Clear();
    }

    public void OnBattleTimeBackAllObject(Action<CharacterObject> eventFunc)
    {
        foreach (var gimmick in createdObjectList)
            if (gimmick.Exists())
                ObjectMessage.SendMessage(ObjectMessage.Type.BattleBackToSaveTime, gimmick.Object, eventFunc);
    }
}
