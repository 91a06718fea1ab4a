/*
 * Serves stories with statues from StatueObjectManager, under the Talk purpose throughout. Load
 * runs as a coroutine before Create makes instances; Act, SetSpeed and HeadOf then work on the
 * scene object that Create returned. Dispose gives back a single instance, Unload the resources of
 * the statue numbers, so it takes the same numbers as Load.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>The museum's statues, for stories outside battles.</summary>
public sealed class MuseumActors : IScriptActors
{
    const LoadStatueResourceType purpose = LoadStatueResourceType.Talk;

    public static MuseumActors Instance { get; } = new();

    static StatueObjectManager Statues => StatueObjectManager.Instance;

    public IEnumerator Load(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            yield return Statues.LoadStatue(statue, purpose);
    }

    public SceneObject? Create(string modelId, int pose)
    {
        int statue = GetStatuePersonalSituationId(modelId);
        var made = Statues.CreateObjectInstance(GetStatueModelAssetBundleName(statue), $"{CharacterModelResourcePath}{modelId}.fbx",
            purpose, new(statue, SoundVoiceLimitGroup.VLG_QUICK_PLAY_VOICE));
        // Blend 0 puts a new statue into its pose at once, while Act blends over from the pose
        // before.
        made?.PlayClip(ClipOf(pose), 0);
        return made?.Object;
    }

    public void Act(SceneObject actor, int pose) => actor.Get<StatueObject>()?.PlayClip(ClipOf(pose), 0.5f);

    public void SetSpeed(SceneObject actor, float speed) => actor.GetBelow<ClipPlayer>()?.Speed = speed;

    /// <summary>
    /// A model without a HEAD node answers with its own position.
    /// </summary>
    public Vector3 HeadOf(SceneObject actor) => (actor.FindDeep("HEAD") ?? actor).Position;

    public void Dispose(SceneObject actor)
    {
        // Does nothing for an object that is already gone or carries no StatueObject.
        if (actor.Exists() && actor.Get<StatueObject>() is { } statue)
            Statues.DisposeObjectInstance(statue.Handle);
    }

    public void Unload(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            Statues.UnLoadStatue(statue, purpose);
    }

    static string ClipOf(int pose) => string.Create(CultureInfo.InvariantCulture, $"TALK_{pose}");
}
