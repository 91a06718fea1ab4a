using System.Numerics;
using static Qov.CAMERA_TYPE;

namespace Qov.dtbattle;

// Nobody hides what the picture is about: whoever has no part in it and stands before it fades, and the camera goes around a back.
public partial class CameraManager
{
    /// <summary>Everybody while it frames both teams; else who acts, and to whom it happens.</summary>
    public bool HasPart(ObjectHandle who) => !showsDeed || targets.Contains(who) || others.Contains(who);

    /// <summary>How clearly one sees what it is about past somebody else: 0 for not at all.</summary>
    /// <param name="givesWay">He has no part in what happens.</param>
    public float SeesPast(ObjectHandle who, Vector3 body, bool givesWay)
    {
        const float Wide = 0.85f, Narrow = 0.6f, Before = 0.85f;
        if (PlaysShot)
        {
            if (who == shown)
                return 1;
            return !others.Contains(who) && IsBeforeShown(body) ? 0 : pose.InsidePicture(body);
        }
        if (!givesWay || cameraType != CAMERA_TYPE_NORMAL || targets.Contains(who) || others.Contains(who))
            return 1;
        var way = (pose.LookAt - pose.Position) with { Y = 0 };
        float depth = Vector3.Dot(body - pose.Position, way) / way.Length();
        float front = float.MaxValue, nearest = Wide;
        LookAt(targets);
        LookAt(others);
        if (front < float.MaxValue && depth < front * Before) // nearer than all who matter: in the way, wherever in the picture
            return 0;
        return Math.Clamp((nearest - Narrow) / (Wide - Narrow), 0, 1);

        void LookAt(List<ObjectHandle> subjects)
        {
            foreach (var subject in subjects)
                if (CharacterProxyManager.Instance.GetObject(subject, ObjectType.Character) is { } model)
                {
                    front = MathF.Min(front, Vector3.Distance(model.Position with { Y = 0 }, pose.Position with { Y = 0 }));
                    nearest = MathF.Min(nearest, DistanceFromSight(body, model.Position with { Y = body.Y }));
                }
        }
    }

    /// <summary>A shot shows one alone: nobody's back fills it.</summary>
    bool IsBeforeShown(Vector3 body)
    {
        const float Before = 0.78f;
        if (CharacterProxyManager.Instance.GetObject(shown, ObjectType.Character) is not { } figure)
            return false;
        var way = (figure.Position - pose.Position) with { Y = 0 };
        return Vector3.Dot(body - pose.Position, way) < way.LengthSquared() * Before;
    }

    /// <summary>From the line between the camera and what it looks at; far for who stands behind that.</summary>
    float DistanceFromSight(Vector3 body, Vector3 subject)
    {
        var sight = (subject - pose.Position) with { Y = 0 };
        var way = (body - pose.Position) with { Y = 0 };
        float along = Vector3.Dot(way, sight) / MathF.Max(0.01f, sight.LengthSquared());
        return along >= 0.9f ? float.MaxValue : Vector3.Distance(way, sight * MathF.Max(0, along));
    }

    /// <summary>Whether one of the targets stands between the camera and who acts on them.</summary>
    bool HidesActor(Vector3 eye)
    {
        const float Shoulders = 1.35f; // of both
        int ahead = Math.Max(0, subjects.Count - others.Count);
        for (int actor = ahead; actor < subjects.Count; actor++)
            for (int target = 0; target < ahead; target++)
                if (subjects[actor] != subjects[target] && IsBetween(subjects[target], subjects[actor]))
                    return true;
        return false;

        bool IsBetween(Vector4 target, Vector4 actor)
        {
            var sight = (actor.AsVector3() - eye) with { Y = 0 };
            var way = (target.AsVector3() - eye) with { Y = 0 };
            float along = Vector3.Dot(way, sight) / MathF.Max(0.01f, sight.LengthSquared());
            return along is > 0 and < 1 && Vector3.Distance(way, sight * along) < Shoulders * along;
        }
    }
}
