/*
 * Checks what the engine draws by reading pixels back and naming the colour at chosen points. Each
 * test hands its body to fixture.Run, which executes it on the window's thread, one test after
 * another. Some tests drive GraphicsDevice directly: begin a frame, set a target, draw with a
 * batch, read. The others step the Game and then let a SceneRenderer draw what the scene holds.
 * AssertAlike compares two whole pictures; NameAt turns one pixel into a word.
 */
namespace Qov.Tests;

public class DrawingTests(WindowFixture fixture)
{
    const int Width = 200, Height = 120;

    /// <summary>
    /// Rows run from the top: red and green, then blue and white. Different corners betray a
    /// picture that is flipped or mirrored.
    /// </summary>
    static readonly Texture corners = Texture.FromPixels(2, 2, [255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255],
        "corners");

    [Fact]
    public void The_window_and_a_target_show_the_same_picture() => fixture.Run(window =>
    {
        var device = window.Graphics;
        var target = new RenderTarget(Width, Height, depth: true);
        device.BeginFrame(Width, Height);
        Paint(device);
        byte[] shown = device.Read(null);
        device.SetTarget(target);
        Paint(device);
        AssertAlike(shown, device.Read(target));
        // Likeness alone would also hold for two empty or equally flipped pictures, so three
        // corners of the 100 by 60 picture are named as well.
        Assert.Equal("red", NameAt(shown, 2, 2));
        Assert.Equal("green", NameAt(shown, 90, 2));
        Assert.Equal("blue", NameAt(shown, 2, 55));

        static void Paint(GraphicsDevice device)
        {
            device.Clear(Color.Black, depth: true);
            var batch = new QuadBatch(device);
            batch.Begin();
            batch.PushClip(new Rect(0, 0, 100, 110));
            batch.Draw(corners, new Rect(0, 0, 100, 60), Color.White);
            // The next picture spans x 0 to 200 and y 60 to 120. It passes the right edges of both
            // clips, at 100 and 150, and the lower edge of the first, at 110, so a clip that works
            // differently in the target shows up as differing pixels.
            batch.PushClip(new Rect(50, 60, 100, 100));
            batch.Draw(corners, new Rect(0, 60, 200, 60), Color.White);
            batch.PopClip();
            batch.PopClip();
            batch.End();
            var models = new ModelBatch(device);
            models.Begin(new Viewpoint(default, Quaternion.Identity) { Size = new(Width, Height) });
            models.Add(new MeshBuilder().Box(Vector3.One).Build("box"), new Material(Shader.Plain) { Color = new(1, 0.5f, 0) },
                Matrix4x4.CreateTranslation(2, 1, 6));
            models.End(new Lights());
        }
    });

    [Fact]
    public void A_point_is_drawn_where_the_camera_says() => fixture.Run(window =>
    {
        var device = window.Graphics;
        var target = new RenderTarget(Width, Height, depth: true);
        var view = new Viewpoint(new(1, 2, -3), Space.Rotation(new(10, 20, 0))) { Size = new(Width, Height) };
        // ToWorld turns a pixel and a depth of 7 into a point of the world. A ball drawn there
        // must light the same pixel, so the two directions check each other.
        var place = view.ToWorld(new(150, 30, 7)); // from the lower left corner
        device.BeginFrame(Width, Height);
        device.SetTarget(target);
        device.Clear(Color.Black, depth: true);
        var models = new ModelBatch(device);
        models.Begin(view);
        models.Add(new MeshBuilder().Sphere(0.2f).Build("ball"), new Material(Shader.Plain) { Color = new(1, 0, 0) },
            Matrix4x4.CreateTranslation(place));
        // One step along Forward behind the red ball and added after it: without the depth test,
        // green could cover the red checked below.
        models.Add(new MeshBuilder().Sphere(0.2f).Build("hidden"), new Material(Shader.Plain) { Color = new(0, 1, 0) },
            Matrix4x4.CreateTranslation(place + view.Forward));
        models.End(new Lights());
        byte[] pixels = device.Read(target);
        // ToWorld counts y from below, the bytes from above, hence row 120 - 30 = 90. An
        // upside-down picture would have the ball in row 30.
        Assert.Equal("red", NameAt(pixels, 150, Height - 30));
        Assert.Equal("black", NameAt(pixels, 150, 30));
    });

