/*
 * Checks how bones place a figure and its surfaces, and how a ClipPlayer turns time into bone
 * angles and movement. Show copies a fresh figure from one shared model of three bones, and Turns
 * makes clips whose keys move ARM alone. The clip tests set Runs to false before Play and then
 * call Advance themselves, so that the time played is just what they pass in.
 */
using System.Numerics;

namespace Qov.Tests.Units;

/// <summary>Clips move skeletons, and skeletons move figures.</summary>
public class FigureTests : EngineTest
{
    /// <summary>
    /// ARM is modelled turned by 90 degrees about Z, which puts HAND beside it instead of below it.
    /// With that turn gone, the offsets (0, 1, 0) and (0, -1, 0) cancel out and the hand lies at
    /// the origin.
    /// </summary>
    static readonly FigureModel model = new("arm", [new("NULL", -1, default), new("ARM", 0, new(0, 1, 0), new(0, 0, 90)),
        new("HAND", 1, new(0, -1, 0))], [new(new Mesh("arm", [], []), new Material())]);

    static Figure Show() => model.ToTemplate().Copy(new SceneObject("stage")).Need<Figure>();

    static Clip Turns(float length, bool loops, params ClipKey[] keys) => new("clip", length, loops, [new("ARM", keys, [])]);

    [Fact]
    public void AFigureStandsAsItsBonesDo()
    {
        var figure = Show();
        figure.Object.Position = new(5, 0, 0);
        Game.Step();
        // The hand was modelled stretched out to the side; at rest it hangs.
        var modelled = FigureModel.Modelled(model.Bones)[2].Translation;
        Assert.Equal(1, MathF.Abs(modelled.X), 4);
        // The pose takes a modelled point to its place within the figure, so the 5 of the object's
        // position doesn't show here, but does in the bone's position below.
        var pose = figure.Surfaces[0].Pose[2];
        Near(new(0, 0, 0), Vector3.Transform(modelled, pose));

        var table = new CharacterBoneTransformTable();
        table.Setup(figure.Object, "NULL");
        Assert.Null(table.GetBoneTransform(CharacterBoneList.Bone.HEAD));
        Near(new(5, 0, 0), figure.Bones[2].Position);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 45)] // smoothly through the middle
    [InlineData(1, 90)]
    [InlineData(1.5f, 45)] // on the way back to the first key
    [InlineData(2, 0)]
    [InlineData(5, 90)]
    public void ALoopLeadsBackToItsStart(float time, float angle)
    {
        var player = Show().Object.Need<ClipPlayer>();
        player.Runs = false;
        // The last key is at 1 and the length is 2, so the second half leads from 90 back to 0.
        // Time 5 is two rounds and 1 second, hence 90 again.
        player.Play(Turns(2, true, new(0, default), new(1, new(90, 0, 0))), blend: 0);
        player.Advance(time);
        Assert.Equal(angle, player.Object.FindDeep("ARM")!.LocalAngles.X, 3);
    }

    [Fact]
    public void AFigureThatWhirlsGoesStraightOn()
    {
        var player = Show().Object.Need<ClipPlayer>();
        player.Runs = false;
        ClipKey[] way = [new(0, default), new(1, new(0, 0, 3))], whirl = [new(0, default), new(1, new(0, 360, 0))];
        player.Play(Turns(1, false) with { Way = way, Turn = whirl });
        var (place, turn) = (Vector3.Zero, Quaternion.Identity);
        for (int frame = 0; frame < 60; frame++)
        {
            player.Advance(1 / 60f);
            // Way is what this one Advance added, as seen from the figure's heading before it. It
            // must be turned by the sum of earlier turns, and only then may this frame's turn be
            // added.
            place += Vector3.Transform(player.Way, turn);
            turn *= Space.Rotation(player.Turn);
        }
        Near(new(0, 0, 3), place);
    }

    [Fact]
    public void AClipEndsOnceAndHoldsItsLastPose()
    {
        var player = Show().Object.Need<ClipPlayer>();
        player.Runs = false;
        int ends = 0;
        player.Ended += _ => ends++;
        player.Play(Turns(1, false, new(0, default), new(1, new(80, 0, 0))), blend: 0.5f);
        // With a blend the old pose still holds right after Play.
        Assert.Equal(0, player.Object.FindDeep("ARM")!.LocalAngles.X, 3);
        player.Advance(1.2f);
        player.Advance(1.2f);
        Assert.Equal((1, true), (ends, player.IsEnded));
        Assert.Equal(80, player.Object.FindDeep("ARM")!.LocalAngles.X, 3);
    }

    [Fact]
    public void TheWayOfALoopAddsUp()
    {
        var player = Show().Object.Need<ClipPlayer>();
        player.Runs = false;
        player.Play(Turns(1, true) with { Way = [new(0, default), new(1, new(0, 0, 2))] }, blend: 0);
        Vector3 gone = default;
        for (int i = 0; i < 7; i++)
        {
            player.Advance(0.35f);
            gone += player.Way;
        }
        // 2.45 rounds of 2 each make 4.9. The third and sixth Advance cross the end of a round,
        // where the way must neither jump back nor lose its rest.
        Assert.Equal(2 * 7 * 0.35f, gone.Z, 3);
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} instead of {expected}");
}
