using System.Collections;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>Builds the frames in which minds hang, and loads the pictures into them.</summary>
public sealed class MindFramePoolManager
{
    public enum MindPlace { None, Equip01, Equip02, Equip03, Equip04, MindInfo, MindDetail, Num }

    public enum MindFrameType { None, Info, Pattern01, Pattern02, Pattern03, Pattern04 }

    /// <summary>A frame that is asked for.</summary>
    /// <param name="mindID">0 leaves it empty.</param>
    public sealed class Request(SceneObject parentObject, MindFrameType mindFrameType, MindPlace mindPlace, int mindID, int rarity)
    {
        MindFrameController? response;

        public SceneObject parentObject { get; } = parentObject;
        public MindFrameType mindFrameType { get; } = mindFrameType;
        public MindPlace mindPlace { get; } = mindPlace;
        public int mindID { get; } = mindID;
        public int rarity { get; } = rarity;

        /// <summary>Nobody wants it any more.</summary>
        public bool isDispose { get; set; }

        public bool IsFinish { get; private set; }

        /// <summary>Null as long as it is being built, and when it was taken back.</summary>
        public MindFrameController? GetResponse() => response;

        public bool IsCompareRequest(Request other) =>
            (isDispose, parentObject, mindFrameType, mindPlace, mindID, rarity)
            == (other.isDispose, other.parentObject, other.mindFrameType, other.mindPlace, other.mindID, other.rarity);

        internal void Finish(MindFrameController? frame)
        {
            response = frame;
            IsFinish = true;
        }
    }

    public static readonly MindPlace[] formationEquipPlaceList =
        [MindPlace.Equip01, MindPlace.Equip02, MindPlace.Equip03, MindPlace.Equip04];

    readonly List<Request> requests = [];
    ImagePoolManager<Sprite>? textures;

    public bool IsLoading => requests.Count > 0 || textures is { IsLoading: true };

    /// <param name="enableLoadTextureNum">How many pictures stay loaded; never fewer than can hang at a time.</param>
    public IEnumerator InitPool(int enableLoadTextureNum)
    {
        textures ??= new((int)MindPlace.Num);
        textures.UpdateCacheMaxNum(enableLoadTextureNum);
        return textures.Init(null);
    }

    /// <summary>Hangs up a frame once its picture is there.</summary>
    public IEnumerator CreateObject(Request request)
    {
        requests.Add(request);
        var frame = new SceneObject("mindFrame", request.parentObject).Add<MindFrameController>();
        try
        {
            frame.Object.Active = false;
            frame.Setup(request.mindFrameType, request.mindPlace);
            frame.ChangeShowRarity(request.rarity);
            bool loaded = false;
            LoadTexture(frame, request.mindID, () => loaded = true);
            yield return Wait.Until(() => loaded || request.isDispose || !frame.Exists(), "a mind's picture");
        }
        finally
        {
            requests.Remove(request);
            bool wanted = !request.isDispose && frame.Exists();
            if (wanted)
                frame.Object.Active = true;
            else if (frame.Exists())
                frame.Object.Destroy();
            request.Finish(wanted ? frame : null);
        }
    }

    /// <summary>Another picture for a frame that hangs already.</summary>
    /// <param name="done">Also when there is no such picture; the frame is empty then.</param>
    public void LoadTexture(MindFrameController frame, int mindId, Action? done = null)
    {
        if (mindId == 0 || textures is null)
        {
            Show(null);
            return;
        }
        ResourceConst.GetMindImageAssetName(mindId, out string archive, out string path);
        textures.LoadResource(frame.Object, path, [archive], (_, sprite) => Show(sprite), _ => Show(null));

        void Show(Sprite? sprite)
        {
            if (frame.Exists())
                frame.SetPicture(sprite?.Texture, mindId);
            done?.Invoke();
        }
    }

    /// <summary>Takes back everything that is still being built or loaded.</summary>
    public void TaskClear()
    {
        foreach (var request in requests)
            request.isDispose = true;
        textures?.TaskClear();
    }

    public void Update() => textures?.Update();

    public void Destroy()
    {
        TaskClear();
        textures?.Destroy();
        textures = null;
    }
}