    /// <summary>The old screen stays while its scene is gone already; the bar is lit all the time.</summary>
    [Fact]
    public void One_screen_gives_way_to_the_next_without_a_dark_moment() => fixture.Run(window =>
    {
        Game.Start(stepped: true);
        var renderer = new SceneRenderer(window.Graphics);
        var old = Fill("old", 0, new(1, 0, 0), "center", 1280);
        var bar = Fill("bar", 50, new(0, 1, 0), "left", 320).Get<Canvas>()!;
        Assert.Equal("green red", Shown());
        // Only the bar's canvas answers true. The old screen's does not, yet its red has to
        // outlast Destroy below.
        Changeover.Begin(fromRight: true, canvas => canvas == bar);
        Assert.Equal("green red", Shown());
        old.Destroy();
        Assert.Equal("green red", Shown());
        Fill("new", 0, new(0, 0, 1), "center", 1280);
        Assert.Equal("green red", Shown());
        Changeover.End();
        // End does not finish the change at once: steps run until IsOn falls, with 1 as the limit,
        // and blue is expected only then.
        Game.StepUntil(static () => !Changeover.IsOn, 1);
        Assert.Equal("green blue", Shown());

        static SceneObject Fill(string name, int order, Color color, string at, int width)
        {
            var item = new SceneObject(name);
            item.Add<Canvas>().Order = order;
            item.Add<Image>().Color = color;
            item.NeedArea().Place(at, width, 720);
            return item;
        }

        string Shown()
        {
            // The step comes first so that what the test just changed reaches the picture. It also
            // moves the game on, so each call is one more step of the changeover.
            Game.Step();
            renderer.Draw(Width, Height);
            byte[] pixels = window.Graphics.Read(null);
            return $"{NameAt(pixels, 20, 60)} {NameAt(pixels, 150, 60)}";
        }
    });

    [Fact]
    public void Scenes_show_figures_trails_and_particles_from_every_side() => fixture.Run(window =>
    {
        Game.Start(stepped: true);
        var camera = new SceneObject("camera").Add<Camera>();
        var particles = new SceneObject("particles").Add<ParticleSystem>();
        particles.Style = new ParticleStyle { Burst = 30, Speed = 0, Size = 1, ColorOverLife = [new(1, 0, 0)] };
        var trail = new SceneObject("trail").Add<Trail>();
        (trail.Edge, trail.Colors) = (new(0, 1, 0), [new(0, 1, 0)]);
        var figure = new SceneObject("figure").Add<MeshRenderer>();
        (figure.Mesh, figure.Material) = (new MeshBuilder().Box(Vector3.One).Build("box"),
            new Material(Shader.Plain) { Color = new(0, 0, 1) });
        figure.Object.Position = new(2, 0, 0);
        particles.Play();
        for (int i = 0; i < 8; i++)
        {
            // Eight moves lead from x -2 to -2.7, each followed by a step, so the green check at
            // -2.4 falls inside the trail.
            trail.Object.Position = new(-2 - i * 0.1f, -0.5f, 0);
            Game.Step();
        }
        foreach (int side in new[] { 1, -1 })
        {
            // Side 1 stands at z -8 with angle 0, side -1 at z 8 turned by 180, so both face the
            // origin. Anything drawn from one side only would be missing in one picture.
            camera.Object.Position = new(0, 0, -8 * side);
            camera.Object.LocalAngles = new(0, side > 0 ? 0 : 180, 0);
            var picture = ImageFile.Decode(new SceneRenderer(window.Graphics).TakePicture());
            Assert.Equal("red", At(0));
            Assert.Equal("green", At(-2.4f));
            Assert.Equal("blue", At(2));

            string At(float x)
            {
                var seen = camera.ToPicture(new(x, 0, 0));
                return NameAt(picture.Pixels, (int)seen.X, (int)seen.Y, picture.Width);
            }
        }
    });

