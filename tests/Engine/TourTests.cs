/*
 * Runs small scenes through the engine: routines, components, animation, layout, dragging, physics
 * and sound. Most tests build SceneObjects, let the player or Game.Step pass the frames, and then
 * look at the result. The small components among the tests belong to the examples. The last test
 * reads this source and the page from disk, so a change to a quoted line, even to the comment at
 * its end, must be made in both.
 */
using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Qov.Tests;

/// <summary>The examples of docs/engine.md, run. The page quotes this file, and the last test sees to it that it quotes it right.</summary>
public class TourTests : EngineTest
{
    static readonly Sprite gem = new(Texture.FromPixels(1, 1, [255, 0, 0, 255]));
    readonly Player player = new() { Patience = 5 };

    [Fact]
    public void AFigureSpinsUntilAButtonStopsIt()
    {
        new SceneObject("camera") { LocalPosition = new(0, -0.3f, -4) }.Add<Camera>();
        new SceneObject("sun") { LocalAngles = new(40, -30, 0) }.Add<Light>();

        var figure = new SceneObject("figure").Add<MeshRenderer>();
        figure.Mesh = new MeshBuilder().Box(new(1, 1.6f, 0.6f)).Build("block");
        figure.Material = new Material { Color = Color.Parse("#C9C2B4") };
        // The handle is kept because the button's click calls its Stop.
        var spin = figure.Start(Spin(figure.Object));

        var stop = new SceneObject("stop");
        stop.NeedArea().Place("bottom 40", 240, 72);
        stop.Add<Image>().Color = Color.Parse("#27314A");
        stop.Add<Button>().Clicked += spin.Stop;
        new SceneObject("text", stop).Add<Text>().Value = "Stop";

        // Half a second at 90 degrees a second gives 45; the tolerance of 2 allows for whole
        // frames.
        player.StepSeconds(0.5);
        Assert.Equal(45, figure.Object.LocalAngles.Y, 2f);
        player.Tap("stop");
        // Read after the tap, so that what the figure turned before the click doesn't count. From
        // here on the angle must stay exactly the same.
        float stands = figure.Object.LocalAngles.Y;
        player.StepSeconds(0.5);
        Assert.Equal(stands, figure.Object.LocalAngles.Y);
    }

    static IEnumerator Spin(SceneObject item)
    {
        while (true)
        {
            // Scaling by the frame's length keeps the speed at 90 degrees a second at any frame
            // rate.
            item.LocalAngles += new Vector3(0, 90 * Clock.Delta, 0);
            yield return null;
        }
    }

    /// <summary>
    /// Each frame closes a share of the way that is left, a twelfth at 60 frames a second, so it
    /// slows down as it comes near. Without a leader it stays where it is.
    /// </summary>
    [Order(-10)] // before all others; the default is 1
    class Follower : Component
    {
        public SceneObject? Leader;

        protected internal override void OnFrame()
        {
            if (Leader.Exists()) // false for nothing and for what was destroyed
                Object.Position = Vector3.Lerp(Object.Position, Leader.Position, 5 * Clock.Delta);
        }
    }

    class Chest : Component
    {
        /// <summary>
        /// Each yield holds the routine until what it returned is over: first the lid, then the
        /// glow, then half a second. Destroying its own object comes last, as nothing here may need
        /// it afterwards.
        /// </summary>
        public IEnumerator Open(Animator lid)
        {
            lid.SetTrigger("Open");
            yield return Wait.Until(() => lid.Is("Opened"));
            yield return Glow(Get<Image>()!);
            yield return Wait.Seconds(0.5);
            Object.Destroy();
        }

        static IEnumerator Glow(Image image)
        {
            // The loop ends before time reaches 1, so the last colour is close to the goal but not
            // quite it.
            for (float time = 0; time < 1; time += Clock.Delta)
            {
                image.Color = Color.Lerp(Color.White, Color.Parse("#FFB43A"), time);
                yield return null;
            }
        }
    }

    [Fact]
    public void AChestOpens()
    {
        var item = new SceneObject("chest");
        item.Add<Image>();
        var chest = item.Add<Chest>();
        var lid = new SceneObject("lid", item).Add<Animator>();

        // Open plays for 0.3 s and goes on to Opened by itself through Then, which is what the
        // chest's routine waits for. Opened repeats the turn of 70, so that the lid has the same
        // goal in both states.
        lid.Template = new AnimatorTemplate("Lid",
            new AnimatorState("Closed"),
            new AnimatorState("Open") { Time = 0.3f, Then = "Opened", Tracks = [new(AnimatorProperty.Turn, 70)] },
            new AnimatorState("Opened") { Tracks = [new(AnimatorProperty.Turn, 70)] });

        var follower = new SceneObject("follower").Add<Follower>();
        follower.Leader = item;
        var opening = chest.Start(chest.Open(lid));
        // The routine must count as done although its last step destroys the object it runs on. It
        // takes about 0.3 + 1 + 0.5 = 1.8 s.
        player.Wait(() => opening.IsDone, "the end");
        // Some frames pass with the leader gone, so the follower's check is put to use.
        player.StepSeconds(0.1);
        Assert.True(item.IsDestroyed && !follower.Leader.Exists());
    }

