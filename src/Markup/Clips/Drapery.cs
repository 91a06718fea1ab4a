using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Lets cloaks hang from the shoulders of whoever moves, found once when the clip is made. A clip says <c>cloak="0 0 0"</c>, or the speed
/// in metres a second with which the figure goes while it plays, so that the wind is in the cloth.
/// </summary>
static class Drapery
{
    public const string Word = "cloak";

    const float Step = 1f / 120, SecondsBetweenKeys = 1f / 20, Air = 5, Gravity = 20;
    const int Rounds = 3;

    /// <summary>From the hips up, as the common skeleton has them.</summary>
    static readonly (string bone, Vector3 place)[] back =
        [("WAIST", new(0, 0.97f, 0)), ("SPINE1", new(0, 0.11f, 0)), ("SPINE2", new(0, 0.16f, 0))];
    static readonly Vector3 shoulders = new(0, 0.17f, -0.1f);

    /// <summary>The cloak's bones, each as it leads to the next.</summary>
    static readonly (string bone, Vector3 way)[] cloak =
        [("OPTION2", new(0, -0.42f, -0.05f)), ("OPTION3", new(0, -0.4f, -0.03f)), ("OPTION4", new(0, -0.4f, -0.02f))];

    /// <param name="speed">Of the figure, beside the way of the clip.</param>
    public static Clip Hang(Clip clip, Vector3 speed)
    {
        var points = new Vector3[cloak.Length + 1];
        var before = new Vector3[points.Length];
        Hold(0, out var waist, out var chest);
        points[0] = chest.Translation;
        for (int i = 0; i < cloak.Length; i++)
            points[i + 1] = points[i] + Vector3.TransformNormal(cloak[i].way, chest);
        points.CopyTo(before, 0);

        for (float rest = 0; rest < 1.5f; rest += Step)
            Swing(0);
        int rounds = clip.Loops ? Rounds : 1, steps = (int)(clip.Length / Step), next = 0;
        var keys = new List<ClipKey>[cloak.Length];
        for (int i = 0; i < keys.Length; i++)
            keys[i] = [];
        for (int step = 0; step < steps * rounds; step++)
        {
            float time = step % steps * Step;
            Swing(time);
            if (step >= steps * (rounds - 1) && next * SecondsBetweenKeys <= time)
                Write(next++ * SecondsBetweenKeys);
        }
        if (!clip.Loops)
            Write(clip.Length);
        var tracks = clip.Tracks.Where(static track => !cloak.Any(part => part.bone == track.Bone)).ToList();
        for (int i = 0; i < cloak.Length; i++)
            tracks.Add(new ClipTrack(cloak[i].bone, [.. keys[i]], []));
        return clip with { Tracks = [.. tracks] };

        void Hold(float time, out Matrix4x4 waist, out Matrix4x4 chest)
        {
            waist = chest = Matrix4x4.CreateTranslation(clip.WayAt(time));
            foreach (var (bone, place) in back)
            {
                var track = Array.Find(clip.Tracks, track => track.Bone == bone);
                chest = Matrix4x4.CreateFromQuaternion(Space.Rotation(track is null ? default : clip.At(track.Turns, time)))
                    * Matrix4x4.CreateTranslation(place + (track is null ? default : clip.At(track.Moves, time))) * chest;
                if (bone == "WAIST")
                    waist = chest;
            }
            chest = Matrix4x4.CreateTranslation(shoulders) * chest;
        }

        void Swing(float time)
        {
            Hold(time, out waist, out chest);
            float still = MathF.Exp(-Air * Step);
            for (int i = 1; i < points.Length; i++)
            {
                var moved = (points[i] - before[i]) * still - speed * (1 - still) * Step + new Vector3(0, -Gravity * Step * Step, 0);
                before[i] = points[i];
                points[i] += moved;
            }
            points[0] = chest.Translation;
            for (int round = 0; round < 6; round++)
                for (int i = 1; i < points.Length; i++)
                {
                    // It lies on the back and never passes through, nor through the floor, nor flies up over the head. What stops it
                    // doesn't throw it.
                    var free = points[i];
                    points[i] = Behind(points[i], i == 1 ? chest : waist, i == 1 ? -0.03f : -0.15f - 0.02f * i);
                    points[i].Y = Math.Clamp(points[i].Y, 0.05f,
                        MathF.Max(0.06f, points[i - 1].Y + 0.02f - 0.4f * MathF.Max(0, chest.M22) * cloak[i - 1].way.Length()));
                    before[i] = Vector3.Lerp(before[i] + points[i] - free, points[i], points[i] == free ? 0 : 0.04f);
                    float length = cloak[i - 1].way.Length();
                    var way = points[i] - points[i - 1];
                    way /= MathF.Max(way.Length(), 1e-4f);
                    if (i > 1)
                        way = Unfold(way, Vector3.Normalize(points[i - 1] - points[i - 2]));
                    points[i] = points[i - 1] + way * length;
                }
        }

        void Write(float time)
        {
            var parent = Quaternion.CreateFromRotationMatrix(chest);
            for (int i = 0; i < cloak.Length; i++)
            {
                var way = Vector3.Transform(Vector3.Normalize(points[i + 1] - points[i]), Quaternion.Inverse(parent));
                var turn = Between(Vector3.Normalize(cloak[i].way), way);
                parent *= turn;
                var angles = Space.AnglesOf(turn);
                var last = keys[i].Count > 0 ? keys[i][^1].Value : default;
                keys[i].Add(new ClipKey(time,
                    angles - 360 * new Vector3(MathF.Round((angles.X - last.X) / 360), MathF.Round((angles.Y - last.Y) / 360),
                    MathF.Round((angles.Z - last.Z) / 360))));
            }
        }
    }

    /// <summary>Cloth that goes around somebody doesn't bend sharply: it would gather to a ball over the hips of whoever bows.</summary>
    static Vector3 Unfold(Vector3 way, Vector3 above)
    {
        const float Sharpest = 0.75f; // radians
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(way, above), -1, 1));
        if (angle <= Sharpest)
            return way;
        return Vector3.Transform(above, Quaternion.Slerp(Quaternion.Identity, Between(above, way), Sharpest / angle));
    }

    static Vector3 Behind(Vector3 point, in Matrix4x4 body, float most)
    {
        var ahead = new Vector3(body.M31, body.M32, body.M33);
        float out_ = Vector3.Dot(point - body.Translation, ahead) - most;
        return out_ > 0 ? point - ahead * out_ : point;
    }

    static Quaternion Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + MathF.Max(-0.999f, Vector3.Dot(from, to))));
    }
}