    [Fact]
    public void Half_transparent_widgets_look_the_same_through_a_target() => fixture.Run(window =>
    {
        var device = window.Graphics;
        RenderTarget direct = new(Width, Height), layer = new(Width, Height), combined = new(Width, Height);
        device.BeginFrame(Width, Height);
        Paint(direct, Color.Parse("#335577"), Widgets);
        // The layer holds only the widgets and their alpha, and must be painted before combined
        // draws it. Laid over the ground it has to cover as much as direct blending does: where
        // the inner parts of both boxes overlap, 1 - 0.5 * 0.7 = 0.65.
        Paint(layer, Color.Clear, Widgets);
        Paint(combined, Color.Parse("#335577"), batch => batch.Draw(layer.Texture, new Rect(0, 0, Width, Height), Color.White));
        AssertAlike(device.Read(direct), device.Read(combined));

        static void Widgets(QuadBatch batch)
        {
            batch.DrawBox(new Rect(10, 10, 150, 90), Color.Parse("#FF8800").WithAlpha(0.5f), radius: 12);
            batch.DrawBox(new Rect(60, 30, 130, 60), Color.White.WithAlpha(0.3f), softness: 10);
            batch.Draw(new TextLayout { Text = "石の王 King", Size = 30 }, new Vector2(20, 30),
                new Paint(Color.White.WithAlpha(0.7f)) { Outline = 2, OutlineColor = Color.Black });
        }

        void Paint(RenderTarget target, Color ground, Action<QuadBatch> paint)
        {
            device.SetTarget(target);
            device.Clear(ground);
            var batch = new QuadBatch(device);
            batch.Begin();
            paint(batch);
            batch.End();
        }
    });

    [Fact]
    public void Text_survives_a_full_atlas() => fixture.Run(window =>
    {
        var device = window.Graphics;
        var target = new RenderTarget(Width, Height);
        device.BeginFrame(Width, Height);
        byte[] before = Write("The king 王", 24);
        // Some red byte, which is every fourth from 0, must be a full 255 in the first 20 rows.
        // Otherwise two pictures without any text would pass as alike.
        Assert.Contains((byte)255, before[..(Width * 4 * 20)].Where((_, i) => i % 4 == 0));
        // U+4E00 to U+4F8F. The 王 of the first text, U+738B, is not among them, so these glyphs
        // compete with it for room and do not renew it.
        string many = string.Concat(Enumerable.Range(0x4E00, 400).Select(code => (char)code));
        Write(many, 190); // far more than fits at once
        AssertAlike(before, Write("The king 王", 24));

        byte[] Write(string text, float size)
        {
            device.SetTarget(target);
            device.Clear(Color.Black);
            var batch = new QuadBatch(device);
            batch.Begin();
            batch.Draw(new TextLayout { Text = text, Size = size }, Vector2.Zero, Color.White);
            batch.End();
            return device.Read(target);
        }
    });

    [Fact]
    public void A_freed_picture_comes_back_and_a_changed_one_shows_it() => fixture.Run(window =>
    {
        var device = window.Graphics;
        var target = new RenderTarget(Width, Height);
        device.BeginFrame(Width, Height);
        var movie = Texture.FromPixels(1, 1, [255, 0, 0, 255]);
        Assert.Equal("red", Show());
        movie.Free();
        // A new frame begins after Free, and red must come back without an Update.
        device.BeginFrame(Width, Height);
        Assert.Equal("red", Show());
        movie.Update([0, 0, 255, 255]);
        Assert.Equal("blue", Show());

        string Show()
        {
            // No clear is needed: the picture covers the whole target, so nothing of the last call
            // is left at 5, 5.
            device.SetTarget(target);
            var batch = new QuadBatch(device);
            batch.Begin();
            batch.Draw(movie, new Rect(0, 0, Width, Height), Color.White);
            batch.End();
            return NameAt(device.Read(target), 5, 5);
        }
    });

