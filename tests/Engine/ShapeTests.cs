/*
 * Checks walking bodies, casts and touches against simple boxes. The constructor runs before each
 * test; it sets which layers meet and lays a floor whose top is at height 0. Box makes fixed
 * walls, and Walker a capsule with its position at the feet, so expected heights are those of the
 * ground. Many expected places follow from the walker's radius of 0.3.
 */
using System.Numerics;

namespace Qov.Tests;

public class ShapeTests : EngineTest
{
    const int Walls = 1, Walkers = 2, Blows = 3, Receivers = 4;

    public ShapeTests()
    {
        Shapes.Meet(Walls, Walkers);
        Shapes.Meet(Walkers, Walkers);
        // Blows and Receivers meet each other but neither walls nor walkers.
        Shapes.Meet(Blows, Receivers);
        Box("floor", new(0, -0.5f, 0), new(40, 1, 40));
    }

    /// <summary>A walker goes from the middle of the room for some seconds; where does he stand?</summary>
    [Theory]
    [InlineData("nothing in the way", 2, 0, 0, /**/ 0, 0, 0, 0, 0, 0, /**/ 2, 0, 0)]
    [InlineData("against a wall", 2, 0, 0, /**/ 1.5, 1, 0, 1, 2, 8, /**/ 0.7, 0, 0)]
    [InlineData("along a wall", 2, 0, 2, /**/ 1.5, 1, 0, 1, 2, 8, /**/ 0.7, 0, 2)]
    [InlineData("away from a wall that he touches", 2, 0, 0.1, /**/ -0.8, 1, 0, 1, 2, 8, /**/ 2, 0, 0.1)]
    [InlineData("up a step", 2, 0, 0, /**/ 2, 0.1, 0, 2, 0.2, 4, /**/ 2, 0.2, 0)]
    [InlineData("not up a chest", 2, 0, 0, /**/ 2, 0.3, 0, 2, 0.6, 4, /**/ 0.7, 0, 0)]
    [InlineData("off a platform", 2, 0, 0, /**/ 0, 0.5, 0, 2, 1, 2, /**/ 2, 0, 0)]
    public void A_body_walks(string what, float x, float y, float z, float boxX, float boxY, float boxZ, float width, float height,
        float depth, float toX, float toY, float toZ)
    {
        if (width > 0)
            Box("thing", new(boxX, boxY, boxZ), new(width, height, depth));
        // A box in the middle is the platform, and he starts on its top, here 0.5 + 1 / 2 = 1. A
        // width of 0 means that there is no box.
        var body = Walker("walker", new(0, boxX == 0 && width > 0 ? boxY + height / 2 : 0, 0));
        // The way is spread over 60 steps, and 30 more without a move let him come to rest. The
        // moves have no part downwards, so the fall off the platform comes from Move itself.
        for (int i = 0; i < 90; i++)
            body.Move(i < 60 ? new Vector3(x, y, z) / 60 : default, 1f / 60);
        // The wall at 1.5 is 1 wide, so its face is at 1 and he stops a radius before it, at 0.7.
        Assert.True(Vector3.Distance(new(toX, toY, toZ), body.Object.Position) < 0.02f, $"{what}: {body.Object.Position}");
        Assert.True(body.IsOnGround);
    }

    [Fact]
    public void A_corner_holds_a_body_and_two_walkers_leave_each_other()
    {
        Box("right", new(1.5f, 1, 0), new(1, 2, 8));
        Box("ahead", new(0, 1, 1.5f), new(8, 2, 1));
        var body = Walker("walker", default);
        Walker("other", new(-0.2f, 0, 0));
        body.Move(default, 1f / 60);
        // Two radii make 0.6, so he is moved from 0 to -0.2 + 0.6 = 0.4 in a single step.
        Assert.Equal(0.4f, body.Object.Position.X, 0.02f);
        // The steps add up to 6 units both ways, far beyond the two faces at 1, so he must be held
        // at 0.7 in both directions.
        for (int i = 0; i < 120; i++)
            body.Move(new(0.05f, 0, 0.05f), 1f / 60);
        Assert.True(Vector3.Distance(new(0.7f, 0, 0.7f), body.Object.Position) < 0.02f, $"{body.Object.Position}");
    }

