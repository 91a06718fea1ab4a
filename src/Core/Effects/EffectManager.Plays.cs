using System.Numerics;
using GwSystem.GwObject;
using Qov;

namespace GwSystem.GwGraphics;

// Plays, and what can be asked of an effect while it plays.
public partial class EffectManager
{
    /// <summary>The answer of a play that couldn't be made, or that nobody is to follow.</summary>
    public const int PlayFailCodeCommonError = -1;

    /// <summary>The answer of one that the player's graphics setting leaves out.</summary>
    public const int PlayFailCodeGraphicsSettingReduction = -2;

    static readonly Action<EffectControlComponent, ObjectHandle> releaseFrom = static (effect, gone) =>
    {
        if (effect.parentObjHandle == gone)
            effect.Release();
    };

    /// <summary>Plays an effect at a place in the world.</summary>
    /// <param name="rot">Degrees.</param>
    /// <param name="scale">How much larger than its template; as large unless given.</param>
    /// <param name="startTime">Seconds that have passed already.</param>
    /// <param name="psSeed">The same one looks the same; 0 takes any.</param>
    /// <param name="simulateMode">It goes on while game time stands still.</param>
    /// <param name="layer">The template's own if below 0.</param>
    public int Play(string effectName, Vector3 pos, Vector3 rot = default, Vector3? scale = null, float speed = 1,
        AutoDisposeType autoDispose = AutoDisposeType.None, float startTime = 0, uint psSeed = 0, bool simulateMode = false, int layer = -1)
    {
        if (Borrow(effectName, out int failure) is not { } effect)
            return failure;
        effect.Object.Position = pos;
        effect.Object.Rotation = Space.Rotation(rot);
        return Begin(effect, scale, speed, autoDispose, startTime, psSeed, simulateMode, layer);
    }

    /// <summary>Plays it on another object, whose moves it follows.</summary>
    /// <param name="handle">The object with which it disappears; none if invalid.</param>
    public int Play(string effectName, SceneObject parent, ObjectHandle handle, Vector3 localPos = default, Vector3 localRot = default,
        Vector3? scale = null, float speed = 1, AutoDisposeType autoDispose = AutoDisposeType.None, float startTime = 0, uint psSeed = 0,
        bool simulateMode = false, int layer = -1)
    {
        int failure = PlayFailCodeCommonError;
        if (!parent.Exists() || Borrow(effectName, out failure) is not { } effect)
            return failure;
        effect.Object.SetParent(parent);
        effect.Object.LocalPosition = localPos;
        effect.Object.LocalAngles = localRot;
        effect.parentObjHandle = handle;
        return Begin(effect, scale, speed, autoDispose, startTime, psSeed, simulateMode, layer);
    }

    /// <inheritdoc cref="Play(string, SceneObject, ObjectHandle, Vector3, Vector3, Vector3?, float, AutoDisposeType, float, uint, bool, int)"/>
    public int Play(string effectName, SceneObject parent, BaseObject? qovObj, Vector3 localPos = default, Vector3 localRot = default,
        Vector3? scale = null, float speed = 1, AutoDisposeType autoDispose = AutoDisposeType.None, float startTime = 0, uint psSeed = 0,
        bool simulateMode = false, int layer = -1) =>
        Play(effectName, parent, qovObj?.Handle ?? default, localPos, localRot, scale, speed, autoDispose, startTime, psSeed, simulateMode,
            layer);

    /// <summary>Plays it in the world, whomever it is for.</summary>
    public int PlayOffset(string effectName, SceneObject? parent, BaseObject? qovObj, Vector3 OffsetPos, Vector3 OffsetRot = default,
        Vector3? scale = null, float speed = 1, AutoDisposeType autoDispose = AutoDisposeType.None, float startTime = 0, uint psSeed = 0,
        int layer = -1) =>
        Play(effectName, OffsetPos, OffsetRot, scale, speed, autoDispose, startTime, psSeed, layer: layer);

    /// <summary>Plays it in the world, with its lights coming from a figure's surface.</summary>
    /// <param name="meshGetFromEffectObject">Takes the figure that is part of the effect itself.</param>
    public int Play(string effectName, MeshRenderer? skinnedMeshRenderer, bool meshGetFromEffectObject, Vector3 pos, Vector3 rot = default,
        Vector3? scale = null, float speed = 1, AutoDisposeType autoDispose = AutoDisposeType.None, float startTime = 0, uint psSeed = 0,
        bool simulateMode = false, int layer = -1)
    {
        if (Borrow(effectName, out int failure) is not { } effect)
            return failure;
        effect.Object.Position = pos;
        effect.Object.Rotation = Space.Rotation(rot);
        effect.SetFigure(meshGetFromEffectObject ? effect.Object.GetBelow<MeshRenderer>() : skinnedMeshRenderer);
        return Begin(effect, scale, speed, autoDispose, startTime, psSeed, simulateMode, layer);
    }

