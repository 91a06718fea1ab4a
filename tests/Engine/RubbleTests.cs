/*
 * Lets a small figure of three boxes break by a clip and checks where the corners of each box are
 * near its end. The boxes are given to the model as vertices tied to bones; the test then carries
 * the same corners through the turns and places that model.At gives. The floor is at height 0.
 */
using System.Numerics;
using Qov.Engine;

namespace Qov.Tests;

/// <summary>What falls to pieces lies on the floor in the end: nothing sinks in, hangs in the air or goes on sliding.</summary>
public class RubbleTests
{
    static readonly Vector3 beam = new(0.5f, 0.1f, 0.2f), thin = new(0.02f, 0.4f, 0.3f), cube = new(0.2f, 0.2f, 0.2f);

    [Theory]
    [InlineData(0.3f, 0)] // it collapses
    [InlineData(2.6f, 1.9f)] // it bursts
    public void PiecesComeToRestOnTheGround(float up, float apart)
    {
        FigureBone[] bones = [new("NULL", -1, default), new("WAIST", 0, new(0, 0.97f, 0)), new("HEAD", 1, new(0, 0.8f, 0)),
            new("FOOT", 1, new(0.3f, -0.85f, 0))];
        Vector3[] halves = [default, beam, thin, cube];
        var corners = new List<Vertex>();
        // Bone 0 is the root and has no piece. These vertices alone tell the model how large each
        // piece is.
        for (int bone = 1; bone < bones.Length; bone++)
            corners.AddRange(CornersOf(halves[bone]).Select(corner =>
                new Vertex(corner + Place(bone), Vector3.UnitY) { Bones = (uint)bone }));
        var model = new FigureModel("pieces", bones, [new(new Mesh("pieces", [.. corners], [0, 1, 2]), new())]);
        var clip = new Clip("DIE", 3, false, [new(Clip.Breaks, [], [new(0, new(0.2f, up, apart))])]);

        for (int bone = 1; bone < bones.Length; bone++)
        {
            var (early, late) = (PlacesAt(2.8f), PlacesAt(3));
            Assert.InRange(late.Min(static place => place.Y), -0.01f, 0.02f);
            // The cube is 0.4 high on any side. The beam would be 1 high on its end and the thin
            // one at least 0.6 on an edge, so both must have toppled.
            Assert.InRange(late.Max(static place => place.Y), 0, 0.45f); // on its broadest side
            Assert.All(early.Zip(late), static pair => Assert.InRange(Vector3.Distance(pair.First, pair.Second), 0, 0.02f));

            List<Vector3> PlacesAt(float time) => [.. CornersOf(halves[bone]).Select(corner => Carried(corner, bone, time))];
        }

        Vector3 Place(int bone) => bone <= 0 ? default : bones[bone].Place + Place(bones[bone].Parent);

        // The point starts in the space of its bone, and each round takes it into that of the
        // parent, up to the root.
        Vector3 Carried(Vector3 point, int bone, float time)
        {
            for (; bone >= 0; bone = bones[bone].Parent)
            {
                var (turn, place) = model.At(clip, bone, time);
                point = Vector3.Transform(point, turn) + place;
            }
            return point;
        }
    }

    static IEnumerable<Vector3> CornersOf(Vector3 half)
    {
        // The three bits of i choose the signs: 5 gives (1, -1, 1).
        for (int i = 0; i < 8; i++)
            yield return half * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
    }
}
