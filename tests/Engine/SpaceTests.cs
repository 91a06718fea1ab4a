/*
 * Checks the camera's way between picture and world in both directions, and the solids that
 * MeshBuilder makes. The camera tests need only a Viewpoint, no scene. The mesh test builds each
 * entry of Shapes and judges it by its signed volume and its normals.
 */
using System.Numerics;

namespace Qov.Tests;

public class SpaceTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void A_camera_finds_the_way_to_its_picture_and_back(float flatHeight)
    {
        // The depths tried below run from Near (0.5) to Far (50), so both ends of the range are
        // covered.
        var view = new Viewpoint(new(2, 3, -4), Space.Rotation(new(10, 30, 5))) { FlatHeight = flatHeight, Near = 0.5f, Far = 50 };
        var all = view.View * view.Projection;
        foreach (var seen in new Vector3[] { new(1200, 700, 6), new(800, 450, 0.5f), new(100, 200, 50) })
        {
            var point = view.ToWorld(seen);
            Assert.True(Vector3.Distance(seen, view.ToPicture(point)) < 0.05f);
            // What is drawn must lie where the rules say that it is seen.
            var drawn = Vector4.Transform(new Vector4(point, 1), all);
            // The picture is 1600 by 900 with its middle at zero: x = 1200 gives 1200 / 800 - 1 =
            // 0.5, and y = 450 gives 0.
            Assert.Equal(seen.X / 800 - 1, drawn.X / drawn.W, 3);
            Assert.Equal(seen.Y / 450 - 1, drawn.Y / drawn.W, 3);
            Assert.InRange(drawn.Z / drawn.W, -1.001f, 1.001f);
        }
    }

    [Fact]
    public void A_turn_to_the_right_brings_what_is_right_to_the_middle()
    {
        var view = new Viewpoint(default, Space.Rotation(new(0, 90, 0)));
        var seen = view.ToPicture(new(5, 0, 0));
        Assert.Equal(800, seen.X, 1);
        Assert.Equal(5, seen.Z, 3);
    }

    /// <summary>
    /// The last value is the volume. The capsule's two points are the centres of its round ends: a
    /// cylinder of 1.57 and a ball of 0.52 make 2.09.
    /// </summary>
    public static TheoryData<string, Action<MeshBuilder>, float> Shapes => new()
    {
        { "box", b => b.Box(new(1, 2, 3)), 6 },
        { "ball", b => b.Sphere(1, 48), 4.19f },
        { "mirrored", b => { b.Place = Matrix4x4.CreateScale(-1, 1, 1); b.Box(new(1, 2, 3)); }, 6 },
        { "capsule", b => b.Capsule(new(1, 0, 0), new(1, 0, -2), 0.5f, 0.5f, 48), 2.09f },
        { "arrow", b => b.Extrude([new(0, 2), new(1, 0), new(0, 1), new(-1, 0)], 1), 1 }, // not convex
        { "bevelled", b => b.Extrude([new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)], 1, 0.01f), 4 },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void Shapes_are_closed_and_face_outwards(string name, Action<MeshBuilder> add, float volume)
    {
        var builder = new MeshBuilder();
        add(builder);
        var mesh = builder.Build(name);
        float sum = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            Vertex a = mesh.Vertices[mesh.Triangles[i]], b = mesh.Vertices[mesh.Triangles[i + 1]], c = mesh.Vertices[mesh.Triangles[i + 2]];
            // Each triangle and the origin span a signed tetrahedron. Only a closed surface wound
            // outwards adds up to its volume; a mirrored box with unturned triangles would give
            // -6.
            sum += Vector3.Dot(a.Position, Vector3.Cross(b.Position, c.Position)) / 6;
            Assert.True(Vector3.Dot(a.Normal, Vector3.Cross(b.Position - a.Position, c.Position - a.Position)) > 0);
        }
        Assert.Equal(volume, sum, volume * 0.05f);
    }
}
