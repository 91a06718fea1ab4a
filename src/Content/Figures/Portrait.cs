/*
 * Draws a posed model in memory, with four samples ("quarters") to a pixel, and hands it out as an
 * image. Paint brings the corners of all meshes onto the picture and goes through the triangles
 * twice: Cover notes in fronts and depths which one is nearest at each quarter, then Shine adds
 * light to colors for those that are seen. The triangle's number in fronts is the only link
 * between the two passes, so both must count alike. After painting, Covered and IsCutAside measure
 * the result, ClearEdges can remove parts of it, and Take makes the image; Dispose comes last.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Paints a figure without a display, in the same light: for its thumbnails, and to look at it while it is made.</summary>
sealed class Portrait(int width, int height) : IDisposable
{
    /// <summary>
    /// Quarters along each side of a pixel; a pixel has Fine * Fine of them, and quarter i lies in
    /// row i / Fine and column i % Fine.
    /// </summary>
    const int Fine = 2;

    readonly int wide = width * Fine, high = height * Fine;
    /// <summary>Of each quarter of a pixel: which triangle is in front, and how far away. 0 is none.</summary>
    readonly int[] fronts = Spare<int>.Take(width * height * Fine * Fine);
    /// <summary>
    /// Holds a meaning only where fronts isn't 0, so clearing a quarter in fronts is enough.
    /// </summary>
    readonly float[] depths = Spare<float>.Take(width * height * Fine * Fine);

    /// <summary>The light of all quarters of a pixel.</summary>
    readonly Vector3[] colors = Spare<Vector3>.Take(width * height);
    /// <summary>
    /// The number of the last triangle gone through. It rises before use, so the first is 1 and 0
    /// stays free for "none"; it runs on over several calls of Paint.
    /// </summary>
    int triangles;

    /// <summary>
    /// Cut to the quarters of this picture, so that Covered divides by the right number even if the
    /// array is longer.
    /// </summary>
    ReadOnlySpan<int> Fronts => fronts.AsSpan(0, wide * high);

    /// <summary>
    /// Gives the arrays back, so nothing here may be used afterwards. An image from Take has its
    /// own copy of the pixels and outlives this.
    /// </summary>
    public void Dispose()
    {
        Spare<int>.Keep(fronts);
        Spare<float>.Keep(depths);
        Spare<Vector3>.Keep(colors);
    }

    /// <summary>Only black where the figure is.</summary>
    public bool IsShape { get; init; }

    /// <summary>The share of the picture where it is.</summary>
    public float Covered => 1 - (float)Fronts.Count(0) / Fronts.Length;

    /// <summary>It goes on beyond the left or the right edge.</summary>
    public bool IsCutAside
    {
        get
        {
            // Looks at the first and last quarter of each row; touching the upper or lower edge
            // doesn't count.
            for (int row = 0; row < high; row++)
                if (fronts[row * wide] != 0 || fronts[(row + 1) * wide - 1] != 0)
                    return true;
            return false;
        }
    }

    /// <param name="At">On the picture, and how far behind it.</param>
    /// <param name="Made">As it was modelled: the stone's grain lies on that.</param>
    readonly record struct Corner(Vector3 At, Vector3 Normal, Vector4 Tint, Vertex Made);

    /// <param name="view">Where the camera looks at, and how high the piece of the world is that it sees there.</param>
    /// <param name="angles">From where it looks: degrees about x and y.</param>
    public void Paint(FigureModel model, Clip? pose, float time, Vector3 view, float size, Vector2 angles, Vector2 shift = default)
    {
        var bones = Pose(model, pose, time);
        var look = Quaternion.Inverse(Space.Rotation(new Vector3(angles, 0)));
        // There is no perspective: after this, x and y only need scaling, and a smaller z is
        // nearer to the viewer.
        var camera = Matrix4x4.CreateTranslation(-view) * Matrix4x4.CreateFromQuaternion(look);
        // Normals are turned into the camera's space too, so this light stays at the viewer's
        // upper left, on the near side, from whatever angle the figure is seen.
        var sun = Vector3.Normalize(new Vector3(-0.55f, 0.75f, -0.6f));
        var surfaces = model.Surfaces.Select(surface => (surface.Mesh, new Look(surface.Material), Place(surface.Mesh))).ToList();
        int first = triangles;
        bool[] seen = [];
        PaintAll(covers: true); // so that no stone is worked out which other stone hides
        if (IsShape)
            return;
        // Indexed by triangle number, hence one longer than the count. Entry 0 stands for empty
        // quarters and is never asked for.
        seen = new bool[triangles + 1];
        foreach (int front in Fronts)
            seen[front] = true;
        // Back to where the first pass began, so that each triangle gets the same number again.
        triangles = first;
        PaintAll(covers: false);

        void PaintAll(bool covers)
        {
            foreach (var (mesh, look, corners) in surfaces)
                for (int i = 0; i < mesh.Triangles.Length; i += 3)
                {
                    var (a, b, c) = (mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
                    // Counts triangles seen from behind as well; skipping them in one pass only
                    // would shift all later numbers.
                    triangles++;
                    if (covers)
                        Cover(corners[a], corners[b], corners[c]);
                    else if (seen[triangles])
                        Shine(corners[a], corners[b], corners[c], look, sun);
                }
        }

        Corner[] Place(Mesh mesh)
        {
            var corners = new Corner[mesh.Vertices.Length];
            for (int i = 0; i < corners.Length; i++)
            {
                ref readonly var vertex = ref mesh.Vertices[i];
                Vector3 at = default, normal = default;
                for (int k = 0; k < 32; k += 8)
                {
                    // Four bones and four weights are packed a byte each, lowest first: weights of
                    // 0x40BF mean 191/255 of the first bone and 64/255 of the second. They should
                    // add up to 255, or the corner is drawn towards the origin.
                    float weight = (vertex.Weights >> k & 0xFF) / 255f;
                    if (weight == 0)
                        continue;
                    var bone = bones[vertex.Bones >> k & 0xFF];
                    at += Vector3.Transform(vertex.Position, bone) * weight;
                    normal += Vector3.TransformNormal(vertex.Normal, bone) * weight;
                }
                at = Vector3.Transform(at, camera);
                // Both axes are scaled by the height, so nothing is stretched in a wide picture.
                // Rows count downwards, so y is turned over: with size 2 and high 200, a point 1
                // above the view's middle lands at 100 - 100 = 0, the upper edge.
                at.X = wide / 2f + shift.X * Fine + at.X / size * high;
                at.Y = high / 2f + shift.Y * Fine - at.Y / size * high;
                var tint = new Vector4(vertex.Tint & 0xFF, vertex.Tint >> 8 & 0xFF, vertex.Tint >> 16 & 0xFF, vertex.Tint >> 24) / 255;
                corners[i] = new Corner(at, Vector3.Normalize(Vector3.TransformNormal(normal, camera)), tint, vertex);
            }
            return corners;
        }
    }

    public static Vector3 HeadOf(FigureModel model, Clip? clip)
    {
        // The model must have a bone of this name; otherwise the index is -1 and the next line
        // throws.
        int head = Array.FindIndex(model.Bones, static bone => bone.Name == "HEAD");
        return Places(model, clip, 0)[head].Translation;
    }

    static Matrix4x4[] Pose(FigureModel model, Clip? clip, float time)
    {
        var modelled = FigureModel.Modelled(model.Bones);
        // First from the modelled position into the bone's own space, then out to where the pose
        // has the bone. In the modelled pose the two cancel out.
        return [.. Places(model, clip, time).Select((place, i) => Space.Inverse(modelled[i]) * place)];
    }

    static Matrix4x4[] Places(FigureModel model, Clip? clip, float time)
    {
        var places = new Matrix4x4[model.Bones.Length];
        for (int i = 0; i < places.Length; i++)
        {
            var bone = model.Bones[i];
            var (turn, place) = model.At(clip, i, time);
            places[i] = Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(place);
            // The parent's place must be final already, so parents have to stand before their
            // children in Bones.
            if (bone.Parent >= 0)
                places[i] *= places[bone.Parent];
        }
        return places;
    }

    /// <summary>Where on the picture a triangle lies: in quarters of pixels, both ends belong to it.</summary>
    (int FromX, int ToX, int FromY, int ToY) Around(in Corner a, in Corner b, in Corner c)
    {
        var min = Vector3.Min(a.At, Vector3.Min(b.At, c.At));
        var max = Vector3.Max(a.At, Vector3.Max(b.At, c.At));
        // Cut to the picture. A triangle wholly outside ends up with no quarters to visit or with
        // ones that fail the later tests.
        return (Math.Max(0, (int)min.X), Math.Min(wide - 1, (int)max.X + 1), Math.Max(0, (int)min.Y), Math.Min(high - 1, (int)max.Y + 1));
    }

    /// <summary>How much each corner of a triangle has of a place, which changes evenly over the picture.</summary>
    readonly struct Shares(in Corner a, in Corner b, in Corner c, float area)
    {
        /// <summary>
        /// Half a quarter is taken off here so that At measures from the middle of a quarter, not
        /// from its corner.
        /// </summary>
        readonly Vector2 from = new(a.At.X - 0.5f, a.At.Y - 0.5f);
        readonly Vector2 first = new Vector2(b.At.Y - c.At.Y, c.At.X - b.At.X) / area,
            second = new Vector2(c.At.Y - a.At.Y, a.At.X - c.At.X) / area;

        public Vector3 At(int x, int y)
        {
            var way = new Vector2(x, y) - from;
            // With corners (0,0), (4,0), (0,4) the area is 16, and At(1, 1) stands for (1.5, 1.5):
            // u = 1 - 0.75 = 0.25, v = 0.375, and the third share is the remaining 0.375. A
            // negative share means the place is outside.
            float u = 1 + Vector2.Dot(way, first), v = Vector2.Dot(way, second);
            return new Vector3(u, v, 1 - u - v);
        }

        /// <summary>From one place to the next on its right.</summary>
        public Vector3 Step => new(first.X, second.X, -first.X - second.X);
    }

    /// <summary>
    /// Twice the area, with a sign: above 0 if the triangle faces the viewer. Shares divides by
    /// this doubled value.
    /// </summary>
    static float Area(in Corner a, in Corner b, in Corner c) =>
        (b.At.X - a.At.X) * (c.At.Y - a.At.Y) - (b.At.Y - a.At.Y) * (c.At.X - a.At.X);

    /// <summary>Finds out where it is in front.</summary>
    void Cover(in Corner a, in Corner b, in Corner c)
    {
        float area = Area(a, b, c);
        // This also keeps out triangles without area, by which Shares would divide. Shine needs no
        // such test, as it gets only triangles that have passed here.
        if (area <= 0) // seen from behind
            return;
        var (fromX, toX, fromY, toY) = Around(a, b, c);
        var shares = new Shares(a, b, c, area);
        var step = shares.Step;
        var behind = new Vector3(a.At.Z, b.At.Z, c.At.Z);
        for (int y = fromY; y <= toY; y++)
        {
            var share = shares.At(fromX, y);
            for (int x = fromX; x <= toX; x++, share += step)
            {
                // The small tolerance makes up for rounding as the steps add up, so no gaps open
                // between neighbouring triangles.
                if (share.X < -0.001f || share.Y < -0.001f || share.Z < -0.001f)
                    continue;
                float depth = Vector3.Dot(behind, share);
                int quarter = y * wide + x;
                // At equal depth the triangle that came first stays.
                if (fronts[quarter] == 0 || depth < depths[quarter])
                {
                    fronts[quarter] = triangles;
                    depths[quarter] = depth;
                }
            }
        }
    }

    /// <summary>Its colour is worked out once for each pixel, not for each quarter.</summary>
    void Shine(in Corner a, in Corner b, in Corner c, in Look look, Vector3 sun)
    {
        var shares = new Shares(a, b, c, Area(a, b, c));
        var (fromX, toX, fromY, toY) = Around(a, b, c);
        for (int y = fromY / Fine; y <= toY / Fine; y++)
            for (int x = fromX / Fine; x <= toX / Fine; x++)
            {
                int first = -1, count = 0;
                // Runs backwards so that first ends as the lowest quarter this triangle holds. The
                // shares are taken there, at a place that is surely the triangle's own, even if
                // the pixel's other quarters aren't.
                for (int i = Fine * Fine - 1; i >= 0; i--)
                    if (fronts[(y * Fine + i / Fine) * wide + x * Fine + i % Fine] == triangles)
                    {
                        first = i;
                        count++;
                    }
                if (count == 0)
                    continue;
                var share = shares.At(x * Fine + first % Fine, y * Fine + first / Fine);
                float u = share.X, v = share.Y, w = share.Z;
                var normal = Vector3.Normalize(a.Normal * u + b.Normal * v + c.Normal * w);
                var tint = a.Tint * u + b.Tint * v + c.Tint * w;
                var stone = a.Made.Position * u + b.Made.Position * v + c.Made.Position * w;
                var side = a.Made.Normal * u + b.Made.Normal * v + c.Made.Normal * w;
                float cracked = a.Made.Uv.X * u + b.Made.Uv.X * v + c.Made.Uv.X * w;
                var grain = GrainAt(stone * look.Grain.X, side) * new Vector4(1, cracked, cracked, 1);
                // Limited to 1 before it is weighted, so the sum over a pixel never exceeds its
                // count of covered quarters. Take relies on that.
                colors[y * width + x] += Vector3.Min(Shade(normal, tint, grain, look, sun), Vector3.One) * count;
            }
    }

    static Vector4 GrainAt(Vector3 stone, Vector3 normal)
    {
        // The pattern is laid on from three sides and mixed by the fourth power of the normal, so
        // the side it faces most prevails: (0.8, 0.6, 0) gives 0.76 and 0.24. The division makes
        // the shares add up to 1.
        var side = normal * normal;
        side *= side;
        side /= side.X + side.Y + side.Z;
        return StonePattern.ColorAt(new(stone.Z, stone.Y)) * side.X + StonePattern.ColorAt(new(stone.X, stone.Z)) * side.Y
            + StonePattern.ColorAt(new(stone.X, stone.Y)) * side.Z;
    }

    /// <summary>What a stone's material says, read once for all pixels.</summary>
    readonly struct Look(Material material)
    {
        public readonly Vector3 Color = Rgb(material.Color), Shade = Rgb(material.GetColor("_ShadeColor")),
            Rim = Rgb(material.GetColor("_RimColor"));
        public readonly Vector4 Gloss = material.GetVector("_Gloss"), Hollow = material.GetVector("_HollowColor"),
            Grain = material.GetVector("_Grain"), Glow = new(Rgb(material.GetColor("_GlowColor")), material.GetColor("_GlowColor").A);
    }

    /// <summary>As the statues' shader does.</summary>
    static Vector3 Shade(Vector3 normal, Vector4 tint, Vector4 grain, in Look look, Vector3 sun)
    {
        Vector3 ambient = new(0.285f, 0.31f, 0.395f), sunlight = new(0.95f, 0.91f, 0.85f);
        Vector4 gloss = look.Gloss, hollow = look.Hollow;
        float open = tint.W;
        var color = look.Color * tint.AsVector3() * (1 + (grain.X - 0.5f) * look.Grain.Y);
        // The limits are in falling order, so this grows as the tint darkens: nothing from 0.8 up,
        // the full hollow colour from 0.45 down.
        color = Vector3.Lerp(color, hollow.AsVector3() * tint.X, hollow.W * Smooth(0.8f, 0.45f, tint.X));
        // Begins below 0, so light reaches a little round the side turned away from the sun.
        float lit = Smooth(-0.2f, 0.95f, Vector3.Dot(normal, sun)) * open;
        var sky = ambient * (0.75f + 0.55f * normal.Y) * (0.35f + 0.65f * open);
        var result = color * (look.Shade * sky * 1.25f + sunlight * (lit * 1.02f * (1 - 0.45f * gloss.Z)));
        // Strongest where the surface is half lit, and gone in full light and full shade.
        result += color * look.Rim * (lit * (1 - lit) * 0.22f);
        // The view runs along +z everywhere, so the normal alone decides what is mirrored.
        var mirror = Vector3.Reflect(Vector3.UnitZ, normal);
        float edge = MathF.Pow(1 - MathF.Max(-normal.Z, 0), 3) * (1 - 0.85f * MathF.Max(normal.Y, 0));
        var hall = MirroredHall.ColorAt(new Vector2(mirror.X, mirror.Y) * 0.98f, gloss.Y);
        result += color * ambient * (MathF.Max(-normal.Z, 0) * (1 - lit) * 0.4f);
        result += hall * Vector3.Lerp(Vector3.One, color * 1.45f, gloss.Z) * ((gloss.X + edge * gloss.W) * (0.3f + 0.7f * open));
        // Such a material shows an even glow; all the light worked out above is dropped.
        if (look.Grain.Z > 0)
            return look.Glow.AsVector3() * 1.2f + new Vector3(0.12f);
        // Softens what is too bright and leaves values up to 0.75 alone: 1.25 becomes 1.25 / 1.3,
        // about 0.96.
        result /= Vector3.One + Vector3.Max(result - new Vector3(0.75f), Vector3.Zero) * 0.6f;

        var glow = look.Glow.AsVector3();
        float halo = grain.Z * grain.Z * look.Glow.W;
        // Darkens the stone around a crack before the glow is added, so that the glow stands out.
        // Without cracks grain.Y and grain.Z are 0 and the stone stays as it is.
        result *= 1 - 0.75f * Smooth(0.3f, 0.8f, halo);
        result += glow * glow * (halo * 0.3f);
        return Vector3.Lerp(result, glow * 1.1f + new Vector3(0.3f), Smooth(0.3f, 0.9f, grain.Y * look.Glow.W));
    }

    static Vector3 Rgb(Color color) => new(color.R, color.G, color.B);

    static float Smooth(float from, float to, float value)
    {
        // from may be the greater one, which turns the curve round, but the two must differ.
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>Takes away what only peeks in from above or from the side, such as a piece of something held: nobody could tell what
    /// it is.</summary>
    public void ClearEdges()
    {
        var seen = new bool[wide * high];
        var part = new List<int>();
        for (int start = 0; start < seen.Length; start++)
        {
            if (fronts[start] == 0 || seen[start])
                continue;
            part.Clear();
            part.Add(start);
            seen[start] = true;
            var (isAtEdge, stands) = (false, false);
            // The list grows while it is gone through: Spread appends neighbours until the whole
            // connected part is in it.
            for (int i = 0; i < part.Count; i++)
            {
                int x = part[i] % wide, y = part[i] / wide;
                stands |= y == high - 1;
                isAtEdge |= x == 0 || y == 0 || x == wide - 1;
                Spread(x - 1, y);
                Spread(x + 1, y);
                Spread(x, y - 1);
                Spread(x, y + 1);
            }
            // What reaches the lower edge is kept, as a bust is that the picture cuts off below;
            // so is what touches no edge.
            if (stands || !isAtEdge)
                continue;
            foreach (int at in part)
            {
                fronts[at] = 0;
                colors[at / wide / Fine * width + at % wide / Fine] = default;
            }
        }

        void Spread(int x, int y)
        {
            int at = y * wide + x;
            // The bounds come before the arrays are read: x = -1 would otherwise give a quarter at
            // the end of the row above.
            if (x < 0 || y < 0 || x >= wide || y >= high || fronts[at] == 0 || seen[at])
                return;
            // Marked when it is added, not when it is visited, so no quarter gets into the list
            // twice.
            seen[at] = true;
            part.Add(at);
        }
    }

    /// <summary>What has been painted, with soft edges on nothing.</summary>
    public SKImage Take()
    {
        byte[] pixels = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                int covered = 0, pixel = y * width + x;
                for (int i = 0; i < Fine * Fine; i++)
                    covered += fronts[(y * Fine + i / Fine) * wide + x * Fine + i % Fine] == 0 ? 0 : 1;
                // The sum is divided by all four quarters, covered or not, which multiplies the
                // colour by its coverage as Premul demands. A white pixel with one quarter covered
                // gets 63 in each colour and 63 in alpha.
                var color = colors[pixel] * (255f / (Fine * Fine));
                pixels[pixel * 4] = (byte)color.X;
                pixels[pixel * 4 + 1] = (byte)color.Y;
                pixels[pixel * 4 + 2] = (byte)color.Z;
                pixels[pixel * 4 + 3] = (byte)(covered * 255 / (Fine * Fine));
            }
        // Pinned so that the array can't move while Skia reads from its address. The image copies
        // the pixels, so the pin can go right afterwards.
        var memory = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            return SKImage.FromPixelCopy(info, memory.AddrOfPinnedObject());
        }
        finally
        {
            memory.Free();
        }
    }
}
