using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Brings the town's objects one a frame, moves, turns and removes them. The same object stands there once.</summary>
public class ClanObjectManager : BaseSingleton<ClanObjectManager>
{
    /// <summary>An object's number as text.</summary>
    public readonly record struct ClanObjectKey(string objectID)
    {
        public bool IsValid => !string.IsNullOrEmpty(objectID);
    }

    sealed class Handler(string file, Vector3 position, ResourceProgress[] load)
    {
        public readonly string File = file;
        public Vector3 Position = position;
        public Vector3 Angles;
        public SceneObject? Shown;
        public Quaternion BaseRotation;

        /// <summary>The light, water or leaves about it.</summary>
        public int Effect = EffectManager.PlayFailCodeCommonError;

        public bool IsLoading => load.Any(static progress => !progress.IsDone);

        /// <summary>It stands, or never will.</summary>
        public bool IsOver;
    }

    readonly Dictionary<ClanObjectKey, Handler> resourceList = [];
    readonly List<Handler> destroyList = [];

    /// <summary>Nothing stands there, and nothing is still on its way.</summary>
    public bool IsDestroyAll => resourceList.Count == 0 && destroyList.Count == 0;

    /// <summary>False if there is no such thing. One that stands there already stays where it is.</summary>
    public bool CreateObject(ClanObjectKey key, string objectFileName, Vector3 position)
    {
        if (!key.IsValid || objectFileName == "")
            return false;
        if (resourceList.ContainsKey(key))
            return true;
        var load = ResourceManager.Instance.LoadAsset(ResourceConst.clanInstanceObjectBundleNameList, objectFileName, typeof(SceneObject));
        if (load.Length == 0)
            return false;
        resourceList[key] = new(objectFileName, position, load);
        return true;
    }

    public void DestroyObject(ClanObjectKey key)
    {
        if (resourceList.Remove(key, out var handler))
            destroyList.Add(handler);
    }

    public void DestroyAllObject()
    {
        destroyList.AddRange(resourceList.Values);
        resourceList.Clear();
    }

    /// <summary>One that is still loading will stand there.</summary>
    public void ChangePositionObject(ClanObjectKey key, Vector3 position)
    {
        if (!resourceList.TryGetValue(key, out var handler))
            return;
        handler.Position = position;
        Place(handler);
    }

    /// <param name="angles">In degrees, from how the object is made.</param>
    public void ChangeRotationObject(ClanObjectKey key, Vector3 angles)
    {
        if (!resourceList.TryGetValue(key, out var handler))
            return;
        handler.Angles = angles;
        Place(handler);
    }

    public override void OnFrame()
    {
        foreach (var handler in resourceList.Values)
            if (!handler.IsOver && !handler.IsLoading)
            {
                Show(handler);
                break; // the others follow in the next frames
            }
        destroyList.RemoveAll(static handler =>
        {
            if (handler.IsLoading)
                return false;
            EffectManager.Instance.Stop(handler.Effect);
            handler.Shown?.Destroy();
            ResourceManager.Instance.UnloadAsset(ResourceConst.clanInstanceObjectBundleNameList, handler.File);
            return true;
        });
    }

    void Show(Handler handler)
    {
        handler.IsOver = true;
        if (ResourceManager.Instance.GetResources(ResourceConst.clanInstanceObjectBundleNameList, handler.File) is not SceneObject template)
            return;
        handler.Shown = template.Copy(Scenes.FindObject(GameConst.ClanObjectRootName));
        handler.BaseRotation = handler.Shown.Rotation;
        Place(handler);
        AddWall(handler.Shown);
        handler.Shown.Active = true;
        handler.Effect = EffectManager.Instance.Play(Path.GetFileNameWithoutExtension(handler.File), handler.Shown, null,
            autoDispose: EffectManager.AutoDisposeType.Managed);
    }

    /// <summary>Nobody walks through it: a column as wide as its foot.</summary>
    static void AddWall(SceneObject shown)
    {
        const float foot = 0.5f, height = 2;
        float radius = 0;
        foreach (var surface in shown.GetBelow<Figure>()?.Model?.Surfaces ?? [])
            foreach (ref readonly Vertex vertex in surface.Mesh.Vertices.AsSpan())
                if (vertex.Position.Y < foot)
                    radius = MathF.Max(radius, new Vector2(vertex.Position.X, vertex.Position.Z).Length());
        var wall = new SceneObject("wall", shown) { Layer = (int)CollisionLayer.MapWall }.Add<CapsuleShape>();
        wall.Center = new(0, height / 2, 0);
        wall.Radius = radius;
        wall.Height = height + 2 * radius;
    }

    static void Place(Handler handler)
    {
        if (handler.Shown is not { } shown)
            return;
        shown.Position = handler.Position;
        shown.LocalRotation = handler.BaseRotation * Space.Rotation(handler.Angles);
    }
}