    [Fact]
    public void Only_what_has_changed_is_drawn_again() => fixture.Run(window =>
    {
        Game.Start(stepped: true);
        var renderer = new SceneRenderer(window.Graphics);
        new SceneObject("camera").Add<Camera>();
        var behind = Show("behind", CanvasSpace.Camera, order: -1, size: 400);
        var front = Show("front", CanvasSpace.Screen, order: 0, size: 100);
        var mesh = new SceneObject("figure").Add<MeshRenderer>();
        (mesh.Mesh, mesh.Material, mesh.Enabled) = (new MeshBuilder().Box(Vector3.One).Build("box"), new Material(Shader.Plain), false);
        mesh.Object.Position = new(0, 0, 5);
        var movie = Texture.FromPixels(1, 1, [255, 255, 255, 255]);
        int width = Width;

        Changes(() => { }, "the first picture");
        Changes(() => front.Color = new(1, 0, 0), "a colour");
        Assert.Equal("red", NameAt(window.Graphics.Read(null), Width / 2, Height / 2));
        Changes(() => behind.Color = new(0, 0, 1), "what lies behind the figures");
        Changes(() => front.Color = new(0, 1, 0), "only what lies before them");
        // 20 pixels off the centre only the larger picture behind is seen. Its blue must survive a
        // change that touched the front alone.
        Assert.Equal("blue", NameAt(window.Graphics.Read(null), Width / 2 + 20, Height / 2));
        Changes(() => front.Texture = movie, "a picture");
        Changes(() => movie.Update([0, 0, 0, 255]), "a film's next picture");
        Changes(() => width++, "the window");
        // Neither this nor the photograph below changes the scene, yet after each the next Draw
        // must paint once.
        Changes(renderer.Refresh, "the system, which lost it");
        Changes(() => renderer.TakePicture(), "a photograph in between");
        mesh.Enabled = true;
        // The box stands still, but an enabled figure counts as moving, so Draw is true each time.
        Assert.True(Draw() && Draw() && Draw(), "figures move");
        (behind.Color, width) = (new(1, 0, 0), Width);
        Assert.True(Draw() && Draw() && Draw());
        // The width is back from 201 to 200, because NameAt finds its rows with that length. At x
        // 100 + 24 = 124 the canvas behind shows past the figure.
        Assert.Equal("red", NameAt(window.Graphics.Read(null), Width / 2 + Height / 5, Height / 2)); // beside the figure
        behind.Color = new(0, 0, 1);
        Draw();
        Assert.Equal("blue", NameAt(window.Graphics.Read(null), Width / 2 + Height / 5, Height / 2));
        Changes(() => mesh.Enabled = false, "a figure that left");

        bool Draw()
        {
            Game.Step();
            return renderer.Draw(width, Height);
        }

        // The first Assert finds a change that goes unnoticed, the second finds painting that
        // nothing calls for. The steps inside Draw alone must not count as a change.
        void Changes(Action change, string what)
        {
            change();
            Assert.True(Draw(), what);
            Assert.False(Draw(), $"nothing after {what}");
        }

        static RawImage Show(string name, CanvasSpace space, int order, float size)
        {
            var canvas = new SceneObject(name).Add<Canvas>();
            (canvas.Space, canvas.Order) = (space, order);
            var item = new SceneObject("picture", canvas.Object);
            var area = item.NeedArea();
            (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (new(0.5f), new(0.5f), new(size));
            var image = item.Add<RawImage>();
            image.Texture = Texture.FromPixels(1, 1, [255, 255, 255, 255]);
            return image;
        }
    });

    [Fact]
    public void Behind_the_veil_of_a_window_the_world_stands_still() => fixture.Run(window =>
    {
        Game.Start(stepped: true);
        var renderer = new SceneRenderer(window.Graphics);
        new SceneObject("camera").Add<Camera>().Background = new(1, 0, 0);
        var walker = AddFigure(new(0, 0, 5));
        Scenes.Active = new Scene("window") { IsWindow = true };
        var canvas = new SceneObject("window").Add<Canvas>();
        var veil = AddImage("veil", "center", 1280, new(0, 0, 0, 0.75f));
        var button = AddImage("button", "left", 200, new(0, 1, 0));
        Assert.True(Draw() && Draw(), "the window came");
        // The walker moves before every Draw, so false means that the renderer left the world
        // alone, not that the scene stood still.
        Assert.False(Draw(), "the figure moves, but nobody sees it");
        byte[] first = window.Graphics.Read(null);
        button.Color = new(0, 0, 1);
        Assert.True(Draw(), "a button of the window");
        byte[] second = window.Graphics.Read(null);
        Assert.Equal("blue", NameAt(second, 10, 60));
        // The walker has gone on since the first picture, but beside the button the bytes must be
        // equal: the window is painted over the world as it was.
        Assert.Equal(first.AsSpan(Pixel(50)), second.AsSpan(Pixel(50)));
        Assert.False(Draw());
        AddFigure(new(1, 0, 5));
        Assert.True(Draw() && Draw(), "another figure came");
        Assert.False(Draw());
        // The veil keeps its own 0.75. Lowering the alpha of the whole canvas must be enough to
        // set the world moving again.
        canvas.Object.Area!.Alpha = 0.5f;
        Assert.True(Draw() && Draw() && Draw(), "while the window fades in one sees figures move");
        canvas.Object.Area!.Alpha = 1;
        Assert.True(Draw() && Draw());
        Assert.False(Draw());
        veil.Color = new(0, 0, 0, 0.3f);
        Assert.True(Draw() && Draw() && Draw(), "through a thin veil one sees figures move");

        bool Draw()
        {
            walker.Position += new Vector3(0.1f, 0, 0);
            Game.Step();
            return renderer.Draw(Width, Height);
        }

        // Part of row 60, in bytes: for x 50 it runs from (12000 + 50) * 4 = 48200 up to 48760,
        // which is x 50 to 189. That leaves out the button, whose colour did change.
        static Range Pixel(int x) => ((60 * Width + x) * 4)..((60 * Width + Width - 10) * 4);

        static SceneObject AddFigure(Vector3 place)
        {
            var figure = new SceneObject("figure").Add<MeshRenderer>();
            (figure.Mesh, figure.Material) = (new MeshBuilder().Box(Vector3.One).Build("box"), new Material(Shader.Plain));
            figure.Object.Position = place;
            return figure.Object;
        }

        Image AddImage(string name, string at, int width, Color color)
        {
            var item = new SceneObject(name, canvas.Object);
            item.NeedArea().Place(at, width, 720);
            var image = item.Add<Image>();
            image.Color = color;
            return image;
        }
    });

    /// <summary>Rounding may differ by a little in a few pixels.</summary>
    static void AssertAlike(byte[] expected, byte[] actual)
    {
        // Counts pixels, not bytes: one channel off by more than 8 is enough, and alpha is not
        // compared. The second array must be at least as long as the first, or the index runs out.
        int different = 0;
        for (int i = 0; i < expected.Length; i += 4)
            if (Math.Abs(expected[i] - actual[i]) > 8 || Math.Abs(expected[i + 1] - actual[i + 1]) > 8
                || Math.Abs(expected[i + 2] - actual[i + 2]) > 8)
                different++;
        // Fewer than one pixel in 200: 96000 bytes are 24000 pixels, so 119 may differ and 120
        // fail. Below 200 pixels the limit is 0 and even equal pictures fail.
        Assert.True(different < expected.Length / 4 / 200, $"{different} of {expected.Length / 4} pixels differ");
    }

    /// <summary>
    /// Reads the first three of a pixel's four bytes: 90, 2 at width 200 starts at (400 + 90) * 4 =
    /// 1960. A colour that fits no name comes back as numbers, such as "120,80,10", so that a
    /// failed Assert shows it. Pictures of another width must pass their own.
    /// </summary>
    static string NameAt(byte[] pixels, int x, int y, int width = Width) => pixels.AsSpan((y * width + x) * 4, 3) switch
    {
        [> 200, < 60, < 60] => "red",
        [< 60, > 200, < 60] => "green",
        [< 60, < 60, > 200] => "blue",
        [< 20, < 20, < 20] => "black",
        var other => string.Join(',', other.ToArray()),
    };
}
