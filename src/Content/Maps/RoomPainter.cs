/*
 * Paints the solids and openings of a map into one picture and builds the mesh that shows it.
 * Paint splits the solids into faces, Pack gives each a rectangle in the picture, and Fill colours
 * these in parallel with stone times light. Window glass and the dial take rows kept free at the
 * bottom. Only then are vertices written, as their picture coordinates need the rectangles and the
 * final height. The measurements in open are shared between painters by face number, so painters
 * that share them must get the same solids in the same order.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>
/// Paints a map with its light: each face of each solid gets a piece of one picture, and there its stone in the light that falls on it. So
/// the whole map is one mesh that is drawn at once, whatever shines in it.
/// </summary>
/// <param name="open">How open it is on each face of a map, for all its times of day. Whoever paints first measures it.</param>
sealed class RoomPainter(MapLight light, IReadOnlyList<Opening> openings, Vector3 pane, ConcurrentDictionary<int, Lazy<float[]>> open)
{
    /// <summary>
    /// Width of the picture in pixels. It also limits a face's rectangle, and the byte positions in
    /// all painting methods are counted with it.
    /// </summary>
    const int Wide = 2048;

    /// <summary>So many pixels a metre, and one measured light for so many of them.</summary>
    const float FloorDensity = 30, Density = 18, PaintingDensity = 84, FineDensity = 44;
    const int Coarse = 5;

    /// <summary>
    /// Corner, Right and Up are in the world, and the two edges have their full length, so Corner +
    /// Right + Up is the opposite corner. The picture's rectangle is filled in later by Pack.
    /// </summary>
    sealed record Face(Solid Solid, Vector3 Corner, Vector3 Right, Vector3 Up, Vector3 Normal)
    {
        /// <summary>
        /// X and Y are the upper left pixel of the rectangle, while Corner belongs to its lower
        /// left.
        /// </summary>
        public int X, Y, Width, Height;
        public Vector2 Shift; // so that neighbours don't begin with the same stone
        public int Sides = 4; // more for a lid: the corners of its picture aren't seen
    }

    public (Mesh Mesh, byte[] Picture) Paint(string name, IReadOnlyList<Solid> solids)
    {
        // A face's position in this list is its number in open. Pack sorts a copy, so the order
        // here stays.
        var faces = solids.SelectMany(FacesOf).ToList();
        int high = Pack(faces);
        var pixels = new byte[Wide * high * 4];
        // No lock is needed: the rectangles don't overlap, and a face writes only into its own.
        Parallel.ForEach(faces, (face, _, number) => Fill(face, (int)number, pixels));
        PaintPanes(pixels, high);
        // From the bottom up come 160 rows of window glass, then 640 of dial. In a picture 2000
        // high the dial begins at row 1200 and the glass at 1840.
        if (dial is not null)
            PaintDial(dial, pixels, high - PaneHigh - DialSize);

        var vertices = new List<Vertex>();
        var triangles = new List<int>();
        foreach (var face in faces)
        {
            // Half a pixel inwards, the coordinates meet the centres of the outer pixels, so
            // smoothing between pixels doesn't draw in the neighbouring face. Rows count
            // downwards, so the lower edge is the larger y.
            var low = new Vector2(face.X + 0.5f, face.Y + face.Height - 0.5f);
            var upper = new Vector2(face.X + face.Width - 0.5f, face.Y + 0.5f);
            if (face.Sides > 4)
                Lid(face, low, upper);
            else
                Quad(face.Corner, face.Right, face.Up, face.Normal, low, upper, IsOutermost(face, solids) ? Stays : uint.MaxValue);
        }
        foreach (var opening in openings)
        {
            if (opening.Dial is not null)
                Disc(opening);
            else
                Pane(opening);
        }
        using var image = SKImage.FromPixelCopy(new SKImageInfo(Wide, high, SKColorType.Rgba8888, SKAlphaType.Opaque), pixels);
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, 92);
        return (new Mesh(name, [.. vertices], [.. triangles]), data.ToArray());

        // A fan of triangles around the middle. An opening's At is its foot, so the middle lies
        // one radius higher, and 0.015 along the normal keeps the disc from flickering against the
        // wall behind it.
        void Disc(Opening opening)
        {
            int first = vertices.Count;
            float radius = opening.Size.X / 2;
            var middle = opening.At + opening.Normal * 0.015f + new Vector3(0, radius, 0);
            var picture = new Vector2(DialSize / 2f, high - PaneHigh - DialSize / 2f);
            Add(0, 0);
            for (int i = 0; i < DialSides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / DialSides);
                Add(sin, cos);
                triangles.AddRange([first, first + 1 + (i + 1) % DialSides, first + 1 + i]);
            }

            // Up is negated for the picture, whose rows run downwards. One pixel less than the
            // radius keeps the rim inside the dial's square.
            void Add(float right, float up) => vertices.Add(new Vertex(middle + (opening.Right * right + Vector3.UnitY * up) * radius,
                opening.Normal, (picture + new Vector2(right, -up) * (DialSize / 2f - 1)) / new Vector2(Wide, high)));
        }

        // A fan too, around a point at half height. The windows share one picture, stretched to
        // the size of each.
        void Pane(Opening opening)
        {
            int first = vertices.Count;
            var foot = opening.At + opening.Normal * 0.015f;
            Add(0, 0.5f);
            for (int i = 0; i <= PaneSides; i++)
            {
                // The angle goes from -90 to 90 degrees in 12 steps: the first point is (-1, 0.8),
                // the seventh the top at (0, 1), the last (1, 0.8). The two corners at the foot
                // then close the outline.
                var (sin, cos) = MathF.SinCos((i - PaneSides / 2f) * MathF.PI / PaneSides);
                Add(sin, PaneStraight + (1 - PaneStraight) * cos);
            }
            Add(1, 0);
            Add(-1, 0);
            // The middle isn't a corner. That leaves 13 points of the arch and 2 of the foot, 15
            // in all, and the remainder below joins the last to the first.
            int corners = vertices.Count - first - 1;
            for (int i = 0; i < corners; i++)
                triangles.AddRange([first, first + 1 + (i + 1) % corners, first + 1 + i]);

            void Add(float right, float up)
            {
                var place = foot + opening.Right * (right * opening.Size.X / 2) + Vector3.UnitY * (up * opening.Size.Y);
                var picture = new Vector2((right + 1) / 2 * (PaneWide - 1) + 0.5f, high - 0.5f - up * (PaneHigh - 1));
                vertices.Add(new Vertex(place, opening.Normal, picture / new Vector2(Wide, high)));
            }
        }

        // The face is a square, but only the polygon inscribed in it is drawn, which is why the
        // corners of its picture are never seen.
        void Lid(Face face, Vector2 low, Vector2 upper)
        {
            int first = vertices.Count;
            Add(0.5f, 0.5f);
            bool isClockwise = Vector3.Dot(Vector3.Cross(face.Up, face.Right), face.Normal) > 0;
            for (int i = 0; i < face.Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / face.Sides);
                Add(0.5f + sin / 2, 0.5f + cos / 2);
                int here = first + 1 + i, next = first + 1 + (i + 1) % face.Sides;
                triangles.AddRange(isClockwise ? [first, here, next] : [first, next, here]);
            }

            void Add(float right, float up) => vertices.Add(new Vertex(face.Corner + face.Right * right + face.Up * up, face.Normal,
                (low + (upper - low) * new Vector2(right, up)) / new Vector2(Wide, high)));
        }

        void Quad(Vector3 corner, Vector3 right, Vector3 up, Vector3 normal, Vector2 low, Vector2 high_, uint tint = uint.MaxValue)
        {
            int first = vertices.Count;
            var size = new Vector2(Wide, high);
            vertices.Add(new Vertex(corner, normal, low / size) { Tint = tint });
            vertices.Add(new Vertex(corner + up, normal, new Vector2(low.X, high_.Y) / size) { Tint = tint });
            vertices.Add(new Vertex(corner + up + right, normal, high_ / size) { Tint = tint });
            vertices.Add(new Vertex(corner + right, normal, new Vector2(high_.X, low.Y) / size) { Tint = tint });
            // Right and Up don't turn the same way for all faces: a box's side gives a positive
            // value here, a column's side a negative one. The order of the corners follows, so
            // that triangles face along the normal either way.
            bool isClockwise = Vector3.Dot(Vector3.Cross(up, right), normal) > 0;
            triangles.AddRange(isClockwise ? [first, first + 1, first + 2, first, first + 2, first + 3]
                : [first, first + 2, first + 1, first, first + 3, first + 2]);
        }
    }

    /// <summary>A tint that nobody sees: the shader lets all else give way to what it hides.</summary>
    const uint Stays = Scenery.Stays << 24 | 0xFFFFFF;

    /// <summary>A wall around the room, or what hangs on it: a hole in it would only show the night.</summary>
    static bool IsOutermost(Face face, IReadOnlyList<Solid> solids)
    {
        const float Thick = 1;
        // Upright faces only, and only if no solid's At lies a metre or more behind them. A wall's
        // own At is behind its face too, so a wall 0.4 thick passes at 0.2, but one 3 thick fails
        // at 1.5.
        return face.Normal.Y == 0 && solids.All(solid => Vector3.Dot(solid.At - face.Corner, face.Normal) > -Thick);
    }

    /// <summary>
    /// The first three are pixels. Pack reserves these rows, PaintPanes and PaintDial fill them,
    /// and the mesh reads them, each counting from the picture's bottom, so a change of order must
    /// be made in all of them.
    /// </summary>
    const int PaneWide = 64, PaneHigh = 160, DialSize = 640, DialSides = 48, PaneSides = 12, Segments = 14;

    /// <summary>By so much foot and head of a column are wider than its shaft.</summary>
    const float Widening = 1.28f;

    /// <summary>A map has one at most.</summary>
    readonly Dial? dial = openings.Select(static opening => opening.Dial).FirstOrDefault(static dial => dial is not null);

    /// <summary>The faces that can be seen from inside: undersides of what hangs above them, upper sides of what is lower.</summary>
    static IEnumerable<Face> FacesOf(Solid solid)
    {
        // Faces are laid out around the middle of the solid's foot, with y from 0 to its height,
        // and Make brings them into the world.
        var (size, world) = (solid.Size, solid.World);
        if (solid.IsRound)
        {
            // Foot and head take a tenth of the height each, but at most 0.35: a column 2 high has
            // 0.2, one 5 high has 0.35.
            float r = size.X / 2, foot = MathF.Min(0.35f, size.Y * 0.1f);
            bool isDisc = size.Y < 0.05f; // its rim is thinner than a pixel: broken lines on the ground
            // Three rings of flat strips: wide foot, shaft, wide head. A disc gets none of them.
            foreach (var (low, high, radius) in isDisc ? [] : new[] { (0, foot, r * Widening), (foot, size.Y - foot, r),
                (size.Y - foot, size.Y, r * Widening) })
                for (int i = 0; i < Segments; i++)
                {
                    Vector3 a = Round(i, radius, low), b = Round(i + 1, radius, low);
                    yield return Make(a, b - a, new Vector3(0, high - low, 0), Vector3.Normalize(Round(i + 0.5f, 1, 0)));
                }
            if (isDisc)
            {
                yield return Lid(r, size.Y, Vector3.UnitY, DialSides);
                yield break;
            }
            // The upper side of the foot shows around the shaft, which is narrower.
            yield return Lid(r * Widening, foot, Vector3.UnitY);
            if (size.Y < 3)
                yield return Lid(r * Widening, size.Y, Vector3.UnitY);
            if (solid.At.Y > 1)
                yield return Lid(r * Widening, 0, -Vector3.UnitY);
            yield break;
        }
        float x = size.X / 2, z = size.Z / 2;
        // The limit is the solid's own height, not how high it hangs. Floors have their upper side
        // whatever their height, and nothing else.
        if (solid.IsFloor || size.Y < 3)
            yield return Make(new(-x, size.Y, -z), new(size.X, 0, 0), new(0, 0, size.Z), Vector3.UnitY);
        if (solid.IsFloor)
            yield break;
        if (solid.At.Y > 1)
            yield return Make(new(-x, 0, z), new(size.X, 0, 0), new(0, 0, -size.Z), -Vector3.UnitY);
        yield return Make(new(-x, 0, -z), new(size.X, 0, 0), new(0, size.Y, 0), -Vector3.UnitZ);
        yield return Make(new(x, 0, z), new(-size.X, 0, 0), new(0, size.Y, 0), Vector3.UnitZ);
        yield return Make(new(-x, 0, z), new(0, 0, -size.Z), new(0, size.Y, 0), -Vector3.UnitX);
        yield return Make(new(x, 0, -z), new(0, 0, size.Z), new(0, size.Y, 0), Vector3.UnitX);

        Face Make(Vector3 corner, Vector3 right, Vector3 up, Vector3 normal) =>
            new(solid, Vector3.Transform(corner, world), Vector3.TransformNormal(right, world), Vector3.TransformNormal(up, world),
                Vector3.TransformNormal(normal, world))
            {
                Shift = ShiftOf(corner, normal),
            };

        // The square around the circle, with the radius as half its side. The copy keeps the Shift
        // that Make worked out.
        Face Lid(float radius, float height, Vector3 normal, int sides = Segments) =>
            Make(new(-radius, height, -radius), new(radius * 2, 0, 0), new(0, 0, radius * 2), normal) with { Sides = sides };

        Vector2 ShiftOf(Vector3 corner, Vector3 normal)
        {
            // Floors take their stone from their place on the map, so that unturned neighbours go
            // on without a seam: one 4 wide at x 2 covers 0 to 4, the next at x 6 begins with 4.
            if (solid.IsFloor)
                return new(corner.X + solid.At.X, corner.Z + solid.At.Z);
            // Pieces under 3 metres in both width and depth begin their stone at 0. Larger ones
            // are moved along by their place and by the side that the face looks to.
            bool isPillar = size is { X: < 3, Z: < 3 };
            return isPillar ? default : new(solid.At.X * 1.7f + normal.X * 3, 0);
        }

        static Vector3 Round(float i, float radius, float y) =>
            new(MathF.Sin(i * MathF.Tau / Segments) * radius, y, MathF.Cos(i * MathF.Tau / Segments) * radius);
    }

    /// <summary>In rows, the highest first. Tells how high the picture gets.</summary>
    int Pack(List<Face> faces)
    {
        foreach (var face in faces)
        {
            // Paintings come before fine stones, and both before the difference between floor and
            // wall.
            float density = face.Solid.IsFloor ? FloorDensity : Density;
            if (StonePaint.IsPainting(face.Solid.Stone))
                density = PaintingDensity;
            else if (StonePaint.IsFine(face.Solid.Stone))
                density = FineDensity;
            float wide = face.Right.Length() * density, high = face.Up.Length() * density;
            // At least 4 pixels, so that tiny faces still have some, and at most the picture's
            // width. A floor 10 metres long gets 300 pixels; one of 100 would need 3000, gets 2048
            // and is coarser.
            face.Width = Math.Clamp((int)wide, 4, Wide);
            face.Height = Math.Clamp((int)high, 4, Wide);
        }
        int x = 0, y = 0, row = 0;
        // The first face of a row is its highest, so the faces after it fit below that height and
        // little is wasted.
        foreach (var face in faces.OrderByDescending(static face => face.Height))
        {
            // At x 1900 a face 200 wide would end at 2100, beyond 2048, so it opens a new row
            // below the highest of the last.
            if (x + face.Width > Wide)
            {
                x = 0;
                y += row;
                row = 0;
            }
            face.X = x;
            face.Y = y;
            x += face.Width;
            row = Math.Max(row, face.Height);
        }
        return y + row + PaneHigh + (dial is null ? 0 : DialSize);
    }

    void Fill(Face face, int number, byte[] pixels)
    {
        var stone = StonePaint.Find(face.Solid.Stone)!;
        var tint = new Vector3(face.Solid.Tint.R, face.Solid.Tint.G, face.Solid.Tint.B);
        float across = face.Right.Length(), along = face.Up.Length();
        // A grid of lights about 5 pixels apart: 300 pixels get 62 columns. Even the smallest face
        // has 2 each way, which Inside and Between rely on.
        int columns = face.Width / Coarse + 2, rows = face.Height / Coarse + 2;
        // Day and night may get here at once. Both receive the same Lazy, so one measures and the
        // other waits for it. The values fit the grid below because the same face has the same
        // size both times.
        float[] bright = open.GetOrAdd(number, _ => new(() => Measure((place, _) => light.OpenAt(place, face.Normal)))).Value;
        var lights = Measure((place, at) => light.At(place, face.Normal, bright[at]));
        for (int y = 0; y < face.Height; y++)
            for (int x = 0; x < face.Width; x++)
            {
                float u = (x + 0.5f) / face.Width, v = (y + 0.5f) / face.Height;
                var color = stone(u * across + face.Shift.X, v * along + face.Shift.Y) * tint * Between(u * (columns - 1), v * (rows - 1));
                // v grows upwards and rows downwards, so the face's first row is written to the
                // bottom of its rectangle.
                int at = ((face.Y + face.Height - 1 - y) * Wide + face.X + x) * 4;
                pixels[at] = Byte(color.X);
                pixels[at + 1] = Byte(color.Y);
                pixels[at + 2] = Byte(color.Z);
                pixels[at + 3] = 255;
            }

        T[] Measure<T>(Func<Vector3, int, T> measure)
        {
            var found = new T[columns * rows];
            for (int at = 0; at < found.Length; at++)
                found[at] = measure(face.Corner + face.Right * Inside(at % columns, columns) + face.Up * Inside(at / columns, rows), at);
            return found;
        }

        // Keeps the points off the very edge of the face, where another solid may touch it. On an
        // edge 10 metres long that is 2 centimetres.
        static float Inside(int i, int count) => Math.Clamp(i / (count - 1f), 0.002f, 0.998f);

        Vector3 Between(float x, float y)
        {
            // Blends the four lights around the pixel. Stopping at the last column and row but one
            // keeps the neighbours to the right and above inside the grid.
            int column = Math.Min((int)x, columns - 2), row = Math.Min((int)y, rows - 2), at = row * columns + column;
            return Vector3.Lerp(Vector3.Lerp(lights[at], lights[at + 1], x - column),
                Vector3.Lerp(lights[at + columns], lights[at + columns + 1], x - column), y - row);
        }
    }

    /// <summary>Up to this share of its height a window is straight; above that it is round.</summary>
    const float PaneStraight = 0.8f;

    /// <summary>Bright glass in lead, in the last rows of the picture.</summary>
    void PaintPanes(byte[] pixels, int high)
    {
        for (int y = 0; y < PaneHigh; y++)
            for (int x = 0; x < PaneWide; x++)
            {
                // u runs from -1 to 1 across the glass, v from 0 at the foot to 1 at the top.
                float u = (x + 0.5f) / PaneWide * 2 - 1, v = 1 - (y + 0.5f) / PaneHigh;
                // The distance to the nearest lead: one bar upright in the middle, three across at
                // v 1/6, 1/2 and 5/6. Below 0.02 the glass is darkened to a quarter.
                float lead = MathF.Min(MathF.Abs(u) * 0.5f, MathF.Abs(v * 3 % 1 - 0.5f) * 0.33f);
                var color = pane * (0.55f + 0.5f * v + 0.08f * StonePaint.Noise(x * 0.2f, y * 0.2f)) * (lead < 0.02f ? 0.25f : 1);
                int at = ((high - PaneHigh + y) * Wide + x) * 4;
                pixels[at] = Byte(color.X);
                pixels[at + 1] = Byte(color.Y);
                pixels[at + 2] = Byte(color.Z);
                pixels[at + 3] = 255;
            }
    }

    /// <summary>Milk glass with a lamp behind it, and black before that what the street reads.</summary>
    void PaintDial(Dial dial, byte[] pixels, int top)
    {
        const int Fine = 3;
        // The rows are independent of each other, so they can be painted at the same time.
        Parallel.For(0, DialSize, y =>
        {
            for (int x = 0; x < DialSize; x++)
            {
                float u = (x + 0.5f) / DialSize * 2 - 1, v = 1 - (y + 0.5f) / DialSize * 2, far = MathF.Sqrt(u * u + v * v), glass = 0;
                // Nine samples, 0.3 pixels apart, are averaged, so that the edges of the black are
                // smooth. With 6 of 9 on glass, the pixel is two thirds lit.
                for (int i = 0; i < Fine * Fine; i++)
                    if (dial.IsGlass(u + (i % Fine - 1) * 0.6f / DialSize, v + (i / Fine - 1) * 0.6f / DialSize))
                        glass += 1f / (Fine * Fine);
                // Without the noise, the glow falls from 1.08 in the middle to 0.66 at the rim,
                // where far is 1.
                var lit = pane * (1.08f - 0.42f * far * far + 0.08f * StonePaint.Noise(u * 5, v * 5));
                var color = Vector3.Lerp(new Vector3(0.035f, 0.03f, 0.035f), lit, glass);
                int at = ((top + y) * Wide + x) * 4;
                pixels[at] = Byte(color.X);
                pixels[at + 1] = Byte(color.Y);
                pixels[at + 2] = Byte(color.Z);
                pixels[at + 3] = 255;
            }
        });
    }

    /// <summary>Bright light is drawn in softly instead of cut off.</summary>
    static byte Byte(float value) =>
        (byte)(255 * Math.Clamp(value < 0.7f ? value : 0.7f + 0.3f * (1 - MathF.Exp((0.7f - value) / 0.3f)), 0, 1));
}
