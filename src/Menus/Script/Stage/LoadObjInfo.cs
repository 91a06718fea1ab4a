using System.Numerics;
using System.Runtime.InteropServices;
using GwSystem.GwGraphics;
using GwSystem.GwObject;

namespace Qov;

/// <summary>A character that is to come.</summary>
sealed record LoadObjTask(string statueId, string modelId, int poseType, int posId, float animTimeSec, Vector3 start, Vector3 end);

/// <summary>A character on the stage, shown or not.</summary>
/// <param name="statueId">With its model what the story knows it by.</param>
sealed record LoadObjInfo(string statueId, string modelId, StatueObject Statue)
{
    readonly SceneObject head = Statue.BoneTable.GetBoneTransform(CharacterBoneList.Bone.HEAD) ?? Statue.Object;

    /// <summary>How the story has told it to stand.</summary>
    public int Pose { get; set; }

    /// <summary>The light that the story gives it; null leaves it to the director.</summary>
    public Color? OwnLight { get; set; }

    /// <summary>How much of the light it has, and of the half step towards the player; from 0 to 1. It comes out of the dark.</summary>
    public float Light { get; set; }

    public float Nearness { get; set; }

    public SceneObject obj => Statue.Object;
    public Vector3 Face => head.Position;

    /// <summary>What plays on it by name; one may play more than once.</summary>
    readonly List<(string Name, int Effect)> charaEffects = [];

    readonly Dictionary<string, List<int>> letters = [];

    public void Play(string effect) => charaEffects.Add((effect, Begin(effect)));

    int Begin(string effect) =>
        EffectManager.Instance.Play(effect, obj, (BaseObject?)null, autoDispose: EffectManager.AutoDisposeType.ManagedDispose);

    /// <summary>Effects go on until they are stopped: one that has come to its end begins anew. Call it each frame.</summary>
    public void KeepPlaying()
    {
        foreach (ref var playing in CollectionsMarshal.AsSpan(charaEffects))
            if (playing.Effect >= 0 && !EffectManager.Instance.IsManagedEffect(playing.Effect))
                playing.Effect = Begin(playing.Name);
    }

    public void Stop(string effect)
    {
        int first = charaEffects.FindIndex(playing => playing.Name == effect);
        if (first < 0)
            return;
        EffectManager.Instance.Stop(charaEffects[first].Effect);
        charaEffects.RemoveAt(first);
    }

    public void AddLetters(string effect, int handle)
    {
        if (!letters.TryGetValue(effect, out var playing))
            letters[effect] = playing = [];
        playing.Add(handle);
    }

    public void StopLetters(string effect)
    {
        if (!letters.TryGetValue(effect, out var playing))
            return;
        foreach (int handle in playing)
            EffectManager.Instance.Stop(handle);
        playing.Clear();
    }

    public void StopAll()
    {
        while (charaEffects.Count > 0)
            Stop(charaEffects[0].Name);
        foreach (string effect in letters.Keys)
            StopLetters(effect);
    }
}
