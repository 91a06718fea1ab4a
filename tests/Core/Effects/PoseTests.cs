/*
 * Checks Calc, which works out where an effect stands and how it is turned from an owner's pose,
 * his bones and an offset. The table names a case, its data, and the place and yaw to expect; a
 * missing place means that Calc has to return false. The test builds the same owner and head for
 * each case, compares the pose, and then asks once more without any owner.
 */
using System.Numerics;
using static Qov.CharacterBoneList.Bone;
using static Qov.EffectPoseCalculator;
using static Qov.EffectPoseCalculator.CoordinateType;
using static Qov.EffectPoseCalculator.TransformType;

namespace Qov.Tests.Effects;

public class PoseTests : EngineTest
{
    static readonly Vector3 up = Vector3.UnitY, ahead = Vector3.UnitZ;

    /// <summary>
    /// A positive yaw turns from Z towards X, so Yaw(90) takes ahead to (1, 0, 0).
    /// </summary>
    static Quaternion Yaw(float degrees) => Space.Rotation(new(0, degrees, 0));

    /// <summary>The owner stands at x = 10, turned right; his head is 2 above him and looks another quarter to the right.</summary>
    public static TheoryData<string, CalcData, Vector3?, float> Poses => new()
    {
        { "nothing to compute", new() { localPosition = ahead, localRotation = Yaw(30) }, ahead, 30 },
        { "beside the owner, whatever his turn", new() { transformType = Position, localPosition = ahead }, new(10, 0, 1), 0 },
        { "before the owner", new() { transformType = Position, positionCalcCoord = Character, localPosition = ahead }, new(11, 0, 0), 0 },
        { "turned with the owner", new() { transformType = PositionAndRotation, positionCalcCoord = Character,
            rotationCalcCoord = Character, localPosition = ahead, localRotation = Yaw(30) }, new(11, 0, 0), 120 },
        { "at the head, along the owner's axes", new() { transformType = Position_NoParent, positionCalcCoord = Character,
            positionRefBone = HEAD, localPosition = ahead }, new(11, 2, 0), 0 },
        { "at the head, along its own turn with the offset",
            new() { transformType = PositionAndRotation, positionCalcCoord = Bone, rotationCalcCoord = Bone, positionRefBone = HEAD,
            rotationRefBone = HEAD, localPosition = ahead, localRotation = Yaw(90) }, new(9, 2, 0), 270 },
        { "at the head, with a position alone along the offset's turn",
            new() { transformType = Position, positionCalcCoord = Bone, positionRefBone = HEAD, localPosition = ahead,
            localRotation = Yaw(90) }, new(11, 2, 0), 90 },
        { "at a place from outside", new() { transformType = PositionAndRotation_NoParent, positionCalcCoord = ExternalPose,
            rotationCalcCoord = ExternalPose, externalPosition = new(0, 5, 0), externalRotation = Yaw(180), localPosition = ahead },
            new(0, 5, -1), 180 },
        { "flat on the ground", new() { transformType = PositionAndRotation_OnGround, positionRefBone = HEAD,
            localRotation = Space.Rotation(new(30, 45, 0)), putOnGround = true }, new(10, 0, 0), 45 },
        { "a bone that the owner lacks", new() { transformType = Position, positionCalcCoord = Character, positionRefBone = TAIL1,
            localPosition = up }, null, 0 },
        { "the turn of a bone that he lacks", new() { transformType = PositionAndRotation, rotationCalcCoord = Bone,
            rotationRefBone = TAIL1 }, null, 0 },
    };

    [Theory]
    [MemberData(nameof(Poses))]
    public void An_effect_stands_where_its_frame_says(string what, CalcData data, Vector3? place, float yaw)
    {
        // With the owner's yaw of 90, an offset of one ahead in his frame leads from (10, 0, 0) to
        // (11, 0, 0). The head's yaw is 90 + 90 = 180. Along its own turn and an offset turn of 90
        // that makes 270, so ahead points to -X and the place is (9, 2, 0).
        var owner = new SceneObject("owner") { LocalPosition = new(10, 0, 0), LocalAngles = new(0, 90, 0) };
        // The table finds bones by name below the object NULL. TAIL1 is not there, and the cases
        // that ask for it must fail.
        new SceneObject("HEAD", new SceneObject("NULL", owner)) { LocalPosition = new(0, 2, 0), LocalAngles = new(0, 90, 0) };
        var bones = new CharacterBoneTransformTable();
        bones.Setup(owner, "NULL");

        // The name of the case stands on both sides so that a failure shows which one it was.
        Assert.Equal((what, place is not null), (what, Calc(out var position, out var rotation, owner.Position, owner.Rotation, bones,
            data)));
        if (place is null)
            return;
        Assert.Equal(0, Vector3.Distance(place.Value, position), 0.0001f);
        // Compares where the rotations take a vector and not their numbers, as a quaternion and
        // its negative are the same turn.
        Assert.Equal(0, Vector3.Distance(Vector3.Transform(ahead, Yaw(yaw)), Vector3.Transform(ahead, rotation)), 0.0001f);

        // Without owner and bones Calc can succeed in two cases: when there is nothing to compute,
        // and when the place comes from outside. Cases without a place have returned before this.
        bool needsOwner = data.transformType != None && data.positionCalcCoord != ExternalPose;
        Assert.Equal((what, !needsOwner), (what, Calc(out _, out _, null, null, null, data)));
    }
}
