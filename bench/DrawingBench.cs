/*
 * Times several kinds of drawing in a hidden window and prints the median of each. Compare paints
 * flat content through QuadBatch and then hands the same rectangles to BareOpenGl in the same
 * frame, so both meet the same state of the machine. Figures and Particles give their scenes to
 * Time, which draws them into a render target with depth, while Statue alternates two meshes in a
 * loop of its own. All of them call Finish before and after the timed part, because OpenGL
 * otherwise only queues work and the clock would miss it.
 */
using System.Diagnostics;
using System.Numerics;
using Qov.Content;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What drawing costs beside bare OpenGL calls for the same rectangles, in one run, frame by frame in turn.</summary>
static class DrawingBench
{
    /// <summary>
    /// BareOpenGl has this width and height written into its shader and its clipping, so a change
    /// here must be made there too.
    /// </summary>
    const int Frames = 120, Width = 1600, Height = 900;

    static readonly Color ivory = Color.Parse("#FFF6DC");

    public static void Run()
    {
        using var window = new Window("bench", Width, Height, hidden: true);
        var device = window.Graphics;
        var batch = new QuadBatch(device);
        var bare = new BareOpenGl(device.Gl);
        Console.WriteLine($"{"drawing, median of " + Frames + " frames",-42}{"quads",8}{"calls",8}{"ms",8}{"bare ms",9}{"ratio",8}");
        Compare("60 outlined lines, Latin and Japanese", Lines());
        Compare("400 nine-slices", Slices());
        Compare("a clipped list that scrolls", List());
        // Adding delegates makes one that calls the three in order, so they share a single batch.
        Compare("all of them", Lines() + Slices() + List());
        Figures(device);
        Statue(device);
        Particles(device);

        // The counts printed are those of the last frame; a ratio above 1 means that the batch is
        // slower than the bare calls.
        void Compare(string name, Action<QuadBatch, int> paint)
        {
            var ours = new List<double>();
            var theirs = new List<double>();
            int count = 0, calls = 0;
            for (int frame = 0; frame < Frames; frame++)
            {
                device.BeginFrame(Width, Height);
                device.Clear(Color.Black);
                device.Gl.Finish();
                long start = Stopwatch.GetTimestamp();
                batch.Begin(1.25f);
                paint(batch, frame);
                // Rectangles and runs are read between painting and End, while the batch still
                // holds them.
                count = batch.Waiting.Length;
                calls = batch.Runs.Count;
                // This copy falls inside the timed span but is no part of the batch's work, so the
                // time it took is subtracted below.
                bare.Take(batch.Waiting, batch.Runs, out double taking);
                batch.End();
                device.Gl.Finish();
                ours.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds - taking);

                // Cleared again so that the bare calls start from the same empty picture.
                device.Clear(Color.Black);
                device.Gl.Finish();
                start = Stopwatch.GetTimestamp();
                bare.Draw(device);
                device.Gl.Finish();
                theirs.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            double own = Median(ours), other = Median(theirs);
            Console.WriteLine($"{name,-42}{count,8}{calls,8}{own,8:0.00}{other,9:0.00}{own / other,8:0.00}");
        }
    }

    /// <summary>Ten characters that share a mesh of 5,000 triangles, each with its own pose.</summary>
    static void Figures(GraphicsDevice device)
    {
        // The clamp keeps the first number within 0 to 15, matching the 16 matrices of the pose
        // below.
        var builder = new MeshBuilder { Skin = at => ((uint)Math.Clamp(at.Y * 8, 0, 15), 255) };
        for (int i = 0; i < 8; i++)
            builder.At(0, i * 0.25f, 0).Sphere(0.3f, 26);
        var mesh = builder.Build("figure");
        Matrix4x4[] pose = [.. Enumerable.Repeat(Matrix4x4.Identity, 16)];
        // Ten separate materials, so the figures have the mesh in common but not the material.
        Material[] stones = [.. Enumerable.Range(0, 10).Select(_ => new Material())];
        var models = new ModelBatch(device);
        var lights = new Lights();
        Time($"10 skinned figures, {mesh.Triangles.Length / 3} triangles each", device, frame =>
        {
            models.Begin(new Viewpoint(new(0, 1, -8), Quaternion.Identity));
            for (int i = 0; i < 10; i++)
            {
                // One array serves all ten: only entry 8 is rewritten before each Add, with an
                // angle that differs by 1 radian between neighbours and grows by 0.1 a frame.
                pose[8] = Matrix4x4.CreateRotationY(frame * 0.1f + i);
                models.Add(mesh, stones[i], Matrix4x4.CreateTranslation(i - 4.5f, 0, 0), pose);
            }
            models.End(lights);
        });
    }

