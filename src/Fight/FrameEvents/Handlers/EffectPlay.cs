/*
 * Carries out effect keys: starts an effect, stops it by name, or only ends its emission. Happen
 * picks the action, and Play works out bone, pose and parent and hands them to EffectManager. An
 * effect that must be found or moved later gets a ManagementSlotEffect in the player's slots,
 * which takes over its handle; the others are left to end by themselves. Stop keys reach an effect
 * only through that slot and its id.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwTool;
using static Qov.CharacterBoneList;
using static Qov.EffectPoseCalculator;

namespace Qov;

/// <summary>Plays effects at a figure: on a bone, beside it, on the ground, on its surface, before the camera.</summary>
static class EffectPlay
{
    /// <summary>Light has its own colours, like those who fight.</summary>
    const int Layer = (int)CollisionLayer.PlayerImageEffectNon;

    /// <summary>
    /// Kept in a field without captures, so that no delegate is made for each key. The cast holds
    /// because ProcessTargetSlot is asked for ManagementSlotEffect only.
    /// </summary>
    static readonly ProcessSlotFunc stopEmitting = static (slot, _, _) => ((ManagementSlotEffect)slot).StopParticleEmit();

    public static void Happen(FrameEventPlayer player, FrameEventKeyEFCTData key)
    {
        int id = HashString.Hash(key.manageId);
        switch (key.action)
        {
            // The condition counts for both actions. If it fails, no other case fits and the key
            // does nothing.
            case EffectAction.Play or EffectAction.PlayOnMesh when IsSeen(player, key):
                Play(player, key, id);
                break;
            // An id of 0 means no name, so there is nothing to look for.
            case EffectAction.Stop when id != 0:
                player.ManagementSlotController.Stop<ManagementSlotEffect>(id);
                break;
            case EffectAction.StopParticleEmit when id != 0:
                player.ManagementSlotController.ProcessTargetSlot<ManagementSlotEffect>(id, stopEmitting, 0, 0);
                break;
        }
    }

    /// <summary>
    /// Without an owner there is no side to ask about, and the effect is shown.
    /// </summary>
    static bool IsSeen(FrameEventPlayer player, FrameEventKeyEFCTData key) =>
        key.effectId != "" && (player.OwnerObject is not { } owner || player.Rules.Shows(owner, key));

    static void Play(FrameEventPlayer player, FrameEventKeyEFCTData key, int id)
    {
        var (effects, owner) = (EffectManager.Instance, player.OwnerObject);
        var bones = (owner as IBoneOwner)?.BoneTable;
        // Either the effect's own id or the way it is bound can put it on the ground; both then
        // lose their parent below.
        bool isOnGround = GameConst.IsPutOnGroundEffect(key.effectId) || IsAttachParentOnGround(key.transformBind);
        // What has no name follows its owner without hanging on him: it may outlive what he does.
        var bind = id == 0 || isOnGround ? ExchangeNoParentTransformType(key.transformBind) : key.transformBind;
        // Any one reason is enough. A named effect on the ground is followed although it has no
        // parent, so that a Stop key finds it; an unnamed one whose bind comes out as None is not,
        // unless an actor plays it.
        bool isFollowed = id != 0 || bind != TransformType.None || player.IsOfActor;
        var dispose = isFollowed ? EffectManager.AutoDisposeType.ManagedDispose : EffectManager.AutoDisposeType.OnlyDispose;
        // A fixed seed makes a frozen effect look the same each time.
        uint seed = key.freezeMode ? GameConst.EffectFreezeModeSeed : 0;
        // Holds transformBegin for now, since the first pose is reckoned from where the effect
        // begins, not from what it hangs on later.
        var recipe = new CalcData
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
        };

        // Stays -1 if no parent is found, and then no slot is made.
        int handle = -1;
        if (key.ScreenMode || key.ZPosition)
        {
            // Comes after isFollowed is settled: an effect once bound to a bone still gets its
            // slot, but that slot no longer follows the bone.
            bind = TransformType.None;
            var camera = CameraManagerProxy.CurrentManager?.GetScreenCameraComponent() ?? Camera.Main;
            int layer = key.ScreenMode ? (int)CollisionLayer.ScreenEffect : Layer;
            if (isFollowed && camera.Exists())
                handle = effects.Play(key.effectId, camera.Object, owner, key.position, key.rotation, key.scale, key.speed, dispose,
                    key.playOffset, seed, layer: layer);
            else
            {
                // Without a camera to hang on, or with nobody following it, the effect gets its
                // pose before the camera once and keeps it.
                CalcScreenEffectPose(camera, key.position, recipe.localRotation, out var before, out var turned);
                handle = effects.Play(key.effectId, before, Space.AnglesOf(turned), key.scale, key.speed, dispose, key.playOffset, seed,
                    layer: layer);
            }
        }
        else if (IsAttachParentTransformType(bind))
        {
            // Bone.NULL means the owner's own object, which is also the case for an owner without
            // bones. The key's position and angles go in unchanged, as they are meant relative to
            // the parent.
            if ((recipe.positionRefBone == Bone.NULL ? owner?.Object : bones?.GetBoneTransform(recipe.positionRefBone)) is { } parent)
                handle = effects.Play(key.effectId, parent, owner, key.position, key.rotation, key.scale, key.speed, dispose,
                    key.playOffset, seed, layer: Layer);
        }
        else
        {
            Calc(out var position, out var rotation, owner, bones, recipe);
            var angles = Space.AnglesOf(rotation);
            // Stays null for an owner without bones; the next call is told so by its third
            // argument.
            var figure = key.action == EffectAction.PlayOnMesh && bones is not null ? Figure(owner) : null;
            handle = key.action == EffectAction.PlayOnMesh
                ? effects.Play(key.effectId, figure, bones is null, position, angles, key.scale, key.speed, dispose, key.playOffset, seed,
                    layer: Layer)
                : effects.Play(key.effectId, position, angles, key.scale, key.speed, dispose, key.playOffset, seed, layer: Layer);
        }
        if (!isFollowed || handle < 0)
            return;
        // From here on the bind counts, not the beginning. This must stand after Calc, which needs
        // transformBegin, and before Begin, which hands the recipe to the slot.
        recipe.transformType = bind;
        player.ManagementSlotController.Add<ManagementSlotEffect>(id).Begin(handle, owner, recipe, key);
    }

    /// <summary>
    /// Takes the first renderer with a pose that isn't empty, so rigid parts are passed over; null
    /// if there is none.
    /// </summary>
    static MeshRenderer? Figure(BaseObject? owner) => owner is null ? null
        : owner.Object.GetAll<MeshRenderer>().FirstOrDefault(static mesh => mesh.Pose.Length > 0);

    /// <summary>A figure without that bone has the one that all have; a thing without bones is taken where it is.</summary>
    static Bone Existing(CharacterBoneTransformTable? bones, Bone bone)
    {
        if (bones is null || bone == Bone.NULL)
            return Bone.NULL;
        // A bone the figure lacks becomes RESERVE rather than NULL, since NULL would put the
        // effect on the owner's object.
        return bones.GetBoneTransform(bone) is null ? Bone.RESERVE : bone;
    }
}
