/*
 * Thins a triangle mesh by collapsing edges, cheapest first. Run has Measure gather the planes
 * around each corner and price the edges, then empties the queue: CanDraw tests a step against the
 * mesh as it now is, and Draw carries it out and prices the edges around the kept corner anew.
 * Stale steps stay queued and are told apart by their change counts. Corners never move, only
 * triangles are rewritten, and Rest packs what remains.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Leaves out corners where a surface is flat enough without them. A corner is drawn onto a neighbour, and what is left keeps its
/// normals, shade and bones; the cheapest goes first, as long as the surface stays within a distance.
/// </summary>
sealed class Simplifier
{
    /// <summary>The sum of the squared distances from some planes, for any point.</summary>
    struct Planes
    {
        /// <summary>
        /// The ten distinct entries of a symmetric 4 by 4 matrix. Planes add up entry by entry, so
        /// At costs the same however many were gathered.
        /// </summary>
        double xx, xy, xz, xw, yy, yz, yw, zz, zw, ww;

        public static Planes Of(Vector3 normal, Vector3 point, double weight)
        {
            // With normal (0, 1, 0) at height 2, w is -2 and At gives weight * (y - 2)². This
            // needs a normal of length one.
            double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, point);
            return new()
            {
                xx = weight * x * x,
                xy = weight * x * y,
                xz = weight * x * z,
                xw = weight * x * w,
                yy = weight * y * y,
                yz = weight * y * z,
                yw = weight * y * w,
                zz = weight * z * z,
                zw = weight * z * w,
                ww = weight * w * w,
            };
        }

        public static Planes operator +(in Planes a, in Planes b) => new()
        {
            xx = a.xx + b.xx,
            xy = a.xy + b.xy,
            xz = a.xz + b.xz,
            xw = a.xw + b.xw,
            yy = a.yy + b.yy,
            yz = a.yz + b.yz,
            yw = a.yw + b.yw,
            zz = a.zz + b.zz,
            zw = a.zw + b.zw,
            ww = a.ww + b.ww,
        };

        public readonly double At(Vector3 p) =>
            xx * p.X * p.X + yy * p.Y * p.Y + zz * p.Z * p.Z + ww
            + 2 * (xy * p.X * p.Y + xz * p.X * p.Z + yz * p.Y * p.Z + xw * p.X + yw * p.Y + zw * p.Z);
    }

    /// <summary>Edges that lie open hold their line.</summary>
    const double EdgeWeight = 20;

    readonly Vertex[] vertices;
    readonly int[] triangles;
    readonly FaceLists faces;
    readonly Planes[] planes;
    /// <summary>
    /// Goes up for both corners of a step carried out. Counts only rise, so a step whose stored sum
    /// still matches was planned after the last change to either corner.
    /// </summary>
    readonly int[] changes;
    readonly PriorityQueue<(int from, int to, int changes), double> steps = new();
    readonly double most;

    Simplifier(Vertex[] vertices, int[] triangles, float away)
    {
        this.vertices = vertices;
        // Draw writes into this, so the caller's array is copied; vertices are only read.
        this.triangles = [.. triangles];
        most = (double)away * away;
        faces = new FaceLists(triangles, vertices.Length);
        planes = Spare<Planes>.Take(vertices.Length);
        changes = new int[vertices.Length];
    }

    /// <summary>The faces around each corner, all in one piece of memory: there are hundreds of thousands of corners.</summary>
    sealed class FaceLists : IDisposable
    {
        readonly (int Start, int Count, int Room)[] lists;
        int[] all;
        int end;

        public FaceLists(int[] triangles, int corners)
        {
            lists = new (int, int, int)[corners];
            foreach (int corner in triangles)
                lists[corner].Room++;
            foreach (ref var list in lists.AsSpan())
            {
                list.Room += 3; // of two corners that become one
                list.Start = end;
                end += list.Room;
            }
            all = Spare<int>.Take(end + end / 4);
            for (int i = 0; i < triangles.Length; i++)
                Add(triangles[i], i / 3);
        }

        /// <summary>
        /// A view of the array as it is now; once the list moves, the view goes on showing the old
        /// place.
        /// </summary>
        public ReadOnlySpan<int> this[int corner] => all.AsSpan(lists[corner].Start, lists[corner].Count);

        public void Add(int corner, int face)
        {
            ref var list = ref lists[corner];
            if (list.Count == list.Room)
                Move(ref list);
            all[list.Start + list.Count++] = face;
        }

        /// <summary>To the end, where it has room to grow.</summary>
        void Move(ref (int Start, int Count, int Room) list)
        {
            list.Room = Math.Max(8, list.Room * 2);
            if (end + list.Room > all.Length)
            {
                int[] longer = Spare<int>.Take(all.Length * 2 + list.Room);
                all.AsSpan(0, end).CopyTo(longer);
                all = longer; // somebody may still read the old one
            }
            Array.Copy(all, list.Start, all, end, list.Count);
            list.Start = end;
            end += list.Room;
        }

        public void Remove(int corner, int face)
        {
            ref var list = ref lists[corner];
            var own = all.AsSpan(list.Start, list.Count);
            int at = own.IndexOf(face);
            if (at < 0)
                return;
            own[(at + 1)..].CopyTo(own[at..]);
            list.Count--;
        }

        public void Clear(int corner) => lists[corner].Count = 0;

        public void Dispose() => Spare<int>.Keep(all);
    }

    public static (Vertex[] vertices, int[] triangles) Run(Vertex[] vertices, int[] triangles, float away)
    {
        var work = new Simplifier(vertices, triangles, away);
        work.Measure();
        while (work.steps.TryDequeue(out var step, out _))
            if (work.changes[step.from] + work.changes[step.to] == step.changes && work.CanDraw(step.from, step.to))
                work.Draw(step.from, step.to);
        Spare<Planes>.Keep(work.planes);
        work.faces.Dispose();
        return work.Rest();
    }

    Vector3 Place(int corner) => vertices[corner].Position;

    /// <summary>
    /// The normal, unscaled: its length is twice the area. With moved and to it answers as if that
    /// corner sat elsewhere, changing nothing; the default -1 fits no corner in use.
    /// </summary>
    Vector3 Face(int face, int moved = -1, Vector3 to = default)
    {
        Vector3 a = At(0), b = At(1), c = At(2);
        return Vector3.Cross(b - a, c - a);

        Vector3 At(int i) => triangles[face * 3 + i] is var corner && corner == moved ? to : Place(corner);
    }

    void Measure()
    {
        bool[] isOpen = new bool[triangles.Length];
        for (int face = 0; face < triangles.Length / 3; face++)
        {
            var normal = Face(face);
            // Too small to have a direction; normalizing a zero vector would give NaN and spoil
            // the sums of its corners.
            if (normal.LengthSquared() < 1e-16f)
                continue;
            normal = Vector3.Normalize(normal);
            for (int i = 0; i < 3; i++)
            {
                int a = triangles[face * 3 + i], b = triangles[face * 3 + (i + 1) % 3];
                planes[a] += Planes.Of(normal, Place(a), 1);
                if (Shared(faces[a], faces[b]) > 1)
                    continue;
                isOpen[face * 3 + i] = true;
                // A plane through the open edge, at right angles to the face. Moving along the
                // edge costs nothing, moving 0.1 off it costs 20 * 0.01 = 0.2, so borders hold
                // while corners on a straight stretch may go.
                var side = Planes.Of(Vector3.Normalize(Vector3.Cross(Place(b) - Place(a), normal)), Place(a), EdgeWeight);
                planes[a] += side;
                planes[b] += side;
            }
        }
        for (int i = 0; i < triangles.Length; i++)
            if (triangles[i / 3 * 3 + (i + 1) % 3] is var next && (triangles[i] < next || isOpen[i])) // the face beyond has it, too
                Plan(triangles[i], next);
    }

    /// <summary>Which of the two may go at which price.</summary>
    void Plan(int a, int b)
    {
        var both = planes[a] + planes[b];
        double atA = both.At(Place(a)), atB = both.At(Place(b));
        var (from, to, price) = atB < atA ? (a, b, atB) : (b, a, atA);
        // Light on the surface is worth something too.
        int shade = Math.Abs((int)(vertices[a].Tint & 0xFF) - (int)(vertices[b].Tint & 0xFF));
        // Shares of most, on top of the distance: normals 60 degrees apart add 0.25 and a shade
        // difference of 30 adds 0.2, which leaves 0.55 for the planes.
        price += most * 0.5 * (1 - Vector3.Dot(vertices[a].Normal, vertices[b].Normal)) + most * 0.4 * shade / 60;
        if (price <= most)
            steps.Enqueue((from, to, changes[from] + changes[to]), price);
    }

    bool CanDraw(int from, int to)
    {
        int shared = 0;
        // Faces that remain must keep their normals within about 72 degrees (cosine 0.3); one that
        // would shrink to nothing yields NaN, which fails the comparison as well.
        foreach (int face in faces[from])
            if (Holds(face, to))
                shared++;
            else if (!KeepsItsSide(face))
                return false;
        // One shared face means an open edge, two an inner one. None means the corners are no
        // longer joined; with more, several sheets meet there.
        if (shared is not (1 or 2))
            return false;
        // Each shared face brings one common neighbour, its third corner. A further one means a
        // ring of three edges without a face of its own, and closing it would pinch the surface or
        // lay faces on each other.
        Neighbours(from, some);
        Neighbours(to, others);
        return Shared(CollectionsMarshal.AsSpan(some), CollectionsMarshal.AsSpan(others)) == shared;

        // Else it would turn over, or vanish.
        bool KeepsItsSide(int face) => Vector3.Dot(Vector3.Normalize(Face(face)), Vector3.Normalize(Face(face, from, Place(to)))) > 0.3f;
    }

    bool Holds(int face, int corner) =>
        triangles[face * 3] == corner || triangles[face * 3 + 1] == corner || triangles[face * 3 + 2] == corner;

    /// <summary>
    /// Scratch lists for CanDraw and Draw. Neighbours wipes the list it is given, so it must not be
    /// called on one that is still being read.
    /// </summary>
    readonly List<int> some = [], others = [];

    /// <summary>Each once.</summary>
    void Neighbours(int corner, List<int> found)
    {
        found.Clear();
        foreach (int face in faces[corner])
            for (int i = face * 3; i < face * 3 + 3; i++)
                if (triangles[i] is var other && other != corner && !found.Contains(other))
                    found.Add(other);
    }

    static int Shared(ReadOnlySpan<int> a, ReadOnlySpan<int> b)
    {
        int count = 0;
        foreach (int item in a)
            if (b.Contains(item))
                count++;
        return count;
    }

    void Draw(int from, int to)
    {
        foreach (int face in faces[from])
        {
            if (Holds(face, to))
            {
                // Leaves out from's own list, which the outer loop is reading: removing there
                // would shift entries under it.
                for (int i = 0; i < 3; i++)
                    if (triangles[face * 3 + i] is var corner && corner != from)
                        faces.Remove(corner, face);
                triangles[face * 3] = triangles[face * 3 + 1] = triangles[face * 3 + 2] = -1;
                continue;
            }
            triangles[face * 3 + Array.IndexOf(triangles, from, face * 3, 3) - face * 3] = to;
            faces.Add(to, face);
        }
        faces.Clear(from);
        // The kept corner answers for the planes of both from now on, so many small steps cannot
        // add up to a large drift unnoticed.
        planes[to] += planes[from];
        // Comes before Plan, so that new steps carry the new sum and older ones for either corner
        // fail the test in Run.
        changes[from]++;
        changes[to]++;
        Neighbours(to, some);
        foreach (int other in some)
            Plan(other, to);
    }

    (Vertex[], int[]) Rest()
    {
        // One more than the new index, 0 while unseen: the first corner met gets 1 and is written
        // as 0. Vertices in no remaining face drop out.
        int[] numbers = new int[vertices.Length];
        var left = new List<Vertex>();
        var corners = new List<int>();
        foreach (int corner in triangles)
        {
            if (corner < 0)
                continue;
            if (numbers[corner] == 0)
            {
                left.Add(vertices[corner]);
                numbers[corner] = left.Count;
            }
            corners.Add(numbers[corner] - 1);
        }
        return ([.. left], [.. corners]);
    }
}
