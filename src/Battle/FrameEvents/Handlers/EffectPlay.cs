/*
 * Starts, stops and places effects named by timeline keys. Happen acts on the key: Play returns a
 * handle, which is stored in a ManagementSlotEffect under the hash of the key's manageId, and
 * later keys with the same id find the effect through that slot. Play either fastens the effect to
 * a bone or object, sets it before the camera, or computes a pose once in the world.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwTool;
using static Qov.CharacterBoneList;
using static Qov.EffectPoseCalculator;

namespace Qov;

/// <summary>An effect that its owner may have to end.</summary>
sealed class ManagementSlotEffect : ManagementSlot
{
    /// <summary>Why it isn't seen. It is seen again when no reason is left.</summary>
    [Flags]
    public enum InvisibleReason { None = 0, OwnerInvisible = 2, ActionRequest = 4 }

    /// <summary>
    /// Reasons add up as flags: hidden for both, the value is 2 | 4 = 6, and taking away
    /// OwnerInvisible leaves 4, so the effect stays hidden.
    /// </summary>
    InvisibleReason reasons;

    public int EffectHandle { get; set; }

    public void SetInvisibleReason(InvisibleReason reason, bool set)
    {
        reasons = set ? reasons | reason : reasons & ~reason;
        EffectManager.Instance.SetDraw(EffectHandle, reasons == InvisibleReason.None);
    }

    /// <summary>
    /// True once EffectManager no longer manages the handle, that is, when the slot has nothing
    /// left to look after.
    /// </summary>
    public override bool OnFrame() => !EffectManager.Instance.IsManagedEffect(EffectHandle);
    public override void SetPause(bool pause) => EffectManager.Instance.Pause(EffectHandle, pause);
    public override void Stop() => EffectManager.Instance.Stop(EffectHandle);
}

/// <summary>Plays effects at a figure: on a bone, beside it, on the ground, before the camera.</summary>
static class EffectPlay
{
    /// <summary>Effects that shall look the same each time.</summary>
    const uint FixedSeed = 1234;

    public static void Happen(FrameEventPlayer player, FrameEventKeyEFCTData key)
    {
        var slots = player.ManagementSlotController;
        int id = HashString.Hash(key.manageId);
        switch (key.action)
        {
            case EffectAction.Play or EffectAction.PlayOnMesh:
                int handle = Play(player, key);
                // A negative handle means that nothing was started, so no slot is made for it.
                if (handle >= 0)
                    slots.Add<ManagementSlotEffect>(id).EffectHandle = handle;
                break;
            // An id of 0 can't be stopped by key.
            case EffectAction.Stop when id != 0:
                slots.Stop<ManagementSlotEffect>(id);
                break;
            // Only the emission ends; the slot stays, so a later Stop still finds the effect.
            case EffectAction.StopParticleEmit when id != 0 && slots.SearchGetSlot<ManagementSlotEffect>(id) is { } running:
                EffectManager.Instance.StopEmit(running.EffectHandle);
                break;
        }
    }

    static int Play(FrameEventPlayer player, FrameEventKeyEFCTData key)
    {
        var (effects, owner) = (EffectManager.Instance, player.OwnerObject);
        // Player-only effects are dropped just for characters of another side; owners that aren't
        // characters still play them.
        if (key.effectId == "" || key.playerOnly && owner is CharacterObject { Side: not CharacterSide.Player })
            return -1;
        var bones = (owner as IBoneOwner)?.BoneTable;
        bool isOnGround = GameConst.IsPutOnGroundEffect(key.effectId) || IsAttachParentOnGround(key.transformBind);
        // What nobody names is left to itself: it follows nobody.
        var bind = key.manageId == "" || isOnGround ? ExchangeNoParentTransformType(key.transformBind) : key.transformBind;
        // Only an effect that is both unnamed and unattached is left to dispose of itself.
        var dispose = key.manageId == "" && bind == TransformType.None ? EffectManager.AutoDisposeType.OnlyDispose
            : EffectManager.AutoDisposeType.ManagedDispose;
        uint seed = key.freezeMode ? FixedSeed : 0;

        // Bone.NULL means the owner's own object. A bone that the figure lacks was changed to
        // RESERVE by Existing; if there is still no parent, nothing plays and -1 comes back.
        if (IsAttachParentTransformType(bind))
            return (Existing(bones, key.positionRefBone) is var bone && bone == Bone.NULL ? owner?.Object : bones?.GetBoneTransform(bone))
                is { } parent
                ? effects.Play(key.effectId, parent, owner, key.position, key.rotation, key.scale, key.speed, dispose, key.playOffset,
                    seed) : -1;
        // Both cases take their pose from the camera, but only ScreenMode puts the effect on the
        // screen layer.
        if (key.ScreenMode || key.ZPosition)
        {
            CalcScreenEffectPose(CameraManagerProxy.CurrentManager?.GetScreenCameraComponent() ?? Camera.Main, key.position,
                Space.Rotation(key.rotation), out var before, out var turned);
            return effects.Play(key.effectId, before, Space.AnglesOf(turned), key.scale, key.speed, dispose, key.playOffset, seed,
                layer: key.ScreenMode ? (int)CollisionLayer.ScreenEffect : 0);
        }
        // The pose is computed from transformBegin and handed over without a parent, so the effect
        // stays where it started when the figure moves on.
        Calc(out var position, out var rotation, owner, bones, new CalcData
        {
            positionRefBone = Existing(bones, key.positionRefBone),
            rotationRefBone = Existing(bones, key.rotationRefBone),
            transformType = key.transformBegin,
            positionCalcCoord = key.calcCoordPosition,
            rotationCalcCoord = key.calcCoordRotate,
            localPosition = key.position,
            localRotation = Space.Rotation(key.rotation),
            putOnGround = isOnGround,
            externalPosition = player.ExternalPosition,
            externalRotation = player.ExternalRotation,
        });
        return effects.Play(key.effectId, position, Space.AnglesOf(rotation), key.scale, key.speed, dispose, key.playOffset, seed);
    }

    /// <summary>A figure without that bone has the one that all have.</summary>
    static Bone Existing(CharacterBoneTransformTable? bones, Bone bone) => bone == Bone.NULL
        || bones?.GetBoneTransform(bone) is not null ? bone : Bone.RESERVE;
}
