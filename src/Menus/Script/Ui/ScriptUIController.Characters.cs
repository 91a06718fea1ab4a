using System.Collections;
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwObject;

namespace Qov;

// Statues on the stage: six places where they stand, and how they come and go.
public partial class ScriptUIController
{
    /// <summary>Where characters stand; scripts may move the places for what comes later.</summary>
    [Authored] List<SceneObject> charaPlaceList;

    /// <summary>How far from its place a sliding character begins or ends.</summary>
    [Authored] float slideDistance = 2.5f;

    /// <summary>Where signs stand on the way from the eye to a head: the nearer, the larger they are.</summary>
    [Authored] float mojiEffect1Length = 0.9f, mojiEffect2Length = 0.7f, mojiEffect3Length = 0.5f;

    readonly Queue<LoadObjTask> loadObjTaskList = new();
    readonly List<LoadObjInfo> loadObjTable;
    readonly StageDirector director;

    /// <summary>Models that could not be made: nobody waits for them.</summary>
    readonly HashSet<string> missingModels = [];

    readonly List<string> letterEffects = [];

    /// <summary>Carries all characters.</summary>
    SceneObject cast = null!;

    (Vector3 Position, Vector3 Angles)[] places = [];
    List<int> loadedStatues = [];

    public ScriptUIController() => director = new(loadObjTable = []);

    static Vector3 Vector(ScriptUICommandData data) => new(data.floatingParam1, data.floatingParam2, data.floatingParam3);

    protected override void OnFrame()
    {
        if (!ownStage.Active && Camera.Main is { } camera)
            PutBefore(camera);
        if (loadObjTaskList.TryDequeue(out var task))
            CreateModelObject(task);
        foreach (var actor in loadObjTable)
            actor.KeepPlaying();
        PlayGestures();
        ListenToKeys();
        director.Direct();
    }

    /// <summary>True while the story has to wait for this character.</summary>
    public bool CheckChrCmdWait(string statueId, string modelId) =>
        GetLoadObjInfo(statueId, modelId) is null && !missingModels.Contains(modelId);

    LoadObjInfo? GetLoadObjInfo(string statueId, string modelId) =>
        loadObjTable.Find(actor => actor.statueId == statueId && actor.modelId == modelId);

    /// <summary>Does something with the character that the command names, if it is there.</summary>
    void With(ScriptUICommandData data, Action<LoadObjInfo> action)
    {
        if (GetLoadObjInfo(data.strParam1, data.strParam2) is { } actor)
            action(actor);
    }

    // Places

    void SetupPlaces()
    {
        places = [.. charaPlaceList.Select(static place => (place.Position, place.LocalAngles))];
        cast = new SceneObject("cast", scene: Object.Scene);
    }

    /// <summary>Over a battle the stage stands before its camera, as large as it would be alone.</summary>
    void PutBefore(Camera camera)
    {
        float wide = MathF.Tan(ownCamera.Fov * MathF.PI / 360) / MathF.Tan(camera.Fov * MathF.PI / 360);
        var eye = ownCamera.Object.LocalPosition;
        cast.Rotation = camera.Object.Rotation;
        cast.Position = camera.Object.Position - Vector3.Transform(eye with { Z = eye.Z * wide }, cast.Rotation);
    }

    /// <summary>Counted from 1; any other number is the middle of the world.</summary>
    Vector3 GetStatueStandardPosition(int number) => places.ElementAtOrDefault(number - 1).Position;

    void UpdateStatueStandardTransform(ScriptUICommandData data)
    {
        if (data.integerParam1 >= 1 && data.integerParam1 <= places.Length)
            places[data.integerParam1 - 1] = (Vector(data), new(data.floatingParam4, data.floatingParam5, data.floatingParam6));
    }

    /// <summary>Where a character that comes or goes this way begins or ends.</summary>
    Vector3 GetStatueOtherPosition(Vector3 place, string showType) => place + slideDistance * showType switch
    {
        "slide_in_down" or "slide_out_down" => -Vector3.UnitY,
        "slide_in_up" or "slide_out_up" => Vector3.UnitY,
        "slide_in_left" or "slide_out_left" => -Vector3.UnitX,
        "slide_in_right" or "slide_out_right" => Vector3.UnitX,
        _ => Vector3.Zero,
    };

    // Coming and going

    void OnShowCharacter(ScriptUICommandData data)
    {
        var (statueId, modelId, showType) = (data.strParam1, data.strParam2, data.strParam3);
        Vector3 place = GetStatueStandardPosition(data.integerParam2), other = GetStatueOtherPosition(place, showType);
        bool comes = showType.Contains("_in", StringComparison.Ordinal);
        if (GetLoadObjInfo(statueId, modelId) is { } actor)
        {
            actor.obj.Active = true;
            Start(SlideModel(actor.obj, comes ? other : place, place, comes && other != place ? data.floatingParam1 : 0, true));
        }
        else
            loadObjTaskList.Enqueue(new LoadObjTask(statueId, modelId, data.integerParam1, data.integerParam2, data.floatingParam1,
                comes ? other : place, !comes && showType.Contains("_out", StringComparison.Ordinal) ? other : place));
        Scripts.WaitChrCmdComplete(this, statueId, modelId);
    }

