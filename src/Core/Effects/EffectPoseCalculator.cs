using System.Numerics;
using GwSystem.GwObject;
using static Qov.CharacterBoneList;

namespace Qov;

/// <summary>
/// Where an effect or a sound belongs: beside its owner, at a bone, at a place from outside, on the ground, before the camera.
/// </summary>
public static class EffectPoseCalculator
{
    /// <summary>What is computed. The first two hang on their owner afterwards, the others stay where they were put.</summary>
    public enum TransformType
    {
        None, Position, PositionAndRotation, Position_NoParent, PositionAndRotation_NoParent, Position_OnGround,
        PositionAndRotation_OnGround,
    }

    /// <summary>Whose axes a base or an offset is told in.</summary>
    public enum CoordinateType { World, Character, Bone, ExternalPose }

    public struct CalcData()
    {
        /// <summary>Where it begins instead of the owner's own place; none unless given.</summary>
        public Bone positionRefBone, rotationRefBone;

        public TransformType transformType;
        public CoordinateType positionCalcCoord, rotationCalcCoord;
        public Vector3 localPosition;
        public Quaternion localRotation = Quaternion.Identity;

        /// <summary>Lays the result flat on the ground: height 0, and only turned about the vertical.</summary>
        public bool putOnGround;

        public Vector3 externalPosition;
        public Quaternion externalRotation = Quaternion.Identity;
    }

    /// <summary>False when the owner or the bone that it needs is missing: then the results mean nothing.</summary>
    public static bool Calc(out Vector3 position, out Quaternion rotation, BaseObject? ownerObject, CharacterBoneTransformTable? ownerBone,
        in CalcData calcData) =>
        ownerObject.Exists()
            ? Calc(out position, out rotation, ownerObject.Position, ownerObject.Rotation, ownerBone, calcData)
            : Calc(out position, out rotation, null, null, ownerBone, calcData);

    public static bool Calc(out Vector3 position, out Quaternion rotation, Vector3? ownerPosition, Quaternion? ownerRotation,
        CharacterBoneTransformTable? ownerBone, in CalcData calcData)
    {
        position = calcData.localPosition;
        rotation = Space.Sound(calcData.localRotation);
        if (IsCalcRotation(calcData.transformType))
        {
            Quaternion? from = calcData.rotationCalcCoord switch
            {
                CoordinateType.ExternalPose => calcData.externalRotation,
                CoordinateType.Bone => ownerBone?.GetBoneTransform(calcData.rotationRefBone)?.Rotation,
                CoordinateType.Character => ownerRotation,
                _ => Quaternion.Identity,
            };
            if (from is null)
                return false;
            rotation = from.Value * rotation;
        }
        if (IsCalcPosition(calcData.transformType))
        {
            var from = calcData.positionRefBone == Bone.NULL ? ownerPosition
                : ownerBone?.GetBoneTransform(calcData.positionRefBone)?.Position;
            if (calcData.positionCalcCoord == CoordinateType.ExternalPose)
                from = calcData.externalPosition;
            Quaternion? axes = calcData.positionCalcCoord switch
            {
                CoordinateType.ExternalPose => calcData.externalRotation,
                CoordinateType.Bone => rotation, // with its own offset already in it
                CoordinateType.Character => ownerRotation,
                _ => Quaternion.Identity,
            };
            if (from is null || axes is null)
                return false;
            position = from.Value + Vector3.Transform(calcData.localPosition, axes.Value);
        }
        if (calcData.putOnGround)
        {
            position.Y = 0;
            rotation = Space.Rotation(new Vector3(0, Space.AnglesOf(rotation).Y, 0));
        }
        return true;
    }

    public static bool IsCalcPosition(TransformType transformType) => transformType != TransformType.None;

    public static bool IsCalcRotation(TransformType transformType) =>
        transformType is TransformType.PositionAndRotation or TransformType.PositionAndRotation_NoParent
            or TransformType.PositionAndRotation_OnGround;

    public static bool IsAttachParentTransformType(TransformType transformType) =>
        transformType is TransformType.Position or TransformType.PositionAndRotation;

    public static bool IsAttachParentOnGround(TransformType transformType) =>
        transformType is TransformType.Position_OnGround or TransformType.PositionAndRotation_OnGround;

    /// <summary>The same without hanging on the owner.</summary>
    public static TransformType ExchangeNoParentTransformType(TransformType transformBind) => transformBind switch
    {
        TransformType.Position => TransformType.Position_NoParent,
        TransformType.PositionAndRotation => TransformType.PositionAndRotation_NoParent,
        _ => transformBind,
    };

    /// <summary>Before the camera; at the origin if there is none.</summary>
    public static void CalcScreenEffectPose(Camera? camera, Vector3 positionOffset, Quaternion rotationOffset, out Vector3 position,
        out Quaternion rotation)
    {
        position = Vector3.Zero;
        rotation = Quaternion.Identity;
        if (!camera.Exists())
            return;
        position = camera.Object.Position + Vector3.Transform(positionOffset, camera.Object.Rotation);
        rotation = camera.Object.Rotation * rotationOffset;
    }
}