    EffectControlComponent? Borrow(string effectName, out int failure)
    {
        failure = PlayFailCodeCommonError;
        if (IsLeftOut(effectName))
            failure = PlayFailCodeGraphicsSettingReduction;
        else if (objectPool.TryGetValue(HashString.Hash(effectName), out var pool))
            return pool.BorrowObject();
        else if (effectName != "")
            Log.Missing("effect", effectName);
        return null;
    }

    int Begin(EffectControlComponent effect, Vector3? scale, float speed, AutoDisposeType autoDispose, float startTime, uint psSeed,
        bool simulateMode, int layer)
    {
        effect.SetScale(scale ?? Vector3.One);
        effect.SetDraw(true);
        effect.SetLayer(layer);
        effect.SelfKill = autoDispose is AutoDisposeType.OnlyDispose or AutoDisposeType.ManagedDispose;
        effect.IgnoresPauses = exclusionList.Contains(effect.Name);
        effect.Object.Active = true;
        effect.Play(speed, startTime, psSeed, simulateMode);
        if (autoDispose is not (AutoDisposeType.Managed or AutoDisposeType.ManagedDispose))
            return PlayFailCodeCommonError;
        while (!managedEff.TryAdd(indexCounter, effect))
            CountUp();
        effect.index = indexCounter;
        CountUp();
        return effect.index;

        void CountUp() => indexCounter = indexCounter + 1 & int.MaxValue;
    }

    // By number. One that stands for nothing any more does nothing

    public bool IsManagedEffect(int index) => managedEff.ContainsKey(index);

    /// <param name="delay">Seconds until then, in the effect's own kind of time.</param>
    public void Stop(int index, float delay = 0)
    {
        if (!managedEff.TryGetValue(index, out var effect))
            return;
        if (delay <= 0)
            Release(effect);
        else
            stops.Add((index, (effect.SimulateMode ? Clock.RealTime : Clock.Time) + delay, effect.SimulateMode));
    }

    /// <summary>Brings out no more; what is there ends its life.</summary>
    public void StopEmit(int index) => managedEff.GetValueOrDefault(index)?.StopEmit();

    public void SetPosition(int index, Vector3 position)
    {
        if (managedEff.TryGetValue(index, out var effect))
            effect.Object.Position = position;
    }

    /// <param name="rotation">Degrees.</param>
    public void SetRotation(int index, Vector3 rotation)
    {
        if (managedEff.TryGetValue(index, out var effect))
            effect.Object.Rotation = Space.Rotation(rotation);
    }

    /// <summary>How much larger it is than its template.</summary>
    public void SetScale(int index, Vector3 scale) => managedEff.GetValueOrDefault(index)?.SetScale(scale);

    /// <summary>Hidden, it goes on.</summary>
    public void SetDraw(int index, bool draw) => managedEff.GetValueOrDefault(index)?.SetDraw(draw);

    public void Pause(int index, bool enable) => managedEff.GetValueOrDefault(index)?.Pause(enable);

    /// <summary>From now on it goes back to its pool when it has ended. False if it has already.</summary>
    public bool SetAutoDispose(int index)
    {
        if (!managedEff.TryGetValue(index, out var effect))
            return false;
        effect.SelfKill = true;
        return true;
    }

    /// <summary>Nobody follows it any more; it plays on.</summary>
    public void ReleaseManagedEffect(int index)
    {
        if (managedEff.Remove(index, out var effect))
            effect.index = -1;
    }

    // All at once

    public void Pause(bool enable) => Each(enable, static (effect, pauses) => effect.Pause(pauses));

    public void StopAllEffect() => Each(0, static (effect, _) => effect.Release());

    /// <summary>Those that nobody follows by a number.</summary>
    public void StopAllOrphanEffect() => Each(0, static (effect, _) =>
    {
        if (effect.index < 0)
            effect.Release();
    });

    /// <summary>An object has left the battle: the effects that follow it go with it.</summary>
    public void ObjectDisappeared(ObjectHandle handle)
    {
        if (handle.Valid)
            Each(handle, releaseFrom);
    }

    void Each<T>(T with, Action<EffectControlComponent, T> step)
    {
        foreach (var pool in objectPool.valueList)
            for (int i = pool.GetUsedObjectList().Count - 1; i >= 0; i--)
                if (pool.GetUsedObjectList()[i] is { IsDestroyed: false } effect)
                    step(effect, with);
    }
}
