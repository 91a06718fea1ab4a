using System.Collections;
using System.Globalization;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>The statues that play in stories. They are the museum's own, over a battle too: who fights there stays as he is.</summary>
static class StageActors
{
    /// <summary>Poses beyond it are gestures.</summary>
    public const int LastStance = 3;

    const LoadStatueResourceType purpose = LoadStatueResourceType.Talk;

    static StatueObjectManager Statues => StatueObjectManager.Instance;

    /// <summary>Loads what the statues of these numbers need to talk.</summary>
    public static IEnumerator Load(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            yield return Statues.LoadStatue(statue, purpose);
    }

    /// <summary>Null when there is no such model.</summary>
    public static StatueObject? Create(string modelId)
    {
        int statue = GetStatuePersonalSituationId(modelId);
        return Statues.CreateObjectInstance(GetStatueModelAssetBundleName(statue), $"{CharacterModelResourcePath}{modelId}.fbx",
            purpose, new(statue, SoundVoiceLimitGroup.VLG_QUICK_PLAY_VOICE));
    }

    /// <summary>Gestures end by themselves; then it stands as it did before.</summary>
    public static void Act(StatueObject actor, int pose, float blend = 0.5f)
    {
        string clip = string.Create(CultureInfo.InvariantCulture, $"TALK_{pose}");
        if (pose <= LastStance)
            actor.RestClip = clip;
        actor.PlayClip(clip, blend);
    }

    public static void Dispose(StatueObject actor)
    {
        if (actor.Exists())
            Statues.DisposeObjectInstance(actor.Handle);
    }

    public static void Unload(IReadOnlyList<int> personalSituationIds)
    {
        foreach (int statue in personalSituationIds)
            Statues.UnLoadStatue(statue, purpose);
    }
}
