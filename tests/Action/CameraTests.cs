/*
 * Checks where the camera stands and looks, in three groups: the rig that follows a hero, scripted
 * shots, and shakes. The follow tests move the hero or set fighters around him, call Follow once a
 * frame and judge the pose it returns; a first call with atOnce puts the rig in place without
 * easing. The shot tests store nodes through Write, which fills tables shared by all ScriptCamera
 * objects, and so must call it before PlayStart. Walls are boxes on the map layers, which the
 * camera has to keep clear of.
 */
using System.Numerics;
using static Qov.CAMERA_SHAKE_LV;

namespace Qov.Tests.Battle;

public class CameraTests : EngineTest
{
    const float Frame = 1 / 60f;

    readonly SceneObject hero = new("hero");

    // The camera that follows

    /// <summary>A hero runs from corner to corner. The camera goes along without a jerk, keeps him in the picture, and never
    /// stands in a wall.</summary>
    [Fact]
    public void The_camera_stays_with_the_hero()
    {
        const float Side = 8, Speed = 6;
        foreach (var (x, z) in new[] { (Side, 0f), (-Side, 0), (0, Side), (0, -Side) })
        {
            var wall = new SceneObject("wall") { Position = new(x, 2, z), Layer = (int)CollisionLayer.MapWall }.Add<BoxShape>();
            wall.Size = x == 0 ? new(Side * 2, 6, 0.4f) : new(0.4f, 6, Side * 2);
        }
        // The hero starts on the first corner, so its turn in the loop passes without a step. The
        // last leg cuts across the room instead of running along a wall.
        Vector3[] way = [new(-7, 0, -7), new(7, 0, -7), new(7, 0, 7), new(-7, 0, 7), new(0, 0, -7)];
        hero.Position = way[0];
        var rig = new QovCamera { Target = hero };
        var last = rig.Follow(0, atOnce: true);
        foreach (var corner in way)
            while (Vector3.Distance(hero.Position, corner) > 0.1f)
            {
                float step = MathF.Min(Speed * Frame, Vector3.Distance(corner, hero.Position));
                hero.Position += Vector3.Normalize(corner - hero.Position) * step;
                var pose = rig.Follow(Frame, atOnce: false);
                // The walls are 0.4 m thick, so their inner faces are at 7.8 m; the camera must
                // keep another 0.1 m away from them.
                Assert.InRange(MathF.Max(MathF.Abs(pose.Position.X), MathF.Abs(pose.Position.Z)), 0, Side - 0.3f);
                // Three times the hero's speed is 18 m/s, or 0.3 m in a frame; a jump to another
                // place would be far more.
                Assert.InRange(Vector3.Distance(pose.Position, last.Position) / Frame, 0, Speed * 3);
                Assert.InRange(Vector3.Distance(pose.LookAt, hero.Position), 0, 2);
                last = pose;
            }
    }

    [Fact]
    public void Behind_a_jump_the_camera_eases_in()
    {
        var rig = new QovCamera { Target = hero };
        rig.Follow(0, atOnce: true);
        hero.Position = new(10, 0, 0);
        List<float> missing = [];
        for (float time = 0; time < 0.8f; time += Frame)
        {
            rig.Follow(Frame, atOnce: false);
            missing.Add(10 - rig.TargetPos.X);
        }
        Assert.InRange(missing[0], 9.5f, 10);
        // A distance that grew again would mean that the camera swings back. The last check also
        // rules out that it runs past him, as the rest would be negative.
        Assert.Equal(missing.OrderDescending(), missing);
        Assert.InRange(missing[^1], 0, 0.01f);
    }

    /// <summary>The buttons lie over the lower right corner: whoever stands there would strike unseen.</summary>
    [Theory]
    [InlineData(2.4f, -1.6f, 0.5f)]
    [InlineData(-2.4f, -1.6f, 0)]
    [InlineData(2.4f, 3, 0)]
    [InlineData(9, -1.6f, 0)]
    public void Who_comes_near_behind_the_buttons_is_brought_out(float x, float z, float least)
    {
        ActionWorld.Create();
        var enemy = ActionWorld.Fighter(CharacterSide.Enemy);
        enemy.Position = new(x, 0, z);
        var rig = new QovCamera { Target = hero, Enemies = [enemy.Handle] };
        float right = rig.Follow(0, atOnce: true).LookAt.X;
        // The hero stands at x = 0, so this is how far the view was moved to the right. Where
        // nothing is hidden, on the left, farther off or far aside, it must stay within a
        // millimetre.
        Assert.InRange(right, least, least > 0 ? 2 : 0.001f);
    }