    /// <summary>A statue as small as in battles, by its coarse mesh and by its fine one, frame by frame in turn.</summary>
    static void Statue(GraphicsDevice device)
    {
        var source = new ContentSource(new ContentOptions(), new Problems());
        var model = FigureFile.Read(FigureBook.Read(source.Texts("figures"), source.Problems)[0].Model.Value);
        // Built anew from the vertices and triangles alone, to be drawn in odd frames against the
        // model's own meshes in even ones.
        var fine = Array.ConvertAll(model.Surfaces, static part => new Mesh(part.Mesh.Name, part.Mesh.Vertices, part.Mesh.Triangles));
        Matrix4x4[] pose = [.. Enumerable.Repeat(Matrix4x4.Identity, model.Bones.Length)];
        var models = new ModelBatch(device);
        var lights = new Lights();
        List<double>[] times = [[], []];
        using var target = new RenderTarget(Width, Height, depth: true);
        // Twice the frames, so that each of the two lists still gets 120 times.
        for (int frame = 0; frame < Frames * 2; frame++)
        {
            device.BeginFrame(Width, Height);
            device.SetTarget(target);
            device.Clear(Color.Black, depth: true);
            device.Gl.Finish();
            long start = Stopwatch.GetTimestamp();
            models.Begin(new Viewpoint(new(0, 1, -9.4f), Quaternion.Identity));
            for (int i = 0; i < fine.Length; i++)
                models.Add(frame % 2 == 0 ? model.Surfaces[i].Mesh : fine[i], model.Surfaces[i].Material, Matrix4x4.Identity, pose);
            models.End(lights);
            device.Gl.Finish();
            times[frame % 2].Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // Below 1, the coarse mesh is the cheaper one.
        double coarse = Median(times[0]), other = Median(times[1]);
        Console.WriteLine($"{"a statue of 150 pixels, coarse and fine",-42}{"",16}{coarse,8:0.00}{other,9:0.00}{coarse / other,8:0.00}");
    }

    /// <summary>
    /// The game is started in stepped mode, so time passes only through the calls of Step here.
    /// Sixty steps go by before the measurement to let the particles build up, and each timed frame
    /// then holds one more step as well as the drawing.
    /// </summary>
    static void Particles(GraphicsDevice device)
    {
        Game.Start(stepped: true);
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Object.Position = new(0, 0, -6);
        var system = new SceneObject("sparks").Add<ParticleSystem>();
        system.Style = new ParticleStyle { Loops = true, Rate = 1000, Life = 1, Most = 500, Speed = 2, Shape = EmitShape.Ball, Stir = 1 };
        system.Play();
        Game.Step();
        var view = camera.View;
        var models = new ModelBatch(device);
        var lights = new Lights();
        for (int i = 0; i < 60; i++)
            Game.Step();
        Time("500 particles, moved and drawn", device, _ =>
        {
            Game.Step();
            models.Begin(view);
            system.Draw(models, view, null);
            models.End(lights);
        });
    }

    /// <summary>
    /// The paint action gets the frame number to animate by. The target is made once, outside the
    /// clock, and cleared before each timed span.
    /// </summary>
    static void Time(string name, GraphicsDevice device, Action<int> paint)
    {
        var times = new List<double>();
        using var target = new RenderTarget(Width, Height, depth: true);
        for (int frame = 0; frame < Frames; frame++)
        {
            device.BeginFrame(Width, Height);
            device.SetTarget(target);
            device.Clear(Color.Black, depth: true);
            device.Gl.Finish();
            long start = Stopwatch.GetTimestamp();
            paint(frame);
            device.Gl.Finish();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Console.WriteLine($"{name,-42}{"",16}{Median(times),8:0.00}");
    }

    /// <summary>
    /// With an even count this is the upper of the two middle values: for 120 times, the 61st
    /// smallest. The list must not be empty.
    /// </summary>
    static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    static Action<QuadBatch, int> Lines()
    {
        TextLayout[] lines = [.. Enumerable.Range(0, 60).Select(i =>
            new TextLayout { Size = 16, Text = $"{i}: The statues of the old hall wake at night. 石像たちが夜の美術館で静かに目を覚ます。" })];
        var paint = new Paint(ivory) { Outline = 1.5f, OutlineColor = Color.Black };
        return (batch, _) =>
        {
            for (int i = 0; i < lines.Length; i++)
                batch.Draw(lines[i], new Vector2(20 + i % 2 * 630, i / 2 * 23), paint);
        };
    }

    /// <summary>
    /// Twenty in a row, 3 units apart: number 45 stands at x = 5 * 63 = 315, y = 2 * 35 = 70.
    /// </summary>
    static Action<QuadBatch, int> Slices()
    {
        var frame = Frame();
        return (batch, _) =>
        {
            for (int i = 0; i < 400; i++)
                batch.Draw(frame, new Rect(i % 20 * 63, i / 20 * 35, 60, 32), Color.White);
        };
    }

    /// <summary>
    /// All 40 rows are handed over in each frame, also those outside the clip. They move up by 3.7
    /// a frame, about 440 by the last one, and as they are 2,400 high together, the clip of 500
    /// stays filled throughout.
    /// </summary>
    static Action<QuadBatch, int> List()
    {
        var frame = Frame();
        TextLayout[] rows = [.. Enumerable.Range(0, 40).Select(i => new TextLayout { Size = 22, Text = $"大理石の王 Lv {i}" })];
        return (batch, time) =>
        {
            batch.PushClip(new Rect(300, 100, 500, 500));
            for (int i = 0; i < rows.Length; i++)
            {
                float y = 100 + i * 60 - time * 3.7f;
                batch.Draw(frame, new Rect(300, y, 500, 56), Color.White);
                batch.Draw(rows[i], new Vector2(330, y + 12), ivory);
            }
            batch.PopClip();
        };
    }

    static Sprite Frame()
    {
        byte[] pixels = new byte[48 * 48 * 4];
        // The outer 3 pixels on each side get 255 and the inside 120, in all four channels alike.
        // The rim lies well within the border of 12 given to the sprite.
        for (int i = 0; i < 48 * 48; i++)
            pixels.AsSpan(i * 4, 4).Fill((byte)(i % 48 is < 3 or > 44 || i / 48 is < 3 or > 44 ? 255 : 120));
        return new Sprite(Texture.FromPixels(48, 48, pixels), new Border(12), 2);
    }
}
