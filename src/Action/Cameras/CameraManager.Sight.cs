using System.Numerics;
using static Qov.CAMERA_TYPE;

namespace Qov;

// Nobody fights unseen behind a block of stone: whoever is large and stands before the one in play fades.
public partial class CameraManager
{
    void KeepInSight(bool follows)
    {
        var all = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal);
        for (int i = 0; i < all.Count; i++)
            if (all[i] is CharacterObject { Object.ActiveInHierarchy: true } other)
                other.Fade(Wanted(other, follows));
    }

    float Wanted(CharacterObject other, bool follows)
    {
        const float Faded = 0.35f;
        if (follows)
            return other.Object == rig.Target ? 1 : float.Lerp(Faded, 1, SeesPast(other));
        bool isShown = cameraType != CAMERA_TYPE_SCRIPTS || scriptCameraPlayInfo.IsAbout(other.Object);
        return isShown ? 1 : pose.InsidePicture(other.Position);
    }

    /// <summary>How well one sees the one in play past somebody else, from 0 to 1: his head, and his body past who is as broad as a
    /// block.</summary>
    float SeesPast(CharacterObject other)
    {
        const float Broad = 1, Head = 1.6f, Waist = 0.9f, Edge = 0.35f, AboveHead = 0.2f, Lying = 1.3f;
        if (other.ModelParameter is not { } model)
            return 1;
        bool isBroad = model.attackHitColSize > Broad;
        var way = rig.Target!.Position + new Vector3(0, isBroad ? Waist : Head, 0) - pose.Position;
        var (sight, to) = (new Vector2(way.X, way.Z), new Vector2(other.Position.X - pose.Position.X, other.Position.Z - pose.Position.Z));
        float along = Vector2.Dot(to, sight) / MathF.Max(0.01f, sight.LengthSquared());
        if (along is <= 0 or >= 1)
            return 1;
        float top = (other.BoneTable.GetBoneTransform(CharacterBoneList.Bone.HEAD) ?? other.Object).Position.Y + AboveHead;
        if (pose.Position.Y + way.Y * along > (isBroad ? MathF.Max(top, Lying) : top))
            return 1;
        float half = model.attackHitColSize * (isBroad ? 0.75f : 0.5f);
        return Math.Clamp((Vector2.Distance(to, sight * along) - half) / Edge, 0, 1);
    }
}