    /// <summary>The eye never turns by itself: it makes room for both.</summary>
    [Theory]
    [InlineData(0, -4)]
    [InlineData(0, -9)]
    [InlineData(5, -6)]
    public void Whom_one_fights_is_seen_on_the_eyes_side_too(float x, float z)
    {
        ActionWorld.Create();
        var own = ActionWorld.Fighter(CharacterSide.Player);
        var enemy = ActionWorld.Fighter(CharacterSide.Enemy);
        enemy.Position = new(x, 0, z);
        own.ForceChangeTargetObject(enemy);
        // The rig is told of nobody but the own fighter, so it has to find the enemy through his
        // target, which must be set before.
        var pose = new QovCamera { Target = own.Object }.Follow(0, atOnce: true);
        var view = new Viewpoint(pose.Position, Space.Look(pose.LookAt - pose.Position)) { FieldOfView = pose.Fov };
        foreach (var place in new[] { own.Position, enemy.Position })
        {
            var seen = view.ToPicture(place);
            Assert.InRange(seen.X, 0, view.Size.X);
            Assert.InRange(seen.Y, 0, view.Size.Y);
            // A point behind the eye can also fall on the picture when it is projected, so the
            // depth is checked as well.
            Assert.True(seen.Z > 0);
        }
    }

    sealed class OneCamera(SceneObject camera) : ICameraManager
    {
        public SceneObject? CameraObject => camera;
    }

    /// <summary>Enemies who come back do so where nobody looks.</summary>
    [Theory]
    [InlineData(0, 5, false)]
    [InlineData(0, -5, true)]
    [InlineData(9, 5, true)]
    public void Who_is_beside_or_behind_the_camera_is_not_seen(float x, float z, bool isOut)
    {
        hero.Add<Camera>();
        // The variable has the interface's type because OneCamera doesn't declare IsScreenOut
        // itself, and a method with its body in an interface can be called just through that.
        ICameraManager cameras = new OneCamera(hero);
        Assert.Equal(isOut, cameras.IsScreenOut(new(x, 0, z)));
    }

    // Shots

    static void Write(params ScriptCameraParamNode[] nodes)
    {
        // Each step names its node by id. A node of length 0 gets its step but is left out of the
        // node table, which is how a test writes a shot whose node can't be found.
        var steps = nodes.Select(static node => new ScriptCameraParamSetData { cameraNode = node.id });
        var shot = new ScriptCameraParamSet { cameraID = 7, dataList = [.. steps] };
        ScriptCamera.Setup(new() { listData = [shot] }, new() { listData = [.. nodes.Where(static node => node.length != 0)] });
    }

    /// <summary>Nodes behind the first are differences. Mirrored, the camera stands on the other side of the figure; a frozen shot goes on
    /// there.</summary>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, -3)]
    public void A_shot_is_played_from_either_side(bool mirrored, float x)
    {
        hero.Position = new(10, 0, 0);
        Write(new() { id = "a", rotate = new(0, 40, 8), length = 1, perspective = 40 },
            new() { id = "b", rotate = new(0, 50, 0), length = 2, perspective = -6 });
        var camera = new ScriptCamera();
        Assert.True(camera.PlayStart(new(7, hero) { rotateInverse = mirrored }));
        camera.Update(default, 0.5f);
        var resumed = new ScriptCamera();
        resumed.PlayStart(camera.Freeze());
        resumed.ForceStopFinalFrm();
        var pose = resumed.Update(default, Frame);
        // The nodes add up to an angle of 40 + 50 = 90 degrees, a length of 1 + 2 = 3 and a
        // perspective of 40 - 6 = 34. At 90 degrees the whole length lies along x: 13, or 7 when
        // mirrored.
        Assert.Equal((10 + x, 34, 8), (MathF.Round(pose.Position.X, 3), pose.Fov, pose.Roll));
        Assert.True(resumed.IsPlayEnd);
    }

