using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// How a figure of loose pieces comes apart: from a moment of its clip on each bone's piece falls by itself, bounces, and comes to lie on
/// its broadest side. It is reckoned once for a clip and a model, so it can be stopped, slowed and turned back like any clip.
/// </summary>
sealed class Rubble
{
    const float Step = 1f / 60, Gravity = 11, Bounce = 0.3f, Rub = 0.6f, Settle = 0.16f;

    readonly Task<(Quaternion Turn, Vector3 Place)[][]> reckoned;

    public float From { get; }

    /// <summary>It is reckoned beside the frames: the clip has only begun, and is to be whole for a while.</summary>
    /// <param name="how">When it breaks, how fast its pieces are thrown up, and how fast apart; seconds, and metres a second.</param>
    public Rubble(FigureModel model, Clip clip, Vector3 how)
    {
        From = how.X;
        int count = Math.Max(1, (int)MathF.Ceiling((clip.Length - From) / Step) + 1);
        var whole = new (Quaternion, Vector3)[model.Bones.Length];
        for (int i = 0; i < whole.Length; i++)
            whole[i] = model.Whole(clip, i, From);
        reckoned = Task.Run(() => Reckon(model, whole, how, count));
    }

    /// <param name="whole">How its bones stand when it breaks.</param>
    static (Quaternion, Vector3)[][] Reckon(FigureModel model, (Quaternion, Vector3)[] whole, Vector3 how, int count)
    {
        var steps = new (Quaternion, Vector3)[count][];
        var bones = model.Bones;
        var start = new (Quaternion Turn, Vector3 Place)[bones.Length];
        for (int i = 0; i < bones.Length; i++)
            start[i] = Carried(whole[i], bones[i].Parent < 0 ? (Quaternion.Identity, default) : start[bones[i].Parent]);
        var pieces = model.Boxes().Select((box, i) => box is { } known ? new Piece(known, start[i], i, how) : null).ToArray();
        var now = new (Quaternion Turn, Vector3 Place)[bones.Length];
        for (int k = 0; k < steps.Length; k++)
        {
            steps[k] = new (Quaternion, Vector3)[bones.Length];
            for (int i = 0; i < bones.Length; i++)
            {
                var parent = bones[i].Parent < 0 ? (Turn: Quaternion.Identity, Place: default) : now[bones[i].Parent];
                now[i] = pieces[i]?.Next() ?? Carried(whole[i], parent);
                var back = Quaternion.Inverse(parent.Turn);
                steps[k][i] = (back * now[i].Turn, Vector3.Transform(now[i].Place - parent.Place, back));
            }
        }
        return steps;
    }

    public (Quaternion Turn, Vector3 Place) At(int bone, float time)
    {
        var steps = reckoned.Result;
        float at = Math.Clamp((time - From) / Step, 0, steps.Length - 1);
        int i = Math.Min((int)at, Math.Max(0, steps.Length - 2));
        var (a, b) = (steps[i][bone], steps[Math.Min(i + 1, steps.Length - 1)][bone]);
        return (Quaternion.Slerp(a.Turn, b.Turn, at - i), Vector3.Lerp(a.Place, b.Place, at - i));
    }

    static (Quaternion Turn, Vector3 Place) Carried((Quaternion Turn, Vector3 Place) own, (Quaternion Turn, Vector3 Place) parent) =>
        (parent.Turn * own.Turn, parent.Place + Vector3.Transform(own.Place, parent.Turn));

    sealed class Piece
    {
        readonly Vector3 middle, half;
        readonly Quaternion from, lies;
        readonly float fall;
        Vector3 place, speed;
        float time;

        public Piece(Bounds box, (Quaternion Turn, Vector3 Place) start, int number, Vector3 how)
        {
            var dice = new Random(number * 7919 + 5);
            middle = box.Center;
            half = (box.Max - box.Min) / 2;
            from = start.Turn;
            place = start.Place + Vector3.Transform(middle, from);
            float way = MathF.Atan2(place.X, place.Z) + (Draw() - 0.5f) * 1.4f, push = how.Z * (0.4f + Draw());
            speed = new Vector3(MathF.Sin(way) * push, how.Y * (0.2f + Draw()), MathF.Cos(way) * push);
            // Its thinnest side comes to be its height.
            float around = Draw() * 360, over = Draw() < 0.5f ? 90 : -90, thinnest = MathF.Min(half.X, MathF.Min(half.Y, half.Z));
            lies = Space.Rotation(new(0, around, 0)) * (thinnest == half.Z ? Space.Rotation(new(over, 0, 0))
                : thinnest == half.X ? Space.Rotation(new(0, 0, over)) : Quaternion.Identity);
            if (Quaternion.Dot(from, lies) < 0)
                lies = -lies;
            fall = (speed.Y + MathF.Sqrt(speed.Y * speed.Y + 2 * Gravity * MathF.Max(0, place.Y - thinnest))) / Gravity + Settle;

            float Draw() => (float)dice.NextDouble();
        }

        public (Quaternion, Vector3) Next()
        {
            float share = Math.Clamp(time / fall, 0, 1);
            var turn = Quaternion.Slerp(from, lies, share * share * (2 - share));
            if (time > 0)
            {
                speed.Y -= Gravity * Step;
                place += speed * Step;
            }
            time += Step;
            float high = High(Vector3.UnitX * half.X) + High(Vector3.UnitY * half.Y) + High(Vector3.UnitZ * half.Z);
            if (place.Y < high)
            {
                place.Y = high;
                speed = new Vector3(speed.X * Rub, speed.Y < -1 ? -speed.Y * Bounce : 0, speed.Z * Rub);
            }
            return (turn, place - Vector3.Transform(middle, turn));

            float High(Vector3 side) => MathF.Abs(Vector3.Transform(side, turn).Y);
        }
    }
}
