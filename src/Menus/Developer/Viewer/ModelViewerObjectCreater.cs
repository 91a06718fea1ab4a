using System.Collections;
using GwSystem.GwObject;
using Qov;

namespace Viewer;

/// <summary>Puts models side by side, for whoever makes them.</summary>
public partial class ModelViewerObjectCreater : Component
{
    const string DefaultPlace = "CharacterDefaultPosition";

    [Authored] public List<TemplateCreateInfo> createInfoList = [];

    protected override void OnFirstFrame() => Start(Load());

    IEnumerator Load()
    {
        yield return DeveloperStage.LoadCommon();
        foreach (int statue in createInfoList.Select(static info => info.GetPersonalSituationId()).Distinct())
            yield return DeveloperStage.LoadStatue(statue);
        Create();
    }

    public void Create()
    {
        foreach (var info in createInfoList)
            if (CreateModelViewerObject(info.template) is { } made
                && (info.posTargetObject ?? Scenes.FindObject(DefaultPlace)) is { } place)
            {
                made.Position = place.Position;
                made.Rotation = place.Rotation;
            }
    }

    /// <summary>Null if there is no such model.</summary>
    protected virtual SceneObject? CreateModelViewerObject(string template)
    {
        int statue = ResourceConst.GetStatuePersonalSituationId(template);
        var made = StatueObjectManager.Instance.CreateObjectInstance(ResourceConst.GetStatueModelAssetBundleName(statue),
            $"{ResourceConst.CharacterModelResourcePath}{template}.fbx", ResourceConst.LoadStatueResourceType.Battle, default)?.Object;
        made?.Add<ActionModeViewerObject>();
        return made;
    }
}

/// <summary>A figure that is only looked at. Effects and lights find its bones, as in a battle of turns.</summary>
public partial class ViewerObject : VisibleObject, IBoneOwner
{
    public CharacterBoneTransformTable BoneTable { get; } = new();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        BoneTable.Setup(Object, "NULL");
    }
}

/// <summary>The same for the action battle; whatever it is told, it only stands there.</summary>
public partial class ActionModeViewerObject : ModelObject
{
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        BoneTable.Setup(Object, "NULL");
    }

    public override void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data) { }
}