    /// <summary>
    /// Its routines are made once in the constructor and started again from there, so that a
    /// repeated blink needs no new memory.
    /// </summary>
    class Lamp : Component
    {
        public float Light;
        readonly IEnumerable blinking;
        /// <summary>
        /// One routine serves every fade, with goal and speed handed over by With. Blinking asks
        /// for the second fade only when it is resumed after the first, so the two don't overlap.
        /// </summary>
        readonly Steps<(float goal, float speed)> fading;

        public Lamp()
        {
            blinking = Blinking();
            fading = new(Fading);
        }

        public IEnumerator Blink() => blinking.GetEnumerator();
        public IEnumerator Fade(float goal, float speed) => fading.With((goal, speed));

        IEnumerable Blinking()
        {
            yield return Fade(0, 10);
            yield return Fade(1, 10);
        }

        IEnumerable Fading(Given<(float goal, float speed)> given)
        {
            var (goal, speed) = given.Value;
            // The step is cut to what is left, so Light lands exactly on the goal and the
            // comparison with != can end the loop. At speed 10 and 60 frames a second a step is
            // 1/6. A speed of 0 would never arrive.
            for (; Light != goal; Light += Math.Clamp(goal - Light, -speed * Clock.Delta, speed * Clock.Delta))
                yield return null;
        }
    }