    /// <summary>It turns away from one; in a closet it comes nearer.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void No_wall_stands_before_a_shot(int walls)
    {
        foreach (var place in new Vector3[] { new(2, 0, 0), new(-2, 0, 0), new(0, 0, 2), new(0, 0, -2) }.Take(walls))
        {
            var wall = new SceneObject("wall") { Position = place, Layer = (int)CollisionLayer.MapWall }.Add<BoxShape>();
            wall.Size = place.X == 0 ? new(20, 6, 0.4f) : new(0.4f, 6, 20);
        }
        Write(new ScriptCameraParamNode { id = "a", rotate = new(0, 80, 0), length = 3, lookatOffset = new(0, 1, 0) });
        var camera = new ScriptCamera(new CameraRoom());
        camera.PlayStart(new(7, hero));
        var position = camera.Update(default, Frame).Position;
        // Unhindered it would stand at x = 2.95, behind the inner face at 1.8. With one wall it
        // may turn and keep its 3 m; with four it has to stay within 1.8 on both axes.
        Assert.InRange(position.X, walls == 1 ? -3 : -1.8f, 1.8f);
        Assert.InRange(MathF.Abs(position.Z), 0, walls == 1 ? 3 : 1.8f);
    }

    /// <summary>From inside it no way to the camera would be free, and it would stand in him.</summary>
    [Fact]
    public void A_shot_does_not_look_into_the_pillar_before_him()
    {
        var pillar = new SceneObject("pillar") { Position = new(0, 0, 1.2f), Layer = (int)CollisionLayer.MapWall }.Add<BoxShape>();
        pillar.Size = new(1, 6, 1);
        Write(new ScriptCameraParamNode { id = "a", rotate = new(0, 150, 0), length = 5, lookatOffset = new(0, 1, 0.9f) });
        var camera = new ScriptCamera(new CameraRoom());
        camera.PlayStart(new(7, hero));
        // The pillar reaches from 0.7 to 1.7 m and the point looked at lies at 0.9, inside it. The
        // way from the hero himself is free, so the camera keeps its full 5 m from him.
        Assert.Equal(5, camera.Update(default, Frame).Position.Length(), 0.01f);
    }

    /// <summary>That the ground is near is no reason to film his back, or to come nearer.</summary>
    [Fact]
    public void A_shot_may_begin_right_over_the_ground()
    {
        // Its upper side is at height 0, so the camera below hangs just 0.2 m over it.
        var ground = new SceneObject("ground") { Position = new(0, -0.2f, 0), Layer = (int)CollisionLayer.MapFloor }.Add<BoxShape>();
        ground.Size = new(20, 0.4f, 20);
        var room = new CameraRoom();
        var low = new CameraPose(new(0, 0.2f, 3), new(0, 1.2f, 0), Fov: 40);
        Assert.Equal((0, low), (room.TurnFor(low), room.Before(low)));
    }

    /// <summary>Whoever waits for its end would wait for ever.</summary>
    [Fact]
    public void A_shot_that_cannot_begin_has_ended()
    {
        Write(new ScriptCameraParamNode { id = "missing" });
        var camera = new ScriptCamera();
        // Shot 7 exists but its node is missing, and there is no shot 8. The second start is tried
        // after the first has failed, so both must return false.
        Assert.False(camera.PlayStart(new(7, hero)) || camera.PlayStart(new(8, hero)));
        Assert.True(camera.IsPlayEnd);
    }

    // Shakes

    [Theory]
    [InlineData(CAMERA_SHAKE_LV_3, CAMERA_SHAKE_LV_1, CAMERA_SHAKE_LV_3)]
    [InlineData(CAMERA_SHAKE_LV_3, CAMERA_SHAKE_LV_99, CAMERA_SHAKE_LV_99)]
    [InlineData(CAMERA_SHAKE_LV_1, CAMERA_SHAKE_LV_0, CAMERA_SHAKE_LV_1)]
    [InlineData(CAMERA_SHAKE_LV_0, CAMERA_SHAKE_LV_NON, CAMERA_SHAKE_LV_0)]
    public void A_weaker_shake_does_not_disturb_a_stronger_one(CAMERA_SHAKE_LV first, CAMERA_SHAKE_LV second, CAMERA_SHAKE_LV playing)
    {
        var shake = new CameraExShakePlayer();
        shake.Play(first, CameraExShakeParameter.actionParameters);
        // The later call wins if its level is higher, as 99 over 3. Otherwise the first goes on,
        // and NON counts as less than level 0.
        shake.Play(second, CameraExShakeParameter.actionParameters);
        Assert.Equal(playing, shake.CurrentLv);
    }
}
