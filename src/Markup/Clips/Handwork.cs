using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Bends arms so that hands go where they should, however the body turns, and weapons point where they should.
/// <c>handR="rest, 0.1 1.3 0.9 @0.2, rest"</c> leads a hand, in metres as the figure sees them (right, up, ahead);
/// <c>aimR="rest, 0 0 1 @0.2, rest"</c> is the way that its weapon points. <c>rest</c> is where the pose has them, by its own
/// <c>handR</c> and <c>aimR</c> or by the turns of its bones. <c>gripL="0 0 0.4"</c> lays the left hand on the right one's weapon, so far
/// from its grip.
/// </summary>
static class Handwork
{
    public const string Rest = "rest";

    public static readonly string[] Words = ["handR", "handL", "aimR", "aimL", "gripL"];

    /// <summary>Arms as the common skeleton has them; the hand is part of the lower one.</summary>
    const float Upper = 0.28f, Lower = 0.35f;

    const float SecondsBetweenKeys = 1f / 48;

    /// <summary>What a wrist does of a weapon's turn; the rest it turns in the fist.</summary>
    const float WristShare = 0.45f;

    static readonly Vector3 shoulderOfRight = new(0.175f, 0.155f, -0.01f), elbowOfRight = new(0.6f, -0.75f, -0.3f);
    static readonly Vector3 grip = new(0, -0.102f, 0);
    static readonly (string Bone, Vector3 Place)[] back =
        [("WAIST", new(0, 0.97f, 0)), ("SPINE1", new(0, 0.11f, 0)), ("SPINE2", new(0, 0.16f, 0))];

    /// <param name="clip">With all that moves the body.</param>
    /// <param name="pose">What its pose says of each bone.</param>
    /// <param name="keys">Of an attribute, <c>rest</c> as not a number; null if it isn't there.</param>
    public static Clip Solve(Clip clip, IReadOnlyDictionary<string, Vector3> pose, Func<string, ClipKey[]?> keys)
    {
        var still = clip with { Tracks = [.. pose.Keys.Select(static name => name.Split('.')[0]).Distinct().Select(StillTrack)], Way = [] };
        var right = new Arm('R', clip, still, pose, keys);
        var left = new Arm('L', clip, still, pose, keys);
        var held = Fill(keys("gripL"), pose.GetValueOrDefault("gripL"));
        int count = Math.Max(1, (int)MathF.Ceiling(clip.Length / SecondsBetweenKeys));
        for (int i = 0; i < count + (clip.Loops ? 0 : 1); i++)
        {
            float time = clip.Length * i / count;
            var weapon = right.Bend(time, null);
            left.Bend(time, held is null ? null : weapon with { Translation = Vector3.Transform(clip.At(held, time), weapon) });
        }
        var tracks = clip.Tracks.ToDictionary(static track => track.Bone);
        foreach (var (bone, turns) in right.Keys.Concat(left.Keys))
            if (turns.Count > 0)
                tracks[bone] = new ClipTrack(bone, [.. turns], tracks.GetValueOrDefault(bone)?.Moves ?? []);
        return clip with { Tracks = [.. tracks.Values] };

        ClipTrack StillTrack(string bone) =>
            new(bone, [new(0, pose.GetValueOrDefault(bone))], [new(0, pose.GetValueOrDefault(bone + ".at"))]);
    }

    static ClipKey[]? Fill(ClipKey[]? keys, Vector3 rest) =>
        keys is null ? null : Array.ConvertAll(keys, key => float.IsNaN(key.Value.X) ? key with { Value = rest } : key);

    /// <summary>One arm from the shoulder to what its hand holds.</summary>
    sealed class Arm
    {
        readonly Clip clip;
        readonly ClipKey[]? hand, aim;
        readonly string[] bones;
        readonly float side;
        readonly Vector3 restWay, restEdge;
        Vector3 edge;

        public Arm(char side, Clip clip, Clip still, IReadOnlyDictionary<string, Vector3> pose, Func<string, ClipKey[]?> keys)
        {
            this.clip = clip;
            this.side = side == 'R' ? 1 : -1;
            bones = [$"SHOULDER_{side}", $"ELBOW_{side}", $"WRIST_{side}", side == 'R' ? "OPTION0" : "OPTION1"];
            Keys = bones.ToDictionary(static bone => bone, static _ => new List<ClipKey>());
            var rest = Follow(still, 0, bones.Length);
            hand = Fill(keys("hand" + side), pose.GetValueOrDefault("hand" + side, rest.Translation));
            restWay = Vector3.Normalize(pose.GetValueOrDefault("aim" + side, Vector3.TransformNormal(Vector3.UnitZ, rest)));
            edge = restEdge = Across(Vector3.TransformNormal(Vector3.UnitX, rest), restWay);
            aim = Fill(keys("aim" + side), restWay);
        }

        public Dictionary<string, List<ClipKey>> Keys { get; }

        /// <returns>Where its weapon is.</returns>
        /// <param name="held">What the hand holds on to, if that isn't its own.</param>
        public Matrix4x4 Bend(float time, Matrix4x4? held)
        {
            if (hand is not null || held is not null)
                Reach(time, held?.Translation ?? clip.At(hand!, time));
            if (aim is not null)
                Point(time, Way(time));
            else if (held is { } weapon)
                Hold(time, Vector3.TransformNormal(Vector3.UnitZ, weapon));
            return Frame(time, bones.Length);
        }