    [Fact]
    public void ALampBlinksAgainWithoutMemory()
    {
        var lamp = new SceneObject("lamp").Add<Lamp>();
        long before = 0;
        for (int i = 0; i < 5; i++)
        {
            // The first two rounds may still allocate while things are set up; the count starts
            // with the third.
            if (i == 2)
                before = GC.GetAllocatedBytesForCurrentThread();
            lamp.Light = 1;
            lamp.Start(lamp.Blink());
            for (int frame = 0; frame < 20; frame++)
            {
                Game.Step();
                // By the sixth frame the light must be nearly out. A plain condition is used
                // because the checks are inside the measured stretch, where a message put together
                // here would count as memory.
                Assert.True(frame != 5 || lamp.Light < 0.2f);
            }
            // Two fades of 0.1 s each fit well into the 20 frames, so the lamp must be fully lit
            // again.
            Assert.True(lamp.Light == 1);
        }
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void APanelLaysItselfOut()
    {
        var panel = new SceneObject("panel");
        panel.Add<Canvas>().Order = 150;
        panel.Add<Image>().Color = Color.Parse("#0B0E16");
        var area = panel.NeedArea();
        // The width is fixed, while "fit" takes the height from the rows that are added below.
        area.Place("center", 320, "fit");
        area.Flow = Flow.Column;
        area.Gap = new(12);
        area.Padding = new(24, 16);

        for (int i = 0; i < 3; i++)
        {
            var row = new SceneObject($"row{i}", panel);
            row.NeedArea().Place("center", "fill", 48);
            row.Add<Text>().Value = $"<color=#FFB43A>{i + 1}</color> statues wake";
        }

        // Three rows, the two gaps between them and the padding above and below: 144 + 24 + 32 =
        // 200.
        Assert.Equal(new Vector2(320, 3 * 48 + 2 * 12 + 2 * 16), area.Size);
    }

    class Card : Component, IDrag, IDragEnd
    {
        /// <summary>
        /// The pointer moves in points and the object in units, hence the division.
        /// </summary>
        public void OnDrag(PointerEvent e) => Object.LocalPosition += new Vector3(e.Move / Canvas.PointsPerUnit, 0);
        public void OnDragEnd(PointerEvent e) => Object.LocalPosition = Vector3.Zero;
    }

    [Fact]
    public void ACardIsDraggedAndALockLeftBehindIsFound()
    {
        var card = new SceneObject("card");
        card.NeedArea().Place("center", 120, 180);
        card.Add<Image>().Sprite = gem;
        card.Add<Card>();
        player.Drag("card", right: 200, up: 0);
        Assert.Equal(Vector3.Zero, card.LocalPosition);

        // The watcher lists what still keeps the game from being idle, and an empty list means
        // nothing does. The door is destroyed before the wait, so it may no longer be found.
        Idle.Watch("open door", () => Scenes.FindObject("openDoor") is { } door ? [door.Path] : []);
        new SceneObject("openDoor").Destroy();
        player.WaitIdle();
    }

    [Fact]
    public void ABodyStopsAtTheWallThatARayMeets()
    {
        // These are layer numbers; the ray takes a mask instead, so there the number becomes a bit
        // by 1u << walls.
        const int walls = 20, walkers = 21;
        const float seconds = 0.5f;
        new SceneObject("wall") { Layer = walls, LocalPosition = new(0, 1, 3) }.Add<BoxShape>().Size = new(4, 2, 1);
        var walker = new SceneObject("walker") { Layer = walkers, LocalPosition = new(0, 1, 0) };
        var shape = walker.Add<CapsuleShape>();
        (shape.Radius, shape.Height) = (0.3f, 2);
        var body = walker.Add<Body>();
        Vector3 from = walker.Position, way = new(0, 0, 10);

        // This has to come before the move, or the walker would pass through the wall. The ray
        // chooses its layers by its own mask.
        Shapes.Meet(walls, walkers);                                  // nothing meets before
        var hits = new ShapeHit[4];
        int count = Shapes.RayCast(from, way, 1u << walls, hits);     // nearest first; BallCast, CapsuleCast, Overlap
        body.Move(way, seconds);                                      // slides, climbs 0.25 m, stays on the ground

        Assert.Equal(1, count);
        // The wall is 1 deep around z = 3, so its face is at 2.5. The walker's middle stops its
        // radius of 0.3 earlier, at 2.2, though the move alone would carry it 5 far.
        Assert.Equal(2.5f, hits[0].Distance, 0.01f);
        Assert.Equal(2.2f, walker.Position.Z, 0.05f);
    }

    [Fact]
    public void ABellRingsAsLongAsItWouldWithADevice()
    {
        using var pack = Bells(seconds: 1);
        var sheet = Sounds.AddCueSheet(pack, "bells", "/bells.acb", "/bells.awb")!;
        var bell = new SceneObject("bell") { LocalPosition = new(3, 0, 2) }.Add<SoundSource>();
        bell.Play(sheet, 1);
        bell.Volume = 0.5f;

        // The bell lasts 1 s: after 0.9 s it still plays, and after 1.1 s it has ended.
        player.StepSeconds(0.9);
        Assert.Equal(SoundStatus.Playing, bell.Status);
        player.StepSeconds(0.2);
        Assert.Equal(SoundStatus.Ended, bell.Status);
    }

    /// <summary>Nobody listens, so it needs no sound in it.</summary>
    static SoundBinder Bells(int seconds)
    {
        string folder = Directory.CreateTempSubdirectory("qov").FullName;
        // The length comes from the sheet alone: 48000 * seconds samples at 48000 a second. The
        // bank's wave is empty.
        File.WriteAllBytes(Path.Combine(folder, "bells.acb"),
            new CueSheetFile
            {
                Cues = [new Cue { Id = 1, Waves = ["bell"] }],
                Waves = [new Wave("bell", 48000, 1, 48000 * seconds)]
            }.Write());
        // The block closes the bank before the binder opens the folder.
        using (var bank = File.Create(Path.Combine(folder, "bells.awb")))
            SoundPack.Write(bank, [KeyValuePair.Create("bell", Array.Empty<byte>())]);
        var binder = new SoundBinder(folder, isPack: false);
        Game.Step(); // by then it is open
        return binder;
    }

    [Fact]
    public void ThePageQuotesThisFile()
    {
        // Lines are trimmed here and in the examples, so indentation may differ between page and
        // source.
        string here = string.Join('\n', File.ReadLines(Here()).Select(static line => line.Trim()));
        string page = File.ReadAllText(Path.Combine(Path.GetDirectoryName(Here())!, "../../docs/engine.md"));
        // The first piece is the text before any example and is skipped; each other piece ends at
        // its closing fence.
        var examples = page.Split("```csharp\n").Skip(1).Select(static part => part[..part.IndexOf("```", StringComparison.Ordinal)])
            .ToList();
        // Without this a page in which no example is found would pass unchecked.
        Assert.True(examples.Count > 5);
        // A line of three dots stands for something left out. The parts around it must each be
        // found in one stretch, but their order isn't checked.
        foreach (string example in examples)
            foreach (string part in example.Split("\n...\n"))
                Assert.Contains(string.Join('\n', part.Trim().Split('\n').Select(static line => line.Trim())), here);

        // The compiler fills in the path of this source, so the page is found from there and not
        // from the folder the tests run in.
        static string Here([CallerFilePath] string path = "") => path;
    }
}