    [Fact]
    public void Casts_find_the_nearest_first()
    {
        var near = Box("near", new(0, 1, 3), new(1, 2, 1));
        var far = Box("far", new(0, 1, 6), new(1, 2, 1));
        var hits = new ShapeHit[4];
        Assert.Equal(2, Shapes.RayCast(new(0, 1, 0), new(0, 0, 10), 1u << Walls, hits));
        Assert.Equal((near, far), (hits[0].Shape, hits[1].Shape));
        // The box is 1 deep around 3, so its face is at 2.5. The ball below touches it half a unit
        // earlier, at 2.
        Assert.Equal(2.5f, hits[0].Distance, 0.001f);
        Assert.Equal(-1, hits[0].Normal.Z, 0.001f);
        Assert.Equal(2, Shapes.BallCast(new(0, 1, 0), 0.5f, new(0, 0, 10), 1u << Walls, hits));
        Assert.Equal(2, hits[0].Distance, 0.01f);
        Assert.Equal(-1, hits[0].Normal.Z, 0.01f);
        // The length of the vector is the reach: 2 ends short of 2.5.
        Assert.Equal(0, Shapes.RayCast(new(0, 1, 0), new(0, 0, 2), 1u << Walls, hits));
        var found = new Shape[4];
        // The ball reaches to 2.6 and so into "near", but down only to 0.4, which leaves out the
        // floor on the same layer.
        Assert.Equal(1, Shapes.Overlap(new(0, 1, 2), 0.6f, 1u << Walls, found));
    }

    [Fact]
    public void Nobody_is_pushed_through_a_thin_wall()
    {
        const float face = 10;
        Box("rope", new(0, 0, face + 0.1f), new(17, 8, 0.2f));
        var crowd = Walker("crowd", default);
        var more = Walker("more", default);
        var pushed = Walker("pushed", default);
        for (int i = 0; i < 40; i++)
        {
            // He stands against the wall, a radius before its face, while the other two press from
            // behind, on opposite sides and from a different angle in each round.
            pushed.Object.Position = new(0, 0, face - 0.3f);
            for (int step = 0; step < 3; step++)
            {
                // Both are moved up behind him again in each step; otherwise the first step would
                // already part them and the pressure would end.
                crowd.Object.Position = pushed.Object.Position - new Vector3(0.01f * (i - 20), 0, 0.05f);
                more.Object.Position = pushed.Object.Position - new Vector3(0.01f * (20 - i), 0, 0.1f);
                pushed.Move(new(0, 0, 0.0005f), 1f / 60);
                // He may sink in by less than 0.05, a quarter of the wall's thickness.
                Assert.True(pushed.Object.Position.Z < face - 0.25f, $"{i} {step} {pushed.Object.Position}");
            }
        }
    }

    [Fact]
    public void A_blow_of_one_step_is_felt_once_also_at_thirty_frames_a_second()
    {
        var blow = new SceneObject("blow") { Layer = Blows, Active = false };
        blow.Add<Felt>();
        blow.Add<BoxShape>();
        var target = new SceneObject("target") { Layer = Receivers, Position = new(0.9f, 0, 0) };
        target.Add<BallShape>();
        var striker = new SceneObject("striker").Add<Striker>();
        striker.Blow = blow;
        for (int i = 0; i < 4; i++)
            Game.Step(1 / 30.0);
        // One call and no "still": the blow is there for a single fixed step and must be neither
        // missed nor told twice.
        Assert.Equal(["new"], blow.Get<Felt>()!.Told);
    }

    [Fact]
    public void Nothing_is_allocated_by_moving_and_touching()
    {
        var body = Walker("walker", default);
        Walker("other", new(0.3f, 0, 0));
        // Lets whatever is made at first use be made before the measuring. The two walkers overlap
        // at the start, so pushing apart is part of it.
        Step(3);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(50);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Step(int times)
        {
            for (int i = 0; i < times; i++)
            {
                body.Move(new(0.01f, 0, 0.01f), 1f / 60);
                Shapes.Touch();
            }
        }
    }

    static BoxShape Box(string name, Vector3 place, Vector3 size)
    {
        var box = new SceneObject(name) { Layer = Walls, Position = place }.Add<BoxShape>();
        (box.Size, box.IsFixed) = (size, true);
        return box;
    }

    static Body Walker(string name, Vector3 place)
    {
        var walker = new SceneObject(name) { Layer = Walkers, Position = place };
        var shape = walker.Add<CapsuleShape>();
        // Lifts the capsule by half its height, so that the object's position is at the feet.
        shape.Center = new(0, shape.Height / 2, 0);
        return walker.Add<Body>();
    }
}

sealed class Felt : Component, ITouch
{
    public readonly List<string> Told = [];

    public void OnTouch(Shape own, Shape other, bool isNew) => Told.Add(isNew ? "new" : "still");
}

/// <summary>Shows its blow in one fixed step.</summary>
sealed class Striker : Component
{
    public SceneObject? Blow;
    int step;

    /// <summary>
    /// Switches the blow on in the third fixed step and off again in the fourth, so a look once a
    /// frame could miss it where a frame holds several steps.
    /// </summary>
    protected internal override void OnFixedStep() => Blow!.Active = ++step == 3;
}