    void OnHideCharacter(ScriptUICommandData data) => With(data, actor =>
    {
        var other = GetStatueOtherPosition(actor.obj.LocalPosition, data.strParam3);
        if (data.strParam3 == "cut_out")
            actor.obj.Active = false;
        else if (data.strParam3.StartsWith("slide_out_", StringComparison.Ordinal) && other != actor.obj.LocalPosition)
            Start(SlideModel(actor.obj, actor.obj.LocalPosition, other, data.floatingParam1, false));
    });

    void CreateModelObject(LoadObjTask task)
    {
        if (StageActors.Create(task.modelId) is not { } made)
        {
            Log.Missing("model", task.modelId);
            missingModels.Add(task.modelId);
            return;
        }
        made.Object.SetParent(cast);
        made.Object.LocalPosition = task.start;
        made.Object.LocalRotation *= Space.Rotation(places.ElementAtOrDefault(task.posId - 1).Angles);
        var actor = new LoadObjInfo(task.statueId, task.modelId, made);
        loadObjTable.Add(actor);
        Act(actor, task.poseType, 0);
        Start(SlideModel(made.Object, task.start, task.end, task.animTimeSec, true));
    }

    /// <summary>Eases out, as all that moves in this house.</summary>
    static IEnumerator SlideModel(SceneObject item, Vector3 start, Vector3 end, float seconds, bool shownAtEnd)
    {
        for (float time = 0; time < seconds && item.Exists(); time += Clock.Delta)
        {
            float left = 1 - time / seconds;
            item.LocalPosition = Vector3.Lerp(end, start, left * left);
            yield return null;
        }
        if (!item.Exists())
            yield break;
        item.LocalPosition = end;
        item.Active = shownAtEnd;
    }

    // What plays on them

    static void Act(LoadObjInfo actor, int pose, float blend = 0.5f)
    {
        if (pose <= StageActors.LastStance)
            actor.Pose = pose;
        StageActors.Act(actor.Statue, pose, blend);
    }

    /// <summary>White gives it back into the light of whoever speaks and listens.</summary>
    static void ChangeCharaColor(LoadObjInfo actor, string color)
    {
        if (Color.TryParse(color, out var light))
            actor.OwnLight = light == Color.White ? null : light;
    }

    /// <summary>A sign beside a head, as of a cry.</summary>
    IEnumerator PlayMojiEffect(LoadObjInfo actor, ScriptUICommandData data)
    {
        string effect = data.strParam3, archive = ResourceConst.effectTalkAssetBundleNameList[0];
        float length = data.integerParam1 switch { 1 => mojiEffect1Length, 2 => mojiEffect2Length, 3 => mojiEffect3Length, _ => 0 };
        if (!EffectManager.Instance.HasEffect(effect))
            yield return ResourceUtility.Instance.LoadAsset(archive, effect, typeof(SceneObject));
        if (!EffectManager.Instance.HasEffect(effect)) // nor has another sign of this kind come meanwhile
        {
            if (ResourceManager.Instance.GetResources(archive, effect) is not SceneObject template)
                yield break;
            EffectManager.Instance.CreateEffectPool(effect, template, 1, EffectManager.NotEnoughMode.Increase);
            letterEffects.Add(effect);
        }
        if (!actor.obj.Exists() || Camera.Main is not { } camera)
            yield break;
        var eye = OnStage(camera.Object.Position);
        var place = Vector3.Lerp(eye, OnStage(actor.Face), length) + new Vector3(data.floatingParam1, data.floatingParam2, 0);
        if (EffectManager.Instance.Play(effect, cast, (BaseObject?)null, place, autoDispose: EffectManager.AutoDisposeType.ManagedDispose)
            is >= 0 and var handle)
            actor.AddLetters(effect, handle);
    }

    /// <summary>The stage may stand before the camera of a battle: this is where something is, seen from the stage.</summary>
    Vector3 OnStage(Vector3 place) => Vector3.Transform(place - cast.Position, Quaternion.Inverse(cast.Rotation));

    void ClearModelObject()
    {
        loadObjTaskList.Clear();
        foreach (var actor in loadObjTable)
        {
            actor.StopAll();
            StageActors.Dispose(actor.Statue);
        }
        loadObjTable.Clear();
        StageActors.Unload(loadedStatues);
        foreach (string effect in letterEffects)
        {
            EffectManager.Instance.RemoveEffectPool(effect);
            ResourceManager.Instance.UnloadAsset(ResourceConst.effectTalkAssetBundleNameList[0], effect);
        }
    }
}