        void Reach(float time, Vector3 target)
        {
            var chest = Frame(time, 0);
            var way = Vector3.Transform(target, Space.Inverse(chest)) - shoulderOfRight * new Vector3(side, 1, 1);
            float length = Math.Clamp(way.Length(), 0.14f, Upper + Lower - 0.004f);
            var along = Vector3.Normalize(way);
            var elbow = elbowOfRight * new Vector3(side, 1, 1);
            elbow = Vector3.Normalize(elbow - along * Vector3.Dot(elbow, along));
            float bend = MathF.PI - Corner(Upper, Lower, length), lead = Corner(Upper, length, Lower);
            var upper = along * MathF.Cos(lead) + elbow * MathF.Sin(lead);
            var ahead = along * MathF.Sin(lead) - elbow * MathF.Cos(lead);
            Add(0, time, Turn(Vector3.Cross(-upper, ahead), -upper, ahead));
            Add(1, time, Space.Rotation(new Vector3(-bend * 180 / MathF.PI, 0, 0)));
        }

        /// <summary>Between two sides of a triangle, opposite the third.</summary>
        static float Corner(float one, float other, float opposite) =>
            MathF.Acos(Math.Clamp((one * one + other * other - opposite * opposite) / (2 * one * other), -1, 1));

        Vector3 Way(float time) => Vector3.Normalize(clip.At(aim!, time));

        /// <summary>The wrist turns a part of the way; an edge goes the way that it cuts.</summary>
        void Point(float time, Vector3 way)
        {
            Hold(time, way);
            var cut = Way(time + SecondsBetweenKeys) - Way(time - SecondsBetweenKeys);
            if (Vector3.Dot(cut, edge) < 0)
                cut = -cut;
            float nearRest = Math.Clamp((Vector3.Dot(way, restWay) - 0.9f) * 10, 0, 1);
            edge = Across(Vector3.Lerp(edge + cut * 2, restEdge, nearRest * nearRest * 0.4f), way);
            var wrist = Quaternion.CreateFromRotationMatrix(Frame(time, 3));
            Add(3, time, Quaternion.Inverse(wrist) * Turn(edge, Vector3.Cross(way, edge), way));
        }

        void Hold(float time, Vector3 way)
        {
            var arm = Quaternion.CreateFromRotationMatrix(Frame(time, 2));
            var seen = Vector3.Transform(way, Quaternion.Inverse(arm));
            if (aim is null && seen.Z < 0) // a shaft has two ends
                seen = -seen;
            var all = new Quaternion(Vector3.Cross(Vector3.UnitZ, seen), 1 + MathF.Max(-0.98f, seen.Z));
            Add(2, time, Quaternion.Slerp(Quaternion.Identity, Quaternion.Normalize(all), aim is null ? 1 : WristShare));
        }

        static Vector3 Across(Vector3 wanted, Vector3 way)
        {
            var across = wanted - way * Vector3.Dot(wanted, way);
            return Vector3.Normalize(across.Length() > 0.05f ? across : Vector3.Cross(way, new Vector3(0.3f, 0.8f, 0.5f)));
        }

        static Quaternion Turn(Vector3 x, Vector3 y, Vector3 z) =>
            Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));

        void Add(int bone, float time, Quaternion turn)
        {
            var keys = Keys[bones[bone]];
            var angles = Space.AnglesOf(turn);
            var before = keys.Count > 0 ? keys[^1].Value : default;
            // The same turn can be said in two ways: the one that is nearer to the key before, or the arm would whirl between them.
            Vector3 one = Near(angles, before), other = Near(new Vector3(180 - angles.X, angles.Y + 180, angles.Z + 180), before);
            keys.Add(new ClipKey(time, Vector3.Distance(one, before) <= Vector3.Distance(other, before) ? one : other));
        }

        static Vector3 Near(Vector3 angles, Vector3 before) => angles - 360 * new Vector3(MathF.Round((angles.X - before.X) / 360),
            MathF.Round((angles.Y - before.Y) / 360), MathF.Round((angles.Z - before.Z) / 360));

        /// <summary>The chest, and so many bones of the arm after it, as they are so far.</summary>
        Matrix4x4 Frame(float time, int joints) => Follow(clip, time, joints);

        Matrix4x4 Follow(Clip from, float time, int joints)
        {
            var frame = Matrix4x4.Identity;
            foreach (var (bone, place) in back)
                frame = Step(from, time, bone, place) * frame;
            for (int i = 0; i < joints; i++)
                frame = Step(from, time, bones[i], i switch
                {
                    0 => shoulderOfRight * new Vector3(side, 1, 1),
                    1 => new Vector3(0, -Upper, 0),
                    2 => new Vector3(0, -Lower - grip.Y, 0),
                    _ => grip,
                }) * frame;
            return frame;
        }

        Matrix4x4 Step(Clip from, float time, string bone, Vector3 place)
        {
            var track = Array.Find(from.Tracks, track => track.Bone == bone);
            var turn = track is null ? default : from.At(track.Turns, time);
            if (from == clip && Keys.GetValueOrDefault(bone) is [.., var solved] && solved.Time == time)
                turn = solved.Value;
            return Matrix4x4.CreateFromQuaternion(Space.Rotation(turn))
                * Matrix4x4.CreateTranslation(place + (track is null ? default : from.At(track.Moves, time)));
        }
    }
}
